import { computed, watch } from 'vue'
import { useMediaUploader } from '@/composables/forms/use-media-upload'
import type { MessageKey } from '@/locale/locale'

const STATE_KEYS = {
  uploading: 'merchantOrderDetail.confirmVehicleCertUploading',
  done: 'merchantOrderDetail.confirmVehicleCertReplace',
  error: 'merchantOrderDetail.confirmVehicleCertFailed',
} as const satisfies Record<string, MessageKey>

/** The place for one picture, which is uploaded as soon as it is picked. The next one takes its place. */
export function useCertSlot() {
  const { media, pickImages, removeRow } = useMediaUploader({
    maxImages: 2,
    maxMegabytes: 20,
    drawable: true,
  })
  const latest = computed(() => media.value.at(-1))
  watch(media, ([first, next]) => {
    // A damaged one goes again, and the first one stays.
    if (first && next && next.status !== 'uploading') removeRow(first.id)
  })

  return {
    url: computed(() => latest.value?.url ?? ''),
    /** "" until the upload is done. */
    key: computed(() => latest.value?.key ?? ''),
    status: computed(() => latest.value?.status),
    stateKey: computed(() =>
      latest.value
        ? STATE_KEYS[latest.value.status]
        : 'merchantOrderDetail.confirmVehicleCertRequire',
    ),
    pick: () => latest.value?.status !== 'uploading' && pickImages(1),
  }
}
