import { computed } from 'vue'
import { fetchBanners, type Banner, type BannerSlot } from '@/api/home'
import { tryResolveImageUrl } from '@/api/object-storage'
import { openPage } from '@/platform/pages/navigation'
import { isOpenToOutside } from '@/utils/outside-page'
import { useListLoader } from './use-list-loader'

/** A banner whose picture has an address that can be shown. Its empty texts are left out. */
export type BannerSlide = Pick<Banner, 'id' | 'label' | 'title' | 'detail' | 'imageUrl' | 'linkUrl'>

const toSlides = (banners: Banner[]): Promise<BannerSlide[]> =>
  Promise.all(
    banners.map(async (banner) => ({
      ...banner,
      imageUrl: await tryResolveImageUrl(banner.imageUrl),
    })),
  )

/** The banners of one place in the app. */
export function useBannerSlides(slot: BannerSlot) {
  const { rows, loading, failure, load } = useListLoader({
    fetchPage: () => fetchBanners(slot),
    toRows: toSlides,
    keyOf: ({ id }) => id,
    startEmpty: true,
  })
  return { slides: rows, loading, failed: computed(() => failure.value !== undefined), load }
}

/** Opens the page that a banner leads to; false when it names none that exists. */
export function openBannerLink(link: string): boolean {
  const isPage = isOpenToOutside(link)
  if (isPage) void openPage(link)
  return isPage
}
