import type { CategoryNode } from '@/api/dictionaries'
import type { PostDetail } from '@/api/forum'
import { ossKeyFromUrl } from '@/api/object-address'
import { resolveContentBlocks } from '@/components/forum-body/content-blocks'
import { SUBCATEGORY_ALL_VALUE } from '@/components/forum-list/forum-filter'
import type { PrefillImage } from '@/composables/forms/use-media-upload'

export interface PostPrefill {
  title: string
  contentText: string
  images: PrefillImage[]
  /** "" for none. */
  categoryKey: string
  subCategoryKey: string
  topicIds: number[]
}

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
