import { computed, reactive, ref } from 'vue'
import type { PreviewItem } from '@/nuv-ui/u-image-preview/use-image-preview'
import type { GalleryItem } from '../media-gallery/gallery-items'

/**
 * Opens pictures and videos over the whole screen. Those of a `media-gallery` open without it.
 *
 * `const { open, preview } = useMediaPreview(() => items)` with `<media-preview v-bind="preview" />`
 */
export function useMediaPreview(galleryItems: () => readonly GalleryItem[]) {
  const show = ref(false)
  const start = ref(0)
  const items = computed<PreviewItem[]>(() =>
    galleryItems().map(({ kind, url, playable, videoUrl }) => {
      return { kind, url, videoUrl: playable ? videoUrl : '' }
    }),
  )

  function open(index: number) {
    start.value = index
    show.value = true
  }

  function setShow(shown: boolean) {
    show.value = shown
  }

  return { open, preview: reactive({ show, start, items, 'onUpdate:show': setShow }) }
}
