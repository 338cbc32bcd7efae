/*
 * Turns a dealer into one reactive list of gallery items, pictures before videos. The pictures
 * follow the dealer through computed values, while a watcher resolves the video addresses and
 * stores the videos once all of them have answered.
 */
import { computed, shallowRef, watch } from 'vue'
import type { Dealer } from '@/api/dealers'
import { keyToSignedUrl } from '@/api/object-storage'
import type { IntroVideo } from '@/api/shop'
import { findImageUrl } from '@/components/app-image/image-urls'
import type { GalleryItem } from '@/components/media-gallery/gallery-items'
import { useGalleryPictures } from '@/components/media-gallery/use-gallery-pictures'
import { formatDuration } from '@/utils/number-format'

/** A video whose address cannot be had still shows its cover. */
async function toVideoGalleryItem({ title, url, cover, duration }: IntroVideo) {
  const [poster, videoUrl] = await Promise.all([
    findImageUrl(cover),
    keyToSignedUrl(url).catch(() => ''),
  ])
  const playable = !!videoUrl
  const durationText = formatDuration(duration)
  return { kind: 'video', url: poster, title, durationText, playable, videoUrl } as const
}

/** The pictures of a shop, the storefront first, and then its videos. */
export function useDealerMedia(dealer: () => Dealer | undefined) {
  // Number(true) - Number(false) is 1, so a main picture moves to the front and the others keep
  // their order. The copy leaves the dealer's own array unsorted.
  const storefront = computed(() => {
    const images = dealer()?.storefrontImages ?? []
    return [...images].sort((a, b) => Number(b.isMain) - Number(a.isMain))
  })
  const pictures = useGalleryPictures(() => storefront.value)

  const videos = shallowRef<readonly GalleryItem[]>([])
  watch(
    dealer,
    async (shown) => {
      const told = shown?.introVideos.filter(({ url }) => url) ?? []
      const found = await Promise.all(told.map(toVideoGalleryItem))
      // The dealer may have changed during the wait, and a late answer must not replace the newer
      // one's videos. Here url is the cover's address, so a video without one is dropped.
      if (dealer() === shown) videos.value = found.filter(({ url }) => url)
    },
    { immediate: true },
  )

  return computed(() => [...pictures.value, ...videos.value])
}
