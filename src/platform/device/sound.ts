import { displayUrl } from '../files/display-url'

/**
 * Plays a sound over and over until the returned function is called. `onError` hears why the browser does not: before
 * the first tap on a page it plays nothing.
 */
export function loopSound(url: string, onError: (reason: string) => void): () => void {
  const player = new Audio(displayUrl(url))
  let isWanted = true
  player.loop = true
  player.play().catch((error: DOMException) => isWanted && onError(error.name))
  return () => {
    isWanted = false
    player.pause()
    // Lets go of the sound, and of the controls that a phone shows for it.
    player.removeAttribute('src')
    player.load()
  }
}
