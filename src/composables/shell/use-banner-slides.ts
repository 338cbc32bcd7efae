import { computed } from 'vue'
import { fetchBanners, type Banner, type BannerSlot } from '@/api/home'
import { currentLocale } from '@/locale/locale'
import { openPage } from '@/platform/pages/navigation'
import { isOpenToOutside } from '@/utils/outside-page'
import { useListLoader } from '../loading/use-list-loader'

/** What is shown of a banner. Its empty texts are left out. */
export type BannerSlide = Pick<Banner, 'id' | 'label' | 'title' | 'detail' | 'imageUrl' | 'linkUrl'>

/** The banners of one place in the app. */
export function useBannerSlides(slot: BannerSlot) {
  const { rows, loading, failure, load } = useListLoader({
    fetchPage: () => fetchBanners(slot),
    keyOf: ({ id }: BannerSlide) => id,
    reloadOn: [currentLocale],
  })
  return {
    slides: rows,
    /** There is none to show yet. */
    loading: computed(() => loading.value && rows.value.length === 0),
    failed: computed(() => failure.value !== undefined),
    load,
  }
}

/** Opens the page that a banner leads to; false when it names none that exists. */
export function openBannerLink(link: string): boolean {
  const isPage = isOpenToOutside(link)
  if (isPage) void openPage(link)
  return isPage
}
