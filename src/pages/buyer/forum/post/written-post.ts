import type { CategoryNode } from '@/api/dictionaries'
import type { PostDetail } from '@/api/forum'
import { buildContentBlocks } from '@/components/forum-body/content-blocks'
import { buildPostPrefill, type PostPrefill } from './post-prefill'

/** What is saved of a post; its texts and its pictures may have been changed on different devices. */
export interface WrittenPost {
  title: string
  categoryId: number
  tagIds: number[]
  text: string
  /** Object keys. */
  images: readonly string[]
}

export const writtenPost = (
  { title, contentText, categoryKey, subCategoryKey, topicIds }: Omit<PostPrefill, 'images'>,
  images: readonly string[],
): WrittenPost => ({
  title: title.trim(),
  categoryId: Number(subCategoryKey) || Number(categoryKey),
  tagIds: topicIds,
  text: contentText,
  images,
})

/** The body that saves it. */
export const postBody = ({ text, images, ...post }: WrittenPost) => ({
  ...post,
  content: buildContentBlocks(text, images),
})

/** What is saved of a stored post when nothing in its editor is changed. */
export function storedPost(post: PostDetail, categories: readonly CategoryNode[]): WrittenPost {
  const prefill = buildPostPrefill(post, categories)
  return writtenPost(
    prefill,
    prefill.images.map(({ key }) => key),
  )
}
