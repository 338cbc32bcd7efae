import { BODIES, traits } from '../pictures/car-bodies.js'
import { around, reversed } from '../pictures/car-around.js'
import { scene } from '../pictures/scenes.js'
import { n, radial, random } from '../pictures/svg.js'

/**
 * A car on a turntable: 0 shows its front, 90 its side and 180 its rear.
 * @param {{body: string, colour: string, seed: number, scene: string, turn: number, width: number, height: number}} options
 * @returns {string} SVG text
 */
export function turningCar({ body, colour, seed, scene: place, turn, width, height }) {
  const isBack = turn > 90
  const angle = Math.min(isBack ? 180 - turn : turn, 89)
  const shape = BODIES[body]
  const art = around(
    isBack ? reversed(shape) : shape,
    colour,
    traits(seed, shape),
    'c',
    angle,
    '',
    isBack,
  )
  // The scale follows the whole length of the car, so that it stays one size while it turns.
  const scale = (width * 0.74) / shape.L
  const ground = height * 0.8
  const background = scene(place, width, height, ground, scale, 'b', random(seed + place))
  const shadow = radial('cs', [
    [0, '#000', 0.85],
    [0.65, '#000', 0.5],
    [1, '#000', 0],
  ])
  // The far end is drawn like a front, with the car's nose on the other side.
  const mirror = isBack ? `translate(${width} 0) scale(-1 1) ` : ''
  const left = (width - art.w * scale) / 2
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" stroke-linecap="round">` +
    `<defs>${background.defs}${shadow}${art.defs}</defs>${background.body}` +
    `<g transform="${mirror}translate(${n(left)} ${n(ground)}) scale(${scale.toFixed(4)})">${art.body}</g></svg>`
  )
}
