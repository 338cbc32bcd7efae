/*
 * Binds the routes of articles, videos and the forum to the functions that do the work, and says
 * who may call them and how their input is read. Public lists go through shareReply with the
 * tables they draw on and a key of query and minute; the list of posts names comments and users
 * too, since its rows show reply counts and nicknames. Writing a post or a comment also plans a
 * later event, by which people of the sample data respond. Schema, sample data and the forgetting
 * of a user are gathered here as well.
 */
import type { PostCommentRequest, PostCreateRequest } from '../../src/api/forum'
import type { Domain } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { shareReply } from '../core/keep'
import { plan } from '../core/later'
import { filter, keyword, list, oneOf, paging, textUpTo, whole, type Fields } from '../core/readers'
import { route, type Call } from '../core/route'
import { anyone, dealerAccount, signedIn } from '../core/who'
import { listUsedCars } from '../used-cars/lists'
import { articlesSchema, listArticles, readArticle } from './articles'
import { contentBlocks } from './content'
import { authorAnswers, readerComments } from './other-readers'
import {
  addPostComment,
  listPostComments,
  postCommentsSchema,
  removeCommentsOf,
  removePostComment,
} from './post-comments'
import {
  addPost,
  changePost,
  listMyPosts,
  listPosts,
  postsSchema,
  readPost,
  removePost,
  removePostsOf,
} from './posts'
import { asVideoPage } from './published'
import { sampleCommunity } from './sample'
import { postTopics } from './topics'
import { listVideos, readVideo, videosSchema } from './videos'

/**
 * Serves both for writing a post and for changing one, so a change must send the whole post again.
 * What these readers let pass, such as a title of spaces, can still be refused by keepPost.
 */
const post: Fields<PostCreateRequest> = {
  title: textUpTo(255),
  content: contentBlocks,
  categoryId: whole,
  tagIds: list(whole),
}
/**
 * Shared by comments on a post and answers to a comment.
 */
const comment: Fields<PostCommentRequest> = { content: contentBlocks }

/**
 * Passed as the page size, so a shop with more cars than this gets the first 200 of its list.
 */
const MOST_CARS_TO_PICK = 200

/** How often something was read is told anew each minute. */
const thisMinute = (call: Call) => timeFromNow(call).slice(0, 16)

/** What people read and write about cars: news, videos and the forum. */
export const community: Domain = {
  schema: articlesSchema + videosSchema + postsSchema + postCommentsSchema,
  sample: sampleCommunity,
  events: [readerComments, authorAnswers],
  // Removing the posts also takes what others said below them. The second call is for comments
  // that the user left under other people's posts.
  forgetUser(backend, userId) {
    removePostsOf(backend, userId)
    removeCommentsOf(backend, userId)
  },
  search: { article: listArticles, video: listVideos },
  routes: [
    route(
      'GET /common/articles',
      anyone,
      {
        ...paging,
        keyword: filter(keyword),
        categoryId: filter(whole),
        tagId: filter(whole),
        tagType: filter(oneOf('daily_hot_list', 'latest_deals', 'heavyweight_new_cars')),
        sort: filter(oneOf('hot')),
      },
      (call) =>
        shareReply(call, ['articles'], ['articles', call.query, thisMinute(call)], () =>
          asVideoPage(listArticles(call, call.query), call.query),
        ),
    ),
    route('GET /common/articles/:id', anyone, (call) => readArticle(call, call.params.id)),
    route(
      'GET /common/videos',
      anyone,
      {
        ...paging,
        keyword: filter(keyword),
        categoryId: filter(whole),
        sort: filter(oneOf('hot')),
      },
      (call) =>
        shareReply(call, ['videos'], ['videos', call.query, thisMinute(call)], () =>
          asVideoPage(listVideos(call, call.query), call.query),
        ),
    ),
    route('GET /common/videos/:id', anyone, (call) => readVideo(call, call.params.id)),

    route(
      'GET /common/post/posts',
      anyone,
      {
        ...paging,
        keyword: filter(keyword),
        categoryId: filter(whole),
        tagId: filter(whole),
        sort: filter(oneOf('latest', 'hot', 'reply')),
      },
      (call) =>
        shareReply(
          call,
          ['posts', 'postComments', 'users'],
          ['posts', call.query, thisMinute(call)],
          () => listPosts(call, call.query),
        ),
    ),
    route('GET /common/post/posts/:id', anyone, (call) => readPost(call, call.params.id)),
    route('POST /common/post/posts', signedIn, post, (call) => {
      const id = addPost(call, call.body)
      // Planned after the post is stored, so a refused post plans nothing. The event gets the id
      // alone and looks the post up when it runs, as it may be gone or have comments by then.
      plan(call, readerComments, { postId: id }, 40)
      return { id }
    }),
    route('PUT /common/post/posts/:id', signedIn, post, (call) =>
      changePost(call, call.params.id, call.body),
    ),
    route('DELETE /common/post/posts/:id', signedIn, (call) => removePost(call, call.params.id)),
    route('GET /common/post/my/posts', signedIn, paging, (call) => listMyPosts(call, call.query)),
    route('GET /common/post/tags', anyone, ({ lang }) => ({ list: postTopics(lang) })),

    route('GET /common/post/posts/:id/comments', anyone, paging, (call) =>
      listPostComments(call, call.params.id, call.query),
    ),
    route('POST /common/post/posts/:id/comments', signedIn, comment, (call) => {
      // Parent 0 marks a comment on the post itself, not an answer to another comment.
      const commentId = addPostComment(call, call.params.id, 0, call.body.content)
      // Only comments on the post plan an answer by its author.
      plan(call, authorAnswers, { commentId }, 25)
    }),
    route('POST /common/post/posts/:id/comments/:commentId/reply', signedIn, comment, (call) => {
      // Nothing is planned here, and authorAnswers writes through this very route, so the exchange
      // ends after one answer instead of going on by itself.
      addPostComment(call, call.params.id, call.params.commentId, call.body.content)
    }),
    route('DELETE /common/post/comments/:commentId', signedIn, (call) =>
      removePostComment(call, call.params.commentId),
    ),
    // The cars of one's own shop, which its people show in comments and chats.
    route('GET /common/post/quick-select-vehicles', dealerAccount, (call) => {
      const { dealerId } = call.user
      // An account may pass the check for dealers and still have no dealerId; it gets an empty
      // list and no cars are looked up.
      const cars = dealerId
        ? listUsedCars(call, { dealerId, pageSize: MOST_CARS_TO_PICK }).list
        : []
      // Cuts each car down to what a card shows, with coverImage renamed to `cover` as in the data
      // of a card block.
      return {
        list: cars.map(({ id, title, coverImage: cover, price, year, mileage }) => ({
          id,
          title,
          cover,
          price,
          year,
          mileage,
        })),
      }
    }),
  ],
}
