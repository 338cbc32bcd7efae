/*
 * Builds the front and rear of a car as strings of SVG markup. Shapes are given as distance from
 * the centre line and height, scaled by q, low and edge, and the F passed in turns those points
 * into drawing coordinates. Small helpers mirror the shapes or carry them across the centre.
 * Markup is appended back to front, because later SVG elements paint over earlier ones.
 */
import { fill, line, n, pack, stroke } from './svg.js'

/** Mirror-image shapes on the face of a car; F places a point (across, height). */
export const pair = (F, pts, f, more) =>
  fill(
    [-1, 1]
      .map((m) =>
        line(
          pts.map(([y, z, k]) => [...F(y * m, z), k]),
          true,
        ),
      )
      .join(''),
    f,
    more,
  )
/**
 * Joins the points and their mirror images into one outline across the centre. The mirrored half
 * runs in reverse so the edge does not cross itself; two points give four corners. Reversing a
 * copy leaves the caller's array unchanged.
 */
export const span = (F, pts, f, more) =>
  fill(
    line(
      [
        ...pts.map(([y, z, k]) => [...F(y, z), k]),
        ...[...pts].reverse().map(([y, z, k]) => [...F(-y, z), k]),
      ],
      true,
    ),
    f,
    more,
  )
/**
 * Each curve runs from -y to y and passes through the true centre point. A quadratic curve gets
 * only halfway to its control point, so ends at height 50 and a middle at 54 need a control at 2 *
 * 54 - 50 = 58. Heights grow upward and SVG's y downward, hence the negations.
 */
export const bars = (F, rows, colour, w, o) =>
  `<path d="${rows
    .map(([y, z]) => {
      const a = F(-y, z),
        m = F(0, z),
        e = F(y, z)
      return (
        'M' +
        pack([a[0], -a[1]]) +
        'Q' +
        pack([2 * m[0] - (a[0] + e[0]) / 2, (a[1] + e[1]) / 2 - 2 * m[1], e[0], -e[1]])
      )
    })
    .join('')}" fill="none" stroke="${colour}" stroke-width="${w}" opacity="${o}"/>`

/** Lamps, grille and air intakes. */
export function mask(b, look, F, q, low, edge) {
  const t = edge - 4,
    v = look.face,
    m = t - low
  const lamp = [
    [
      [q * 0.5, t - 8, 1],
      [q * 0.74, t - 1],
      [q * 0.955, t + 3, 1],
      [q * 0.96, t - 6],
      [q * 0.8, t - 12, 1],
    ],
    [
      [q * 0.52, t - 2, 1],
      [q * 0.965, t + 2, 1],
      [q * 0.965, t - 8, 1],
      [q * 0.6, t - 12, 1],
    ],
    [
      [q * 0.48, t - 3, 1],
      [q * 0.955, t + 1, 1],
      [q * 0.96, t - 6, 1],
      [q * 0.52, t - 10, 1],
    ],
    [
      [q * 0.56, t - 1, 1],
      [q * 0.96, t + 2, 1],
      [q * 0.96, t - 9, 1],
      [q * 0.84, t - 13],
      [q * 0.58, t - 11, 1],
    ],
  ][v]
  const grille = [
    [
      [q * 0.4, t - 4, 1],
      [q * 0.47, t - m * 0.3, 1],
      [q * 0.34, low + m * 0.32, 1],
    ],
    [
      [q * 0.46, t - 3, 1],
      [q * 0.42, t - m * 0.32, 1],
    ],
    [
      [q * 0.36, t - 3, 1],
      [q * 0.43, t - m * 0.36, 1],
      [q * 0.4, low + m * 0.2, 1],
    ],
    [
      [q * 0.5, t - 2, 1],
      [q * 0.5, t - 6, 1],
    ],
  ][v]
  let o = span(F, grille, '#0b0c0e', 'stroke="#b9c0c9" stroke-opacity=".75" stroke-width="1.1"')
  const hi = grille[0][1] - 4,
    lo = grille[grille.length - 1][1] + 3
  // Bars fill the grille from just under its top to just above its bottom. With face 0 and m = 40
  // they sit at low + 32, 26.8, 21.6 and 16.4. Face 3 has hi below lo, so no rows result and the
  // guard avoids an empty path.
  const rows = []
  for (let z = hi; z > lo; z -= 5.2) rows.push([q * 0.36, z])
  if (rows.length) o += bars(F, rows, '#59606a', 1, 0.8)
  o += span(
    F,
    v === 3
      ? [
          [q * 0.58, low + m * 0.42, 1],
          [q * 0.7, low + 5, 1],
        ]
      : [
          [q * 0.64, low + 12, 1],
          [q * 0.55, low + 3, 1],
        ],
    '#0b0c0e',
  )
  o += pair(
    F,
    [
      [q * 0.74, low + 19, 1],
      [q * 0.9, low + 23, 1],
      [q * 0.88, low + 8, 1],
      [q * 0.76, low + 7, 1],
    ],
    '#0e1013',
  )
  o += pair(F, lamp, '#20262d', 'stroke="#07080a" stroke-width=".9"')
  for (const k of [-1, 1]) {
    // Follows the lamp's upper edge, 1.3 lower; that edge is the first three points for face 0 and
    // the first two otherwise.
    o += stroke(line(lamp.slice(0, v ? 2 : 3).map(([y, z]) => F(y * k, z - 1.3))), '#f7faff', 1.9)
    // When F.hidden is set, the negative side gets one lens instead of two.
    for (const y of k > 0 || !F.hidden ? [0.69, 0.81] : [0.62]) {
      const p = F(q * y * k, t - 5.6)
      o += `<circle cx="${n(p[0])}" cy="${n(-p[1])}" r="2.5" fill="#b4c0ce" stroke="#4d5661"/>`
    }
  }
  if (v === 3) o += bars(F, [[q * 0.54, t - 3.4]], '#f7faff', 1.2, 0.8)
  return o
}

