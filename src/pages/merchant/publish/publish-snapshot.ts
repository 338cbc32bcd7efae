import type { VehicleImageCategory } from '@/api/vehicles'
import type { UploadRow } from '@/composables/forms/use-media-upload'
import type { RegionKey } from './publish-fields'
import type { PublishValues } from './publish-values'

export interface ImageCategory {
  category: VehicleImageCategory
}

/** A photo of the car. */
export type PublishMediaRow = UploadRow & ImageCategory

/** All that the merchant has entered, as it is checked and sent. */
export interface PublishSnapshot {
  values: PublishValues
  images: readonly PublishMediaRow[]
  /** Ids, in the order in which they were picked. */
  tagCodes: readonly string[]
  highlightCodes: readonly string[]
  /** What tells where in the picked country the car stands: some countries have no provinces. */
  regionLevelKeys: readonly RegionKey[]
}
