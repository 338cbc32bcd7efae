/*
 * Makes the markup for a wheel and a number plate, with sizes derived from the radius or the plate
 * width. The wheel comes back as defs and body, which must both reach the document because the
 * spokes are filled from the gradient in defs.
 */
import { n, pack, stopList } from './svg.js'

/**
 * A wheel around 0,0 with radius r.
 * @param {string} id @param {number} r @param {ReturnType<typeof traits>} t
 */
export function wheel(id, r, t) {
  const rim = r * 0.77
  const [hi, lo] = t.dark ? ['#6d737c', '#26292e'] : ['#f3f5f7', '#8e96a1']
  const a = rim * 0.95,
    b = rim * 0.17
  // Angles run clockwise from the top: P(0, rad) is straight up and P(90, rad) is to the right.
  const P = (deg, rad) => {
    const q = (deg * Math.PI) / 180
    return pack([Math.sin(q) * rad, -Math.cos(q) * rad])
  }
  // Each entry holds a spoke count and the outline of one spoke near the top; t.wheel must be 0 to
  // 5.
  const shapes = [
    [
      5,
      `M${P(-40, b)}L${P(-16, a)}L${P(-8, a)}L${P(0, b * 2.4)}L${P(8, a)}L${P(16, a)}L${P(40, b)}z`,
    ],
    [10, `M${P(-34, b)}L${P(-5, a)}L${P(5, a)}L${P(34, b)}z`],
    [5, `M${P(-50, b)}L${P(-12, a * 0.6)}L${P(-13, a)}L${P(13, a)}L${P(12, a * 0.6)}L${P(50, b)}z`],
    [9, `M${P(-44, b)}Q${P(-4, a * 0.6)} ${P(8, a)}L${P(19, a)}Q${P(14, a * 0.5)} ${P(30, b)}z`],
    [
      7,
      `M${P(-34, b)}L${P(-5, a * 0.5)}L${P(-17, a)}L${P(-9, a)}L${P(0, a * 0.62)}L${P(9, a)}L${P(17, a)}L${P(5, a * 0.5)}L${P(34, b)}z`,
    ],
    [6, `M${P(-44, b)}L${P(-9, a)}L${P(9, a)}L${P(44, b)}z`],
  ]
  const [count, d] = shapes[t.wheel]
  const ring = (q, f, st, w) =>
    `<circle r="${n(q)}" fill="${f}"${st ? ` stroke="${st}" stroke-width="${n(w)}"` : ''}/>`
  let s =
    `<g id="${id}">` +
    ring(r, '#101114') +
    ring(r * 0.89, 'none', '#2b2d32', r * 0.025) +
    ring(rim, '#0b0c0e') +
    ring(rim * 0.66, '#5c6169', '#3b3f45', r * 0.03) +
    ring(rim * 0.36, '#1d1f23')
  // Painted after the disc and before the spokes, so it shows through the gaps.
  s += `<path d="M${P(52, rim * 0.74)}A${pack([rim * 0.74, rim * 0.74])} 0 0 1 ${P(112, rim * 0.74)}L${P(108, rim * 0.5)}A${pack([rim * 0.5, rim * 0.5])} 0 0 0 ${P(56, rim * 0.5)}z" fill="${t.red ? '#a31d24' : '#6f757e'}"/>`
  s += `<path id="${id}s" d="${d}" fill="url(#${id}m)" stroke="#0b0c0e" stroke-width=".4"/>`
  // Starts at 1 because the path above is the first spoke; five spokes add turns of 72, 144, 216
  // and 288 degrees.
  for (let i = 1; i < count; i++)
    s += `<use href="#${id}s" transform="rotate(${n((360 / count) * i)})"/>`
  s +=
    ring(rim * 0.97, 'none', hi, r * 0.05) +
    ring(rim * 0.19, lo, hi, 0.5) +
    ring(rim * 0.1, '#1b1d21') +
    '</g>'
  return {
    defs: `<radialGradient id="${id}m" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="${n(rim)}">${stopList(
      [
        [0.1, lo],
        [0.75, hi],
        [1, lo],
      ],
    )}</radialGradient>`,
    body: s,
  }
}

/** A number plate around x,h. @param {string} text */
export function plateArt(text, x, h, w) {
  if (!text) return ''
  // Markup characters go before the cut, so the 12 counts only kept characters.
  const t = String(text)
    .replace(/[<>&"]/g, '')
    .slice(0, 12)
  const cjk = /[\u3400-\u9fff]/.test(t)
  // Separators are not counted: 京A·12345 has 7 and stays blue, 京AD12345 has 8 and turns green.
  const green = cjk && t.replace(/[^0-9A-Za-z\u3400-\u9fff]/g, '').length > 7
  const [bg, ink] = green
    ? ['#9fdcb4', '#14201a']
    : cjk
      ? ['#1d4fa8', '#ffffff']
      : ['#f2f3f0', '#17181b']
  const k = w * 0.3
  // Long text shrinks to fit: at w = 50, five Latin characters get size 12.3 and seven get 10.36.
  // CJK text counts one extra for its wider glyph.
  return (
    `<rect x="${n(x - w / 2)}" y="${n(-h - k / 2)}" width="${n(w)}" height="${n(k)}" rx="1.4" fill="${bg}" stroke="#0b0c0e" stroke-width=".4"/>` +
    `<text x="${n(x)}" y="${n(-h + k * 0.3)}" font-family="Arial,sans-serif" font-weight="700" font-size="${n(Math.min(k * 0.82, (w * 1.45) / (t.length + (cjk ? 1 : 0))))}" text-anchor="middle" fill="${ink}">${t}</text>`
  )
}
