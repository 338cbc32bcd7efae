/*
 * Toggles the sound of a voice message and stops it when the owning scope ends. playingId names
 * the chosen message from the tap on, while its address is still being resolved; 0 means none.
 */
import { onScopeDispose, ref } from 'vue'
import { showErrorToast } from '@/api/error-toast'
import { firstSourceUrl } from '@/api/object-storage'
import { playSound } from '@/platform/device/sound'
import type { ChatRowView } from './chat-row-view'

/** Plays one voice message at a time. */
export function useVoicePlayer() {
  const playingId = ref(0)
  let stopSound = () => {}

  function stop() {
    stopSound()
    playingId.value = 0
  }

  async function toggle({ id, mediaUrl }: ChatRowView): Promise<void> {
    const wasPlaying = playingId.value === id
    stop()
    if (wasPlaying) return
    playingId.value = id
    const url = await firstSourceUrl([{ url: mediaUrl }])
    // Another tap or the end of the scope may have changed playingId during the wait; this sound
    // must then not start.
    if (playingId.value !== id) return
    stopSound = playSound(url, (error) => {
      playingId.value = 0
      if (error) showErrorToast('')
    })
  }

  onScopeDispose(stop)
  return { playingId, toggle }
}
