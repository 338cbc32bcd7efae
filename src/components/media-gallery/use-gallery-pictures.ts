import { computed, shallowRef, watch } from 'vue'
import { findImageUrl, knownImageUrl } from '../app-image/image-urls'
import { imageUrlsToMediaItems } from './gallery-items'

/**
 * The pictures of a record as `media-gallery` shows them. All have their places at once; one that is lost leaves as soon
 * as that is known.
 *
 * `const pictures = useGalleryPictures(() => car.value?.images)`
 */
export function useGalleryPictures(images: () => readonly { url: string }[] | undefined) {
  const urls = shallowRef<readonly string[]>([])

  watch(
    images,
    async (shown = []) => {
      const keys = shown.map(({ url }) => url).filter(Boolean)
      urls.value = keys.map((key) => knownImageUrl(key))
      if (urls.value.every(Boolean)) return
      const found = await Promise.all(keys.map((key) => findImageUrl(key)))
      if (images() === shown) urls.value = found.filter(Boolean)
    },
    { immediate: true },
  )

  return computed(() => imageUrlsToMediaItems(urls.value))
}
