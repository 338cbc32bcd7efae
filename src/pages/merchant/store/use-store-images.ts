import { ref } from 'vue'
import { uploadOssFile } from '@/api/object-storage'
import { findImageUrl } from '@/components/app-image/image-urls'
import { translate } from '@/locale/locale'
import { isTransparent } from '@/platform/device/pictures'
import { previewPictures } from '@/platform/device/preview'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'
import { shrinkPhoto } from '@/utils/shrink-picture'
import { STORE_SLOT_KEYS, MAX_VENUE_PHOTOS, type ImageSlot, type StoreImage } from './store-values'

type Slots = Record<ImageSlot, readonly StoreImage[]>

async function uploaded(slot: ImageSlot, image: StoreImage): Promise<StoreImage> {
  if (image.key) return image
  const { localPath } = image
  // A smaller one would have a white ground.
  const staysAsItIs = slot === 'logo' && (await isTransparent(localPath))
  const { key } = await uploadOssFile(staysAsItIs ? localPath : await shrinkPhoto(localPath))
  return { ...image, key }
}

export const tellVenueFull = () =>
  showToast(translate('merchantPublish.imageLimit', [MAX_VENUE_PHOTOS]))

/** The images of a shop. Picked ones stay on the device until the shop is saved. */
export function useStoreImages(slots: Slots) {
  /** The slot whose image is asked about. */
  const openSlot = ref<ImageSlot>()

  async function pickImage(slot: ImageSlot): Promise<void> {
    const isList = slot === 'venuePhotos'
    const room = isList ? MAX_VENUE_PHOTOS - slots[slot].length : 1
    if (room <= 0) return
    // One more than there is room for tells that it was too much.
    const { paths } = await chooseImages({ count: isList ? room + 1 : 1, drawable: true })
    const picked = paths.map((localPath) => ({ key: '', localPath }))
    if (picked.length === 0) return
    if (isList && picked.length > room) tellVenueFull()
    slots[slot] = isList ? [...slots[slot], ...picked].slice(0, MAX_VENUE_PHOTOS) : picked.slice(-1)
  }

  function removeImage(slot: ImageSlot, index = 0): void {
    slots[slot] = slots[slot].filter((_, at) => at !== index)
  }

  async function preview({ localPath, key }: StoreImage): Promise<void> {
    previewPictures([await findImageUrl(localPath || key)])
  }

  /** The images of a slot as the shop's record takes them. After a failure, those that arrived need not go again. */
  async function uploadImageSet(slot: ImageSlot): Promise<readonly StoreImage[]> {
    const stored: StoreImage[] = []
    for (const image of slots[slot]) {
      const arrived = await uploaded(slot, image)
      slots[slot] = slots[slot].map((shown) => (shown === image ? arrived : shown))
      stored.push(arrived)
    }
    return stored
  }

  /** One after the other, in the order of the slots. */
  async function uploadStoreImages(changed: readonly string[]): Promise<Partial<Slots>> {
    const stored: Partial<Slots> = {}
    for (const slot of STORE_SLOT_KEYS) {
      if (changed.includes(slot)) stored[slot] = await uploadImageSet(slot)
    }
    return stored
  }

  return { openSlot, pickImage, removeImage, preview, uploadStoreImages }
}
