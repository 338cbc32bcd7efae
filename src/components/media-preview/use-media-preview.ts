import { computed, ref } from 'vue'
import type { PreviewItem } from '@/nuv-ui/u-image-preview/use-image-preview'
import type { GalleryItem } from '../media-gallery/gallery-items'

/** The state of a page's `media-preview`: bind what it gives, and open it at the tapped item. */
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

  return { show, start, items, open, setShow }
}
