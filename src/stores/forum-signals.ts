import { ref, shallowRef } from 'vue'

// What the user does to the forum on one page shows on the others, too.

/**
 * Rises when he has published, changed or deleted a post, taken back a comment, of which nobody here knows whether it still
 * counts, or changed his own name or picture: lists of posts are read anew.
 */
export const forumRefreshTick = ref(0)

export interface CommentChange {
  postId: number
  /** How many comments the post has now, as far as is known. */
  replyCount: number
}

/** The post on which he has last commented, or taken a comment back. */
export const lastCommentChange = shallowRef<CommentChange>()
