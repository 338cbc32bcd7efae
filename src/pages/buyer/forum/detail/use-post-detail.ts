import { watch } from 'vue'
import { fetchForumPost } from '@/api/forum'
import { usePostComments } from '@/components/forum-comments/use-post-comments'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { useScrollTarget } from '@/composables/navigation/use-scroll-target'
import { currentLocale } from '@/locale/locale'
import { lastCommentChange } from '@/stores/forum-signals'

/** The id of the element where the comments begin. */
export const POST_COMMENTS_ID = 'post-comments'

/** A post with what is said about it. Comments that do not come leave the post as it is. */
export function usePostDetail(id: number) {
  const post = useRecordLoader(async () => (id > 0 ? fetchForumPost(id) : undefined), {
    reloadOn: [currentLocale],
  })
  const comments = usePostComments(() => id)

  async function load(): Promise<boolean> {
    if (post.record.value) void comments.load()
    return post.load()
  }

  watch(post.record, (shown, before) => {
    if (!shown) return
    comments.replyCount.value = shown.replyCount
    // A change of language may have brought the post in place of the load that was asked for.
    if (!before) void comments.load()
  })
  // Only the post itself knows whether one that was taken back still counts.
  watch(lastCommentChange, (change) => {
    if (change?.postId === id) void post.refresh()
  })

  const { scrollTarget, scrollToId } = useScrollTarget()
  watch(comments.threadId, () => scrollToId(POST_COMMENTS_ID), { flush: 'post' })

  return { post: { ...post, load }, comments, scrollTarget }
}
