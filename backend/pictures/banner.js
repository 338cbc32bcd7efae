/*
 * Composes a banner as SVG: a dark to coloured background, slanting panels, a dotted route, a
 * shaded ground and, last, the car from around. Positions are shares of width and height, so other
 * sizes keep the layout. The three tones are mixed from the one colour given, and the ids of the
 * gradients start with a prefix made from the options.
 */
import { around } from './car-around.js'
import { BODIES, traits } from './car-bodies.js'
import { linear, mix, n, prefix, radial, tidy } from './svg.js'

/**
 * A wide promotional picture with a car and no visible text; the title only serves as its accessible name.
 * @param {{title?: string, colour?: string, body?: string, width?: number, height?: number}} options
 */
export function bannerPicture({
  title = '',
  colour = '#b3261e',
  body = 'suv',
  width = 1080,
  height = 400,
} = {}) {
  const b = BODIES[body] || BODIES.suv
  const id = prefix(['banner', title, colour, body])
  const art = around(b, colour, traits(title + body, b), id, 52, '', false)
  // The car keeps its proportions and fits into 56% of the width and 78% of the height, whichever
  // limit is met first.
  const k = Math.min((width * 0.56) / art.w, (height * 0.78) / art.h)
  // The car's drawing has its near front wheel on the ground at 0, so g is the line it stands on,
  // chosen to bring the car's middle to 53% of the height. Its right end lies at 95% of the width,
  // 1026 of 1080.
  const g = height * 0.53 + (art.h * k) / 2,
    x = width * 0.95 - art.w * k,
    cx = x + (art.w * k) / 2
  const deep = mix(colour, '#111216', 0.8),
    soft = mix(colour, '#1c1d21', 0.42),
    pale = mix(colour, '#ffffff', 0.3)
  let o = `<path d="M0 0H${width}V${height}H0z" fill="url(#${id}k)"/>`
  // three slanting panels behind the car, and a route across the picture
  for (const [p, w, a] of [
    [-0.95, 0.5, 0.05],
    [-0.3, 0.62, 0.09],
    [0.52, 0.3, 0.06],
  ])
    o += `<path d="M${n(cx + height * (p + 0.35))} 0h${n(height * w)}L${n(cx + height * (p + w - 0.35))} ${height}h${n(-height * w)}z" fill="${pale}" fill-opacity="${a}"/>`
  const y = height * 0.72
  o += `<path d="M${n(width * 0.05)} ${n(y + height * 0.1)}Q${n(width * 0.22)} ${n(y - height * 0.3)} ${n(width * 0.46)} ${n(y)}" fill="none" stroke="${pale}" stroke-opacity=".4" stroke-width="${n(height * 0.007)}" stroke-dasharray="${n(height * 0.004)} ${n(height * 0.03)}"/><circle cx="${n(width * 0.05)}" cy="${n(y + height * 0.1)}" r="${n(height * 0.014)}" fill="${pale}" fill-opacity=".7"/>`
  // Darkens the ground from a fifth of the height above the wheels downwards. It precedes the car,
  // which would otherwise be darkened too.
  o += `<path d="M0 ${n(g - height * 0.2)}H${width}V${height}H0z" fill="url(#${id}f)"/>`
  // The gradient ending in s is for the car's shadow: around refers to it but does not define it.
  // The car's tyres need the round line caps set here.
  return tidy(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" stroke-linecap="round" role="img" aria-label="${String(title).replace(/[<>&"]/g, '')}"><defs>${linear(
      id + 'k',
      [0, 0, width, 0],
      [
        [0, deep],
        [0.75, soft],
        [1, mix(soft, '#111216', 0.3)],
      ],
    )}${linear(
      id + 'f',
      [0, g - height * 0.2, 0, height],
      [
        [0, '#0b0c0e', 0],
        [1, '#0b0c0e', 0.75],
      ],
    )}${radial(id + 's', [
      [0, '#000', 0.85],
      [0.65, '#000', 0.5],
      [1, '#000', 0],
    ])}${art.defs}</defs>${o}` +
      `<g transform="translate(${n(x)} ${n(g)}) scale(${k.toFixed(3)})">${art.body}</g></svg>`,
  )
}
