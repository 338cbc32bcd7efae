// Tools for pictures that are written as SVG text: no filters, masks, scripts, fonts or styles, so that every common
// renderer copes. Points are [x, height, 1 where the line has a corner].

/** @param {number} v */
export const n = (v) => String(Math.round(v * 10) / 10)

/** @param {string} text */
export function hash(text) {
  let h = 2166136261
  for (let i = 0; i < text.length; i++) h = Math.imul(h ^ text.charCodeAt(i), 16777619)
  return h >>> 0
}

/** A short prefix, so that several pictures can share one page. @param {any[]} parts */
export const prefix = (parts) => 'v' + (hash(parts.join('|')) % 1679616).toString(36)

/** @param {string|number} seed */
export function random(seed) {
  let a = hash(String(seed)) || 1
  return () => {
    a = (a + 0x6d2b79f5) | 0
    let t = Math.imul(a ^ (a >>> 15), 1 | a)
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296
  }
}

/** @param {string} hex @returns {number[]} */
export function rgb(hex) {
  let h = String(hex || '').replace('#', '')
  if (h.length === 3) h = h.replace(/./g, '$&$&')
  const v = parseInt(h, 16)
  return /^[0-9a-f]{6}$/i.test(h) ? [v >> 16, (v >> 8) & 255, v & 255] : [138, 144, 152]
}

/** @param {string} a @param {string} b @param {number} t */
export function mix(a, b, t) {
  const p = rgb(a),
    q = rgb(b)
  return (
    '#' +
    p
      .map((v, i) =>
        Math.round(v + (q[i] - v) * t)
          .toString(16)
          .padStart(2, '0'),
      )
      .join('')
  )
}

/** @param {string} hex */
export const light = (hex) => {
  const [r, g, b] = rgb(hex)
  return (r * 0.3 + g * 0.59 + b * 0.11) / 255
}

/**
 * Bezier pieces of a smooth line through points.
 * @param {Pt[]} pts @param {boolean} [closed] @returns {number[][]} start, two handles and end, as x,h pairs
 */
export function pieces(pts, closed) {
  const m = pts.length
  const at = (i) => (closed ? pts[(i + m) % m] : pts[i])
  const tangent = (i, side) => {
    const p = at(i),
      a = at(i - 1),
      b = at(i + 1)
    if (!a || !b || p[2]) {
      const q = side > 0 ? b : a
      return [(q[0] - p[0]) * side, (q[1] - p[1]) * side]
    }
    const d0 = Math.sqrt(Math.hypot(p[0] - a[0], p[1] - a[1])) || 1
    const d1 = Math.sqrt(Math.hypot(b[0] - p[0], b[1] - p[1])) || 1
    return [0, 1].map(
      (k) =>
        ((p[k] - a[k]) / d0 - (b[k] - a[k]) / (d0 + d1) + (b[k] - p[k]) / d1) *
        (side > 0 ? d1 : d0),
    )
  }
  const out = []
  for (let i = 0; i < (closed ? m : m - 1); i++) {
    const p = at(i),
      q = at(i + 1),
      t = tangent(i, 1),
      u = tangent(i + 1, -1)
    out.push([
      p[0],
      p[1],
      p[0] + t[0] / 3,
      p[1] + t[1] / 3,
      q[0] - u[0] / 3,
      q[1] - u[1] / 3,
      q[0],
      q[1],
    ])
  }
  return out
}

/** Numbers in the shortest form path data allows. @param {number[]} v */
export const pack = (v) =>
  v
    .map((x) => n(x).replace(/^(-?)0\./, '$1.'))
    .join(' ')
    .replace(/ -/g, '-')

/** A smooth line as SVG path data (heights become negative y). @param {Pt[]} pts @param {boolean} [closed] */
export function line(pts, closed) {
  const r = (v) => Math.round(v * 10) / 10
  let x = r(pts[0][0]),
    y = r(-pts[0][1]),
    d = 'M' + pack([x, y])
  for (const c of pieces(pts, closed)) {
    const ex = r(c[6]),
      ey = r(-c[7])
    const v = [c[2] - x, -c[3] - y, c[4] - x, -c[5] - y, ex - x, ey - y]
    const flat =
      Math.abs(v[0] * v[5] - v[1] * v[4]) + Math.abs(v[2] * v[5] - v[3] * v[4]) <
      0.25 * Math.hypot(v[4], v[5])
    d += flat ? 'l' + pack(v.slice(4)) : 'c' + pack(v)
    x = ex
    y = ey
  }
  return d + (closed ? 'z' : '')
}

/** Points along a smooth line. @param {Pt[]} pts @param {number} [steps] @param {boolean} [closed] @returns {number[][]} */
export function along(pts, steps = 6, closed = false) {
  const out = [[pts[0][0], pts[0][1]]]
  for (const c of pieces(pts, closed))
    for (let i = 1; i <= steps; i++) {
      const t = i / steps,
        r = 1 - t,
        w = [r * r * r, 3 * r * r * t, 3 * r * t * t, t * t * t]
      out.push([0, 1].map((k) => w[0] * c[k] + w[1] * c[2 + k] + w[2] * c[4 + k] + w[3] * c[6 + k]))
    }
  return out
}

/** Drops needless zeros from numbers in attributes. @param {string} svg */
export const tidy = (svg) => svg.replace(/([\s("-])0\.(?=\d)/g, '$1.')

/** @param {string} d @param {string} fill @param {string} [more] */
export const fill = (d, f, more = '') => `<path d="${d}" fill="${f}"${more && ' ' + more}/>`
/** @param {string} d @param {string} colour @param {number} w @param {number} [o] */
export const stroke = (d, colour, w, o = 1) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${w}"${o < 1 ? ` opacity="${o}"` : ''}/>`

/**
 * @param {string} id @param {number[]} box x1 y1 x2 y2 @param {(string|number)[][]} stops offset, colour, opacity
 */
export const linear = (id, [x1, y1, x2, y2], stops) =>
  `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="${n(x1)}" y1="${n(y1)}" x2="${n(x2)}" y2="${n(y2)}">${stopList(stops)}</linearGradient>`
export const radial = (id, stops) =>
  `<radialGradient id="${id}">${stopList(stops)}</radialGradient>`
export const stopList = (stops) =>
  stops
    .map(
      ([o, c, a]) =>
        `<stop offset="${o}" stop-color="${c}"${a === undefined ? '' : ` stop-opacity="${a}"`}/>`,
    )
    .join('')

/** The tones of one paint. @param {string} hex */
export function paint(hex) {
  const l = light(hex)
  const c =
    l < 0.12 ? mix(hex, '#8b95a3', 0.14) : l > 0.9 ? mix(hex, '#dfe3e8', 0.35) : mix(hex, hex, 0)
  const up = (t) => mix(c, '#ffffff', t * (l < 0.12 ? 0.75 : 1))
  const down = (t) => mix(c, l > 0.6 ? '#2b323c' : '#07080b', t * (l > 0.6 ? 0.8 : 1))
  return { c, up, down }
}
