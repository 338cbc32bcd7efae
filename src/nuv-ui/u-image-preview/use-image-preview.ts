import { computed, ref, watch } from 'vue'
import { clampIndex } from '../u-swiper/swiper-slides'

export interface PreviewItem {
  /** "image" or "video"; empty counts as "image". */
  kind: string
  /** The picture; for a video, what shows while it is not the current one. */
  url: string
  videoUrl: string
}

export interface ImagePreviewProps {
  show: boolean
  images: readonly string[]
  /** Pictures and videos; they go before `images`. */
  items: readonly PreviewItem[]
  startPosition: number
  /** After the last one comes the first. */
  loop: boolean
  /** A tap on a picture closes. */
  closeOnClick: boolean
}

export interface PreviewIndexEvent {
  index: number
}

export interface ImagePreviewEmits {
  'update:show': [show: false]
  open: []
  close: []
  /** Another one was swiped in. */
  change: [event: PreviewIndexEvent]
  click: [event: PreviewIndexEvent]
  /** A video that cannot be played. */
  error: [event: PreviewIndexEvent]
}

type Emit = <E extends keyof ImagePreviewEmits>(name: E, ...payload: ImagePreviewEmits[E]) => void

export const isVideo = (item?: PreviewItem) => item?.kind === 'video' && !!item.videoUrl

/** What a viewer of pictures and videos shows, and how it moves on and closes. */
export function useImagePreview(props: ImagePreviewProps, emit: Emit) {
  const media = computed<readonly PreviewItem[]>(() =>
    props.items.length
      ? props.items
      : props.images.map((url) => ({ kind: 'image', url, videoUrl: '' })),
  )
  const limit = (index: number) => clampIndex(index, media.value.length, props.loop)

  const current = ref(limit(props.startPosition))
  /** Lets the viewer fade out before it is taken away. */
  const kept = ref(false)

  watch(
    () => props.show,
    (show) => {
      kept.value = true
      if (!show) return emit('close')
      current.value = limit(props.startPosition)
      emit('open')
    },
  )

  const close = () => emit('update:show', false)

  function goTo(index: number) {
    if (index === current.value) return
    current.value = index
    emit('change', { index })
  }

  const step = (by: 1 | -1) => goTo(limit(current.value + by))

  function onTap(index: number) {
    emit('click', { index })
    if (props.closeOnClick) close()
  }

  /** Large pictures load when they are the next ones to come. */
  const isNear = (index: number) =>
    [-1, 0, 1].some((steps) => index === limit(current.value + steps))

  return { media, current, kept, close, goTo, step, onTap, isNear }
}
