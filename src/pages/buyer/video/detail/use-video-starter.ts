import { nextTick, ref } from 'vue'
import { playVideo } from '@/platform/elements/video-control'

/** Puts a player in the place of a picture, and plays it. */
export function useVideoStarter(playerId: string) {
  const playing = ref(false)

  async function start() {
    playing.value = true
    await nextTick()
    // Still within the tap: some phones play nothing with sound otherwise.
    await playVideo(playerId)
  }

  const stop = () => void (playing.value = false)

  return { playing, start, stop }
}
