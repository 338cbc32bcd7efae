import type { EngineType, ScrollBodyType } from 'embla-carousel'

const easeOut = (progress: number) => 1 - (1 - progress) ** 3

/**
 * Moves the carousel to its target in exactly the asked time, where the library's own motion only has a rough pace.
 * While a finger holds it, it lies where the finger has put it.
 */
export function timedMotion(
  { location, offsetLocation, previousLocation, target }: EngineType,
  duration: () => number,
  isHeld: () => boolean,
): ScrollBodyType {
  let way = 0
  let left = 0
  let startedAt = 0
  let direction = 0

  const motion: ScrollBodyType = {
    seek() {
      const now = performance.now()
      const distance = target.get() - location.get()
      // A circular pager shifts both alike, so only a new target changes what is left of the way.
      if (Math.abs(distance - left) > 0.01) {
        way = distance
        startedAt = now
      }
      const time = isHeld() ? 0 : duration()
      left = time > 0 ? way * (1 - easeOut(Math.min(1, (now - startedAt) / time))) : 0
      // The last frame of the way, in which a ring may have to close, adds nothing to it.
      direction = Math.sign(distance - left) || direction
      previousLocation.set(location)
      location.set(target.get() - left)
      return motion
    },
    settled: () => !isHeld() && Math.abs(target.get() - offsetLocation.get()) < 0.001,
    direction: () => direction,
    velocity: () => 0,
    duration,
    useBaseDuration: () => motion,
    useBaseFriction: () => motion,
    useDuration: () => motion,
    useFriction: () => motion,
  }
  return motion
}
