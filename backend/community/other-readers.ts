/*
 * Lets people of the sample data take part in the forum: one comments on a new post, and the
 * author of a post may answer a comment. Both are later events that are given only an id. They
 * look up the present state when they run and do nothing if the post or comment is gone or
 * somebody was quicker. What they write goes through callAs and the ordinary routes, and a comment
 * made this way plans the author's answer in turn.
 */
import { isExtra } from '../accounts/played'
import { findUser } from '../accounts/users'
import { callAs } from '../accounts/call-as'
import type { LaterEvent } from '../core/later'
import { spread } from '../core/lists'
import { texts, type Texts } from '../core/texts'

// Other people of the sample data, who answer what somebody writes in the forum.

/** First comments, by the section that a post stands in. */
const COMMENTS: Record<number, Texts[]> = {
  201: [
    texts(
      '前几天在杭州的车商那里看到一台类似的，可以在聊天里问问。',
      'I saw one like that at a dealer in Hangzhou the other day. Ask them in the chat.',
      'На днях видел похожую у дилера в Ханчжоу. Спросите у них в чате.',
    ),
    texts(
      '预算含运费和清关吗？',
      'Does your budget include freight and customs?',
      'Бюджет вместе с доставкой и растаможкой?',
    ),
  ],
  202: [
    texts(
      '写得很详细，谢谢！现在跑了多少公里？',
      'Thanks for the details! How far has it gone by now?',
      'Спасибо за подробности! Какой сейчас пробег?',
    ),
    texts('冬天续航怎么样？', 'How is it in winter?', 'А как она зимой?'),
  ],
  203: [
    texts('走的哪个口岸？', 'Which border crossing did it take?', 'Через какой пункт везли?'),
    texts(
      '我的车上个月也是这样，等了六天就放行了。',
      'Mine took the same way last month. It was released after six days.',
      'У меня в прошлом месяце было так же. Выпустили через шесть дней.',
    ),
  ],
  204: [
    texts(
      '我也想知道，先关注一下。',
      'I would like to know this too.',
      'Тоже интересно, слежу за темой.',
    ),
    texts(
      '我当时直接问了车商，当天就有答复。',
      'I simply asked the dealer and had an answer the same day.',
      'Я просто спросил у дилера, ответили в тот же день.',
    ),
  ],
}

/**
 * Worded to fit under any comment, since they are picked without regard to what it says.
 */
const THANKS = [
  texts(
    '谢谢！有进展再来更新。',
    'Thank you! I will write when there is news.',
    'Спасибо! Напишу, как будут новости.',
  ),
  texts('谢谢，很有帮助。', 'Thanks, that helps.', 'Спасибо, это помогло.'),
  texts('好的，我去确认一下。', 'Good point, I will check.', 'Хорошая мысль, проверю.'),
]

/**
 * The body that the comment and reply routes expect: one block of text.
 */
const textBlock = (text: string) => ({ content: [{ type: 'text' as const, data: { text } }] })

/** Somebody comments on a new post, unless somebody has. */
export const readerComments: LaterEvent<{ postId: number }> = {
  name: 'reader comments on a post',
  run(backend, { postId }) {
    // No row comes back if the post was removed in the meantime or has a comment already, whoever
    // wrote it.
    const post = backend.db.one<{ userId: number; categoryId: number }>(
      `select userId, categoryId from posts
       where id = :postId and not exists (select 1 from postComments where postId = :postId)`,
      { postId },
    )
    const author = post && findUser(backend, post.userId)
    if (!author) return
    // Candidates share the author's language, so that the comment suits the post, and the author
    // is left out.
    const readers = backend.db
      .all<{ id: number }>(`select id from users where isSample and lang = :lang and id <> :id`, {
        lang: author.lang,
        id: author.id,
      })
      .filter(({ id }) => isExtra(backend, id))
    // Without candidates there is nothing at the index, and the check below ends the run.
    const reader = readers[spread(postId, readers.length)]
    // Sections below another are numbered after it: 211 belongs to 201.
    const section = post.categoryId > 210 ? 201 : post.categoryId
    // Sections without an entry in COMMENTS leave the post without a comment.
    const comments = COMMENTS[section]
    if (!reader || !comments) return
    // Seeded with "comment 7" where the reader was chosen with 7, so that the choice of words is
    // not tied to the choice of person.
    const comment = comments[spread(`comment ${postId}`, comments.length)]!
    callAs(backend, reader.id, 'POST /common/post/posts/:id/comments', {
      params: { id: postId },
      body: textBlock(comment[author.lang]),
    })
  },
}

/** The writer of a post answers a comment, unless somebody has. */
export const authorAnswers: LaterEvent<{ commentId: number }> = {
  name: 'author answers a comment on a post',
  run(backend, { commentId }) {
    // Any answer at any depth carries the first comment's id as its rootId, so a single one is
    // enough to stop this. It works for comments on a post alone, as nothing ever has an answer's
    // id for its root. The join drops comments whose post is gone.
    const comment = backend.db.one<{ postId: number; authorId: number; userId: number }>(
      `select postId, posts.userId as authorId, postComments.userId
       from postComments join posts on posts.id = postId
       where postComments.id = :commentId
         and not exists (select 1 from postComments where rootId = :commentId)`,
      { commentId },
    )
    // Here the reader is the one who commented. Thanks go out in that person's language, whereas a
    // first comment is in the language of the post's author.
    const reader = comment && findUser(backend, comment.userId)
    if (!reader || !isExtra(backend, comment.authorId)) return
    callAs(backend, comment.authorId, 'POST /common/post/posts/:id/comments/:commentId/reply', {
      params: { id: comment.postId, commentId },
      body: textBlock(THANKS[spread(commentId, THANKS.length)]![reader.lang]),
    })
  },
}
