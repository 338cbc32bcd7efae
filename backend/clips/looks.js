/**
 * The cars that clips show and where they stand, by the name of the clip.
 * @type {Record<string, import('../pictures').CarLook & {scene: import('../pictures').CarScene}>}
 */
export const CLIP_LOOKS = {
  'suv-red': { body: 'suv', colour: 'a81e2b', seed: 7, scene: 'street' },
  'suv-white': { body: 'suv', colour: 'e4e7ea', seed: 21, scene: 'street' },
  'suv-green': { body: 'suv', colour: '45604d', seed: 33, scene: 'street' },
  'sedan-blue': { body: 'sedan', colour: '2f5fb3', seed: 12, scene: 'street' },
  'sedan-silver': { body: 'sedan', colour: 'a9afb6', seed: 26, scene: 'street' },
  'hatchback-orange': { body: 'hatchback', colour: 'd9722e', seed: 15, scene: 'street' },
  'coupe-yellow': { body: 'coupe', colour: 'e0b02c', seed: 9, scene: 'street' },
  'mpv-black': { body: 'mpv', colour: '24262b', seed: 18, scene: 'street' },
  'pickup-sand': { body: 'pickup', colour: 'b49a72', seed: 30, scene: 'street' },
  'van-teal': { body: 'van', colour: '3f7f86', seed: 41, scene: 'street' },
  'port-suv': { body: 'suv', colour: '2b3d63', seed: 52, scene: 'port' },
  'port-pickup': { body: 'pickup', colour: 'a81e2b', seed: 55, scene: 'port' },
  'works-sedan': { body: 'sedan', colour: 'a81e2b', seed: 61, scene: 'studio-light' },
  'works-hatchback': { body: 'hatchback', colour: '45604d', seed: 64, scene: 'studio-light' },
}
