/*
 * Turns a few options into a complete SVG picture of a car. Views of the cabin, engine and boot
 * return early with a drawing that fills the frame; the others get a car in its own units, which
 * is scaled, stood on a ground line and laid over a scene. Randomness comes from generators seeded
 * with the seed plus a word, so equal options give equal text.
 */
import { around, reversed } from './car-around.js'
import { BODIES, traits } from './car-bodies.js'
import { cabin, engineBay, luggage } from './car-inside.js'
import { side } from './car-side.js'
import { scene } from './scenes.js'
import { light, linear, n, prefix, radial, random, tidy } from './svg.js'

/** Parts of the cabin shown close up: a window into its 960 by 640 drawing. */
const CLOSE_UPS = { dials: '150 196 300 200', screen: '446 186 320 213' }

/** How far a car is turned away from the viewer; each one stands a little differently. */
const angleOf = (view, seed) =>
  view === 'front' || view === 'rear' ? 0 : 42 + Math.round(random(seed + 'turn')() * 14)

/**
 * @param {{body?: string, colour?: string, view?: string, plate?: string, scene?: string, seed?: string|number,
 *   width?: number, height?: number}} options
 * @returns {string} SVG text
 */
export function carPicture({
  body = 'sedan',
  colour = '#8a9098',
  view = 'side',
  plate = '',
  scene: place = 'studio-dark',
  seed = 1,
  width = 960,
  height = 640,
} = {}) {
  const b = BODIES[body] || BODIES.sedan
  // All options go into the prefix: pictures on one page that shared ids would take each other's
  // gradients.
  const id = prefix([body, colour, view, plate, place, seed, width, height])
  const t = traits(seed, b)
  // A pale car would melt into the light backdrop, so side() outlines it. White has lightness 1
  // and gets the edge; the default grey, at about 0.56, doesn't.
  t.edge = place === 'studio-light' && light(colour) > 0.6
  const open = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" stroke-linecap="round">`
  // The windows are measured in a 960 by 640 cabin, so it is drawn at that size whatever the
  // output size. The same 'cabin' seed as in the interior view keeps both alike.
  if (view in CLOSE_UPS)
    return (
      open.replace(/viewBox="[^"]*"/, `viewBox="${CLOSE_UPS[view]}"`) +
      cabin(colour, random(seed + 'cabin'), id, place, 960, 640) +
      '</svg>'
    )
  if (view === 'interior')
    return open + cabin(colour, random(seed + 'cabin'), id, place, width, height) + '</svg>'
  if (view === 'engine')
    return open + engineBay(colour, random(seed + view), id, width, height) + '</svg>'
  if (view === 'boot')
    return open + luggage(colour, random(seed + view), id, width, height) + '</svg>'
  const angle = /^(front|rear)/.test(view) ? angleOf(view, seed) : undefined
  const back = view.startsWith('rear')
  const art =
    angle === undefined
      ? side(b, colour, t, id)
      : around(back ? reversed(b) : b, colour, t, id, angle, plate, back)
  const flat = angle === undefined,
    close = view === 'wheel'
  // A close-up makes the wheel 64% of the picture's height: 409.6 / 64 = 6.4 for height 640 and
  // b.R 32. Otherwise the tighter of the width and height limits wins.
  const k = close
    ? (height * 0.64) / (2 * b.R)
    : Math.min(
        (width * (flat ? 0.86 : 0.84)) / art.w,
        (height * (angle === 0 ? 0.7 : 0.64)) / art.h,
      )
  const ground = close ? height * 0.86 : height * 0.53 + (art.h * k) / 2
  const left = close ? width * 0.52 - b.fw * k : (width - art.w * k) / 2
  // Halving k keeps the horizon low behind a close-up: with ground 550 and k 6.4 it lies near 352
  // instead of 154.
  const bg = scene(place, width, height, ground, close ? k * 0.5 : k, id, random(seed + place))
  const shadow = radial(id + 's', [
    [0, '#000', 0.85],
    [0.65, '#000', 0.5],
    [1, '#000', 0],
  ])
  let car = art.body,
    extra = ''
  if (flat) {
    const studio = place.startsWith('studio') && !close,
      floor = place === 'studio-light' ? '#d9dde2' : '#18191c'
    if (studio)
      extra = linear(
        id + 'q',
        [0, 0, 0, 60],
        [
          [0, floor, 0],
          [1, floor, 1],
        ],
      )
    // The mirrored copy comes first, then a veil that reaches the full floor colour 60 units down,
    // then the car itself, so the reflection fades out and never covers the car.
    car =
      `<ellipse cx="${art.w / 2}" cy="1" rx="${n(art.w * 0.55)}" ry="${close ? 7 : 12}" fill="url(#${id}s)"/>` +
      (studio
        ? `<use href="#${id}b" transform="scale(1-1)" opacity=".16"/><path d="M-99 0H${b.L + 99}V${b.H + 9}H-99z" fill="url(#${id}q)"/>`
        : '') +
      `<g id="${id}b">${car}</g>`
  }
  return tidy(
    open +
      `<defs>${bg.defs}${shadow}${art.defs}${extra}</defs>${bg.body}<g transform="translate(${n(left)} ${n(ground)}) scale(${k.toFixed(3)})">${car}</g></svg>`,
  )
}
