/*
 * Holds the photos of a listing on top of the general uploader, adding a category to each row and
 * keeping at most one cover among them. Stored photos come in through `showStored`, new ones
 * through `pickImages`, and both end up in the uploader's own `media` list, which is what
 * `setImageCategory` replaces.
 */
import { computed } from 'vue'
import { ossKeyFromUrl } from '@/api/object-address'
import type { VehicleImage, VehicleImageCategory } from '@/api/vehicles'
import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import { useMediaUploader } from '@/composables/forms/use-media-upload'
import { translate, type MessageKey } from '@/locale/locale'
import { shrinkPhoto } from '@/utils/shrink-picture'
import type { ImageCategory, PublishMediaRow } from './publish-snapshot'

export const MAX_PUBLISH_IMAGES = 12

/**
 * The order here is also the order of `categoryOptions`.
 */
const CATEGORY_LABELS: Record<VehicleImageCategory, MessageKey> = {
  main: 'merchantPublish.cat.main',
  front45: 'merchantPublish.cat.front45',
  side: 'merchantPublish.cat.side',
  rear: 'merchantPublish.cat.rear',
  console: 'merchantPublish.cat.console',
  front_seat: 'merchantPublish.cat.frontSeat',
  rear_seat: 'merchantPublish.cat.rearSeat',
  dashboard_detail: 'merchantPublish.cat.dashboardDetail',
  inspection: 'merchantPublish.cat.inspection',
}

/** Makes one photo the cover; another one that was it shows the car from the front. */
export const withMain = <Row extends ImageCategory>(
  rows: readonly Row[],
  isMain: (row: Row) => boolean,
): Row[] =>
  rows.map((row) => {
    // Rows are copied, not changed in place; a row that needs no other category is passed on as it
    // is.
    if (isMain(row)) return { ...row, category: 'main' }
    return row.category === 'main' ? { ...row, category: 'front45' } : row
  })

type StoredPhoto = Pick<VehicleImage, 'url' | 'category'>

/** The photos of a stored listing, as its form has them. */
export function storedPhotos(stored: readonly StoredPhoto[]) {
  const rows = stored.map(({ url, category }) => ({ url, key: ossKeyFromUrl(url), category }))
  const main = rows.find(({ category }) => category === 'main')
  // Compares the row itself rather than its category, so with two stored covers only the first
  // stays one. With none, `main` is undefined, no row matches and no cover is made up.
  return withMain(rows, (row) => row === main)
}

/** The photos of a listing. */
export function usePublishMedia() {
  const uploader = useMediaUploader<ImageCategory>({
    maxImages: MAX_PUBLISH_IMAGES,
    drawable: true,
    fullText: 'merchantPublish.imageLimit',
    prepare: shrinkPhoto,
    // The photo at index 0 starts as the cover, so that a first photo needs no choice by the
    // merchant.
    fields: (index) => ({ category: index === 0 ? 'main' : 'front45' }),
  })
  const { media: images } = uploader

  return {
    images,
    picking: uploader.picking,
    retryImage: uploader.retryRow,
    removeImage: uploader.removeRow,
    pickImages() {
      recordBreadcrumb('tap:pick_image')
      return uploader.pickImages()
    },

    categoryOptions: computed(() =>
      Object.entries(CATEGORY_LABELS).map(([value, key]) => ({ value, label: translate(key) })),
    ),
    // The id must be that of a row: with `main` and an unknown id, the old cover would be given up
    // and none would replace it. Giving the cover another category also leaves none, and
    // `mainImageKey` then finds nothing.
    setImageCategory(id: number, category: VehicleImageCategory): void {
      const isChanged = (row: PublishMediaRow) => row.id === id
      images.value =
        category === 'main'
          ? withMain(images.value, isChanged)
          : images.value.map((row) => (isChanged(row) ? { ...row, category } : row))
    },

    showStored: (stored: readonly StoredPhoto[]) => uploader.prefill(storedPhotos(stored)),
  }
}

export type PublishMedia = ReturnType<typeof usePublishMedia>
