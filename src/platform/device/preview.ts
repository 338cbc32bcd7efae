import { showLayer } from './layers'
import PicturePreview from './picture-preview.vue'

/** Shows pictures over the whole window, the one with the index `start` first. A tap or Back closes them. */
export function previewPictures(pictures: readonly string[], start = 0): void {
  if (!pictures[start]) return
  const close = showLayer(PicturePreview, { pictures, start, onClose: () => close() }, () =>
    close(),
  )
}
