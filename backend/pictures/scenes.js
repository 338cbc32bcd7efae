/*
 * Builds the backdrop that a car is laid over and returns its gradients and shapes separately, for
 * the caller to put together. A horizon is derived from the ground line, and everything is painted
 * from far to near around it. Port and street scatter their details with rnd; any other kind gives
 * a studio, which draws nothing from rnd and so looks the same for every seed.
 */
import { fill, linear, n, radial } from './svg.js'

/**
 * A quiet background. ground: where the wheels stand; k: picture units per centimetre there.
 * @param {string} kind
 */
export function scene(kind, w, h, ground, k, id, rnd) {
  // The horizon lies 62 centimetres' worth of units above the ground line, but never in the top
  // fifth of the picture.
  const back = Math.max(h * 0.2, ground - 62 * k),
    r = (a, b) => a + rnd() * (b - a)
  // Unlike fill(), this adds no space before the extra attributes, so they must bring their own.
  const rect = (x, y, a, b, f, more = '') =>
    `<path d="M${n(x)} ${n(y)}h${n(a)}v${n(b)}h${n(-a)}z" fill="${f}"${more}/>`
  const glow = (a) =>
    radial(id + 'l', [
      [0, '#fff', a],
      [1, '#fff', 0],
    ])
  if (kind === 'port' || kind === 'street') {
    const port = kind === 'port'
    const defs =
      linear(
        id + 'k',
        [0, 0, 0, back],
        port
          ? [
              [0, '#1b2430'],
              [0.6, '#465160'],
              [1, '#8b7767'],
            ]
          : [
              [0, '#161a24'],
              [0.6, '#343848'],
              [1, '#6a5a5c'],
            ],
      ) +
      linear(
        id + 'f',
        [0, back, 0, h],
        [
          [0, port ? '#3a3d42' : '#33343a'],
          [0.3, '#25272b'],
          [1, '#121316'],
        ],
      ) +
      glow(0.1)
    // The sky reaches one unit below the horizon, under the floor painted later, so no gap shows
    // between them.
    let o = rect(0, 0, w, back + 1, `url(#${id}k)`)
    if (port) {
      const u = h * 0.1
      for (const x of [r(0.1, 0.16), r(0.8, 0.9)]) {
        const X = x * w,
          top = back - u * 4.1
        o += `<path d="M${n(X)} ${n(back)}V${n(top - u * 0.9)}L${n(X - u * 2.6)} ${n(top)}M${n(X + u)} ${n(back)}V${n(top)}L${n(X)} ${n(top - u * 0.9)}L${n(X + u * 2)} ${n(top)}M${n(X - u * 3)} ${n(top)}H${n(X + u * 2.2)}M${n(X)} ${n(back - u * 2.4)}h${n(u)}M${n(X - u * 1.5)} ${n(top)}v${n(u * 0.8)}h${n(-u * 0.5)}h${n(u)}" stroke="#2c3541" stroke-width="${n(u * 0.13)}" fill="none"/>`
      }
      const tones = ['#58383a', '#2f4a5c', '#43503f', '#5c5039', '#3b424e'],
        stacks = ['', '', '', '', ''],
        ch = u * 0.8,
        cw = Math.max(u * 2.2, w * 0.11)
      // Starting up to one container left of the edge varies the columns without leaving a gap.
      // The loop condition draws a new number at each check, but only the one at i = 2 matters: it
      // adds a third box in about 30% of columns.
      for (let x = -r(0, cw); x < w; x += cw)
        for (let i = 0; i < 2 + (rnd() < 0.3 ? 1 : 0); i++)
          stacks[Math.floor(rnd() * 5)] +=
            `M${n(x)} ${n(back - ch * (i + 1))}h${n(cw - 2)}v${n(ch - 1.5)}h${n(2 - cw)}z`
      o += stacks.map((d, i) => (d ? fill(d, tones[i]) : '')).join('')
      // One wide dashed line makes the ribs of the two lower rows. Butt ends are essential: round
      // ones, which the car picture sets for its whole SVG, would lengthen each dash by half the
      // line's width and fill the gaps.
      o += `<path d="M0 ${n(back - ch)}H${w}" stroke="#0d1116" stroke-opacity=".2" stroke-width="${n(ch * 2)}" stroke-dasharray="${n(u * 0.05)} ${n(u * 0.11)}" stroke-linecap="butt"/>`
    } else {
      for (const [f, lo, hi] of [
        ['#2b2f3c', 0.3, 0.6],
        ['#20232c', 0.14, 0.36],
      ]) {
        let d = `M0 ${n(back)}`
        for (let x = 0; x < w; x += w * 0.11) d += `V${n(back - h * r(lo, hi))}h${n(w * 0.11)}`
        o += `<path d="${d}V${n(back)}z" fill="${f}"/>`
      }
      // The highest row of windows sits at 4 * 0.035 = 0.14 of h, the least height of the nearer
      // houses.
      for (let i = 1; i < 5; i++)
        o += `<path d="M${n(r(0, 30))} ${n(back - h * 0.035 * i)}H${w}" stroke="#f3cf9a" stroke-opacity=".22" stroke-width="${n(h * 0.012)}" stroke-linecap="butt" stroke-dasharray="${[5, 9, 5, 31, 8, 17, 5, 52].map((v) => n((v * w) / 960)).join(' ')}"/>`
      for (let i = 0; i < 4; i++)
        o += `<circle cx="${n(r(0, w))}" cy="${n(back - h * r(0.02, 0.2))}" r="${n(h * r(0.012, 0.03))}" fill="${i % 3 ? '#f6c98a' : '#d9624f'}" fill-opacity=".16"/>`
    }
    // Painted after the buildings, so the floor covers whatever reaches below the horizon.
    o +=
      rect(0, back, w, h - back, `url(#${id}f)`) +
      rect(0, back, w, h * 0.008, '#000', ' fill-opacity=".3"')
    o += `<ellipse cx="${n(w / 2)}" cy="${n(ground)}" rx="${n(w * 0.55)}" ry="${n(h * 0.2)}" fill="url(#${id}l)"/>`
    return { defs, body: o }
  }
  const day = kind === 'studio-light',
    e = back / h
  const tones = day
    ? ['#dfe3e8', '#f4f6f8', '#eceff2', '#cfd4da']
    : ['#2a2c31', '#24262b', '#2b2d33', '#111215']
  // The stops follow the horizon: with e 0.55 they fall at 0.41 and 0.61, so wall and floor blend
  // without a hard line.
  const defs =
    linear(
      id + 'k',
      [0, 0, 0, h],
      [
        [0, tones[0]],
        [+(e * 0.75).toFixed(2), tones[1]],
        [+(e + 0.06).toFixed(2), tones[2]],
        [1, tones[3]],
      ],
    ) + glow(day ? 0.8 : 0.15)
  return {
    defs,
    body:
      rect(0, 0, w, h, `url(#${id}k)`) +
      `<ellipse cx="${n(w / 2)}" cy="${n(back)}" rx="${n(w * 0.56)}" ry="${n(h * 0.42)}" fill="url(#${id}l)"/>`,
  }
}
