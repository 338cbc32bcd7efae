import { computed, nextTick, ref } from 'vue'
import { nextElementId } from '@/nuv-ui/element-rects'
import { playVideo } from '@/platform/elements/video-control'
import type { GalleryItem } from './gallery-items'

/** Which video of a gallery plays in its place; the video element carries `nodeId`. */
export function useGalleryPlayer(items: () => readonly GalleryItem[]) {
  const nodeId = nextElementId('media-gallery-player')
  /** -1 for none. */
  const playingIndex = ref(-1)
  const playingUrl = computed(() => {
    const item = items()[playingIndex.value]
    return item?.playable ? item.videoUrl : ''
  })

  function play(index: number) {
    if (index === playingIndex.value) return
    playingIndex.value = index
    // Still within the tap, or a phone would not let it be heard.
    void nextTick(() => playVideo(nodeId))
  }

  function stop() {
    playingIndex.value = -1
  }

  return { nodeId, playingIndex, playingUrl, play, stop }
}
