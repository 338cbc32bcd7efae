import { nextTick, ref } from 'vue'
import { pauseVideo, playVideo } from '@/platform/elements/video-control'
import { onPageHide } from '@/platform/pages/page-hooks'

/** Puts a player in the place of a picture, and plays it. Another page on top silences it. */
export function useVideoStarter(playerId: string) {
  const playing = ref(false)

  async function start() {
    playing.value = true
    await nextTick()
    // Still within the tap: some phones play nothing with sound otherwise.
    await playVideo(playerId)
  }

  const stop = () => void (playing.value = false)

  onPageHide(() => pauseVideo(playerId))
  return { playing, start, stop }
}
