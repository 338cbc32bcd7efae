import { isSameFile } from '@/api/object-address'
import { keepNewerParts, type Merges } from '@/composables/forms/keep-newer'
import { REGION_CHAIN_FIELDS } from './publish-fields'
import type { WholeForm } from './publish-payload'
import { withMain } from './use-publish-media'

/** What only tells something together. */
export const LISTING_UNITS = [['brandId', 'seriesId', 'modelId'], REGION_CHAIN_FIELDS] as const

/** What two colleagues have added or taken away comes together. */
export const LISTING_MERGES: Merges<WholeForm> = {
  images: (stored, versions) =>
    keepNewerParts(stored, versions, (one, other) => isSameFile(one.url, other.url)),
  tagIds: keepNewerParts,
  highlightIds: keepNewerParts,
}

/** Gives a merged listing one cover: that of the form, unless only a colleague has chosen another one. */
export function withOneCover(merged: WholeForm, form: WholeForm): WholeForm {
  // Two who have each left only their own choice have taken away all.
  const photos = merged.images.length > 0 ? merged.images : form.images
  const covers = photos.filter(({ category }) => category === 'main')
  const choice = covers.length > 0 ? covers : photos
  const cover = choice.find(({ url }) => isSameFile(url, form.coverImage)) ?? choice[0]
  return {
    ...merged,
    images: withMain(photos, (photo) => photo === cover),
    coverImage: cover?.url ?? '',
  }
}
