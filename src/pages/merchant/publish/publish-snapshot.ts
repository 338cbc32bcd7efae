import type { VehicleImageCategory } from '@/api/vehicles'
import type { UploadRow } from '@/composables/forms/use-media-upload'
import type { RegionKey } from './publish-fields'
import type { PublishValues } from './publish-values'

export interface ImageCategory {
  category: VehicleImageCategory
}

/** A photo of the car. */
export type PublishMediaRow = UploadRow & ImageCategory

/** What a listing is made of. */
export interface ListingContent {
  values: PublishValues
  images: readonly (Pick<UploadRow, 'key'> & ImageCategory)[]
  /** Ids, in the order in which they were picked. */
  tagCodes: readonly string[]
  highlightCodes: readonly string[]
}

/** All that the merchant has entered, as it is checked and sent. */
export interface PublishSnapshot extends ListingContent {
  images: readonly PublishMediaRow[]
  /** What tells where in the picked country the car stands: some countries have no provinces. */
  regionLevelKeys: readonly RegionKey[]
}
