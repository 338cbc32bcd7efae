/*
 * Draws a brand's badge as SVG: letters on a dark plate with a metal rim. Hashes of the name pick
 * metal and shape, so a brand looks the same each time.
 */
import { hash, linear, prefix } from './svg.js'

const METALS = [
  ['#f4f6f8', '#aab3be'],
  ['#dfe8f5', '#8fa6c6'],
  ['#f3ece0', '#c2ab86'],
]

/** What fits on a badge: a short name whole, else initials. */
const lettersOf = (name) => {
  // 'north star' gives ns, in the case it came in. A single word of up to seven letters stays
  // whole and a longer one gives its first two, both in capitals.
  const words = name.split(/[ -]/)
  if (words.length > 1) return words.map((word) => word[0]).join('')
  return (name.length <= 7 ? name : name.slice(0, 2)).toUpperCase()
}

/** The badge of a brand: its name on a metal plate. @param {{name: string}} options */
export function badgePicture({ name }) {
  const letters = lettersOf(name)
  // Three letters reach the cap of 46, while seven shrink to 24.
  const size = Math.min(46, Math.round(168 / letters.length))
  const [light, dark] = METALS[hash(name) % METALS.length]
  const id = prefix(['badge', name])
  const round = hash(`${name}shape`) % 2
  // The inset is taken off on each side: with 6 the rectangle shrinks from 132 by 96 to 120 by 84,
  // and the plate beneath shows as the rim.
  const plate = (inset, fill) =>
    round
      ? `<ellipse cx="80" cy="80" rx="${68 - inset}" ry="${48 - inset}" fill="${fill}"/>`
      : `<rect x="${14 + inset}" y="${32 + inset}" width="${132 - 2 * inset}" height="${96 - 2 * inset}" rx="${26 - inset}" fill="${fill}"/>`
  const stops = [
    [0, light],
    [1, dark],
  ]
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 160" width="160" height="160"><defs>${linear(id, [0, 30, 0, 130], stops)}</defs>${plate(0, `url(#${id})`)}${plate(6, '#1d2026')}<text x="80" y="${80 + Math.round(size * 0.36)}" text-anchor="middle" font-family="Inter,'Helvetica Neue',Arial,sans-serif" font-weight="700" font-size="${size}" fill="url(#${id})">${letters}</text></svg>`
}
