import type { CategoryNode } from '@/api/dictionaries'
import type { PostDetail } from '@/api/forum'
import { ossKeyFromUrl } from '@/api/object-address'
import { buildContentBlocks, resolveContentBlocks } from '@/components/forum-body/content-blocks'
import { SUBCATEGORY_ALL_VALUE } from '@/components/forum-list/forum-filter'
import type { PrefillImage } from '@/composables/forms/use-media-upload'

export interface PostPrefill {
  title: string
  contentText: string
  images: PrefillImage[]
  /** "" for none. */
  categoryKey: string
  subCategoryKey: string
  topicIds: readonly number[]
}

/** What is saved of a post; its texts and its pictures may have been changed on different devices. */
export interface WrittenPost {
  title: string
  categoryId: number
  tagIds: readonly number[]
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
  tagIds: [...topicIds],
  text: contentText,
  images,
})

/** The body that saves it. */
export const postBody = ({ text, images, tagIds, ...post }: WrittenPost) => ({
  ...post,
  tagIds: [...tagIds],
  content: buildContentBlocks(text, images),
})

/** A category of its own, or one that another is divided into. */
function categoryKeysOf(id: number, categories: readonly CategoryNode[]) {
  const category = categories.find(
    (top) => top.id === id || top.children.some((child) => child.id === id),
  )
  return {
    categoryKey: category ? String(category.id) : '',
    subCategoryKey: category && category.id !== id ? String(id) : SUBCATEGORY_ALL_VALUE,
  }
}

/** A stored post as the editor takes it: one text, then the pictures. A picture that is lost keeps its key. */
export function buildPostPrefill(
  post: PostDetail,
  categories: readonly CategoryNode[],
): PostPrefill {
  const blocks = resolveContentBlocks(post.content)
  return {
    title: post.title,
    contentText: blocks.flatMap((block) => (block.kind === 'text' ? block.text : [])).join('\n'),
    images: blocks.flatMap((block) =>
      block.kind === 'image' ? { url: block.imageUrl, key: ossKeyFromUrl(block.imageUrl) } : [],
    ),
    ...categoryKeysOf(post.category?.id ?? 0, categories),
    topicIds: post.tags.map(({ id }) => id),
  }
}

/** What is saved of a stored post when nothing in its editor is changed. */
export function storedPost(post: PostDetail, categories: readonly CategoryNode[]): WrittenPost {
  const prefill = buildPostPrefill(post, categories)
  return writtenPost(
    prefill,
    prefill.images.map(({ key }) => key),
  )
}
