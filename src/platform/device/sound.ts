import { displayUrl } from '../files/display-url'

function play(url: string, loop: boolean, onEnd: (error?: string) => void): () => void {
  const player = new Audio(displayUrl(url))
  let isWanted = true
  player.loop = loop
  player.onended = () => onEnd()
  player.play().catch((error: DOMException) => isWanted && onEnd(error.name))
  return () => {
    isWanted = false
    player.pause()
    // Lets go of the sound, and of the controls that a phone shows for it.
    player.removeAttribute('src')
    player.load()
  }
}

/**
 * Plays a sound over and over until the returned function is called. `onError` hears why the browser does not: before
 * the first tap on a page it plays nothing.
 */
export const loopSound = (url: string, onError: (reason: string) => void): (() => void) =>
  play(url, true, (error) => error && onError(error))

/**
 * Plays a sound once, or until the returned function is called. `onEnd` hears that it is over, with the reason when it
 * could not be played.
 */
export const playSound = (url: string, onEnd: (error?: string) => void): (() => void) =>
  play(url, false, onEnd)