/** Tail lamps, lid joints and bumper. */
export function tail(b, look, F, q, low, edge, up) {
  const v = look.tail,
    t = edge - 3,
    tall = b.slide || b.bed
  const lamp = tall
    ? [
        [q * 0.83, t + 2, 1],
        [q * 0.935, t + 2, 1],
        [q * 0.945, t - 34, 1],
        [q * 0.86, t - 34, 1],
      ]
    : [
        [
          [q * 0.5, t - 2, 1],
          [q * 0.96, t + 1, 1],
          [q * 0.965, t - 12, 1],
          [q * 0.62, t - 12, 1],
        ],
        [
          [q * 0.56, t - 1, 1],
          [q * 0.96, t, 1],
          [q * 0.965, t - 18, 1],
          [q * 0.82, t - 18],
          [q * 0.74, t - 9],
          [q * 0.56, t - 8, 1],
        ],
        [
          [q * 0.6, t - 2, 1],
          [q * 0.96, t, 1],
          [q * 0.965, t - 9, 1],
          [q * 0.6, t - 9, 1],
        ],
      ][v]
  let o =
    span(
      F,
      [
        [q * 0.9, low + 15, 1],
        [q * 0.84, low, 1],
      ],
      '#111316',
    ) +
    pair(
      F,
      [
        [q * 0.66, low + 19, 1],
        [q * 0.86, low + 20, 1],
        [q * 0.86, low + 17.5, 1],
        [q * 0.66, low + 16.5, 1],
      ],
      '#a3161c',
    )
  o += stroke(
    line(
      [
        [-0.74, t - 12],
        [-0.7, low + 30],
        [-0.62, low + 25],
        [0, low + 24],
        [0.62, low + 25],
        [0.7, low + 30],
        [0.74, t - 12],
      ].map(([y, z]) => F(y * q, z)),
    ),
    '#000',
    0.9,
    0.55,
  )
  // This dark strip starts at 0.62 q while the lamps start at 0.6 q, so the lamps drawn next cover
  // its ends.
  if (!tall && v === 2)
    o += span(
      F,
      [
        [q * 0.62, t - 3, 1],
        [q * 0.62, t - 8, 1],
      ],
      '#4d0a10',
    )
  o += pair(F, lamp, '#a30f19', 'stroke="#2a0508" stroke-width=".9"')
  if (!tall && v === 2) o += bars(F, [[q * 0.94, t - 5]], '#ff5f55', 1.6, 0.95)
  else
    for (const k of [-1, 1])
      o += stroke(
        line(
          (tall
            ? [
                [q * 0.89, t - 2],
                [q * 0.905, t - 30],
              ]
            : lamp.slice(0, 2).map(([y, z]) => [y, z - 3])
          ).map(([y, z]) => F(y * k, z)),
        ),
        '#ff7468',
        2,
      )
  if (look.pipes && !tall)
    o += pair(
      F,
      [
        [q * 0.56, low + 7, 1],
        [q * 0.74, low + 7, 1],
        [q * 0.72, low + 2, 1],
        [q * 0.58, low + 2, 1],
      ],
      '#23262b',
      'stroke="#aab1ba" stroke-width="1"',
    )
  // Panel bodies get a centre joint and two panes at fixed heights, which do not follow edge, and
  // return before the crease below is added.
  if (b.panel) {
    o += stroke(line([F(0, low + 24), F(0, 150), F(0, 198)]), '#000', 1, 0.5)
    return (
      o +
      pair(
        F,
        [
          [q * 0.1, 132, 1],
          [q * 0.1, 176, 1],
          [q * 0.62, 174, 1],
          [q * 0.66, 132, 1],
        ],
        '#1a1f25',
        'stroke="#08090b" stroke-width="1.6" stroke-linejoin="round"',
      )
    )
  }
  return o + bars(F, [[q * 0.3, low + (edge - low) * 0.66]], up(0.7), 1.2, 0.5)
}
