/*
 * Turns the flat side profile of a car into a perspective view in SVG. around projects points of
 * the body with see, through helpers that each describe one surface: flank, face, bonnet or cabin.
 * Clouds of such points become outlines through hull, and the parts are painted from back to
 * front, so the order of the drawing steps decides what covers what. Gradients collect in defs and
 * shapes in the body, which the caller puts into its own svg. For a view from behind, the caller
 * passes the body through reversed first and sets rear.
 */
import { mask, tail } from './car-ends.js'
import { plateArt, wheel } from './car-parts.js'
import { along, fill, line, linear, n, pack, paint, stroke } from './svg.js'

/** The same body, rear end first. */
export function reversed(b) {
  // Reversing the list as well keeps x in the order it had: points at 0 and 100 of a car 460 long
  // become 360 and 460.
  const flip = (pts) => pts.map(([x, h, c]) => [b.L - x, h, c]).reverse()
  // Front and rear parts change places, and whatever starts at x and has a length starts at its
  // other end: a pillar 8 wide at 200 moves to 252 when L is 460, and its lean changes sign. The
  // given body stays unchanged.
  return {
    ...b,
    fw: b.L - b.rw,
    rw: b.L - b.fw,
    top: flip(b.top),
    glass: flip(b.glass),
    belt: flip(b.belt),
    low: flip(b.low),
    doors: b.doors.map(flip),
    pillars: b.pillars.map(([x, w, l]) => [b.L - x - w, w, -l]),
    handles: b.handles.map(([x, h]) => [b.L - x - 19, h]),
    screen: [b.L - b.back[0], b.back[1], b.L - b.back[2], b.back[3]],
    back: [b.L - b.screen[0], b.screen[1], b.L - b.screen[2], b.screen[3]],
    lampF: flip(b.lampR),
    lampR: flip(b.lampF),
    mirror: [b.L - b.mirror[0] - 16, b.mirror[1]],
  }
}

/** Convex outline of points, thinned out. @param {number[][]} pts @returns {Pt[]} */
export function hull(pts, gap = 9, turn = 0.16) {
  // The monotone chain method: points sorted by x, then y, give the lower half of the outline, and
  // the same list backwards the upper half. Sorting a copy leaves the caller's list alone. At
  // least two points are needed.
  const p = [...pts].sort((a, b) => a[0] - b[0] || a[1] - b[1])
  const half = (list) => {
    const h = []
    for (const q of list) {
      // Drops the last point while it makes no left turn, which also removes duplicates and points
      // on a straight line.
      while (
        h.length > 1 &&
        (h[h.length - 1][0] - h[h.length - 2][0]) * (q[1] - h[h.length - 2][1]) -
          (h[h.length - 1][1] - h[h.length - 2][1]) * (q[0] - h[h.length - 2][0]) <=
          0
      )
        h.pop()
      h.push(q)
    }
    // The last point of one half is the first of the other, so it is left out here.
    return h.slice(0, -1)
  }
  // half(p) has to come first, because p.reverse() turns the list itself round.
  const all = [...half(p), ...half(p.reverse())],
    out = [all[0]],
    dir = (a, b) => Math.atan2(b[1] - a[1], b[0] - a[0])
  let last = dir(all[0], all[1])
  for (let i = 1; i < all.length; i++) {
    const q = all[i],
      far = Math.hypot(q[0] - out[out.length - 1][0], q[1] - out[out.length - 1][1]),
      d = dir(q, all[(i + 1) % all.length])
    // Sine and cosine bring the difference back into half a turn either way: from 170 to -170
    // degrees is 20, not 340.
    const bend = Math.abs(Math.atan2(Math.sin(d - last), Math.cos(d - last)))
    // With the defaults a point stays when it is over 9 from the last one kept and the outline has
    // turned by more than 0.16 radians, about 9 degrees, or when it is over 63 away. Curves thus
    // keep their points and straight runs lose them.
    if (far > gap && (bend > turn || far > gap * 7)) {
      out.push(q)
      last = d
    }
  }
  return out
}

/**
 * The car seen from `turn` degrees beside straight ahead.
 * @param {any} b @param {string} colour @param {ReturnType<typeof traits>} look @param {string} id @param {number} turn @param {string} plate @param {boolean} rear
 */
export function around(b, colour, look, id, turn, plate, rear) {
  const { c, up, down } = paint(colour)
  const T = (turn * Math.PI) / 180,
    D = 1150,
    eye = 150,
    aim = b.H * 0.42
  // The eye looks down by this angle at a point above the middle of the car, about which the car
  // also turns.
  const tilt = Math.atan2(eye - aim, D),
    cx = b.L / 2
  const [ct, st, cp, sp] = [Math.cos(T), Math.sin(T), Math.cos(tilt), Math.sin(tilt)]
  /** @returns {number[]} x, height on the picture */
  const see = (x, y, z) => {
    // The scale k is 1 at the point aimed at and larger for nearer points. At 0 degrees the
    // picture's x follows y, across the car; at 90 it follows x, along it. With a turn between
    // them the flank at positive y is the near one. Heights grow upwards, hence the minus signs
    // wherever they go straight into SVG.
    const [px, py, pz] = [x - cx, y, z - aim]
    const depth = D / cp + px * ct * cp - py * st * cp - pz * sp
    const k = D / cp / depth
    return [(px * st + py * ct) * k, (px * ct * sp - py * st * sp + pz * cp) * k]
  }
  const half = b.W / 2,
    bow = 60,
    s = b.sill
  const prof = along(b.top, 8),
    belt = along(b.belt, 4)
  // Finds where a line of points passes the value v in coordinate k and returns the other
  // coordinate there; pick chooses among several crossings, and null means none. From [0, 40] to
  // [10, 60], v = 5 with k = 0 gives 50.
  const cross = (list, v, k, pick) => {
    let r = null
    for (let i = 1; i < list.length; i++) {
      const [p, q] = [list[i - 1], list[i]]
      // Segments without extent in k are skipped, as they would divide by zero.
      if ((p[k] - v) * (q[k] - v) <= 0 && p[k] !== q[k]) {
        const w = p[1 - k] + ((q[1 - k] - p[1 - k]) * (v - p[k])) / (q[k] - p[k])
        r = r === null ? w : pick(r, w)
      }
    }
    return r
  }
  const zTop = (x) => cross(prof, x, 0, Math.max) ?? b.H * 0.5
  // x is kept within the belt line's ends, so places beyond them take the height of the nearest
  // end.
  const zBelt = (x) =>
    cross(belt, Math.max(belt[0][0], Math.min(belt[belt.length - 1][0], x)), 0, Math.max) ??
    belt[0][1]
  // The foremost point of the profile at that height; xTail finds the rearmost.
  const xNose = (z) => cross(prof, z, 1, Math.min) ?? 10
  const xTail = (z) => cross(prof, z, 1, Math.max) ?? b.L - 10
  // The body is widest at height 62 and narrows by the square of the distance: at 112 by 4 on each
  // side.
  const wide = (z) => half - 0.0016 * (z - 62) ** 2
  const zFront = zBelt(24) - 1,
    zBack = zBelt(b.L - 24) - 1
  /** half width at x and height z, with rounded corners in plan */
  const hw = (x, z) => {
    // f runs from 0 at the nose to 1 a bow's length behind it, r likewise over 42 at the tail. The
    // width is 0 at the very nose, about 93% after 30 and full after 60. Heights are held within
    // the lower body, so that the search for nose and tail stays on it.
    const f = Math.max(
        0,
        Math.min(1, (x - xNose(Math.max(b.top[0][1] + 2, Math.min(z, zFront)))) / bow),
      ),
      r = Math.max(
        0,
        Math.min(1, (xTail(Math.max(b.top[b.top.length - 1][1] + 2, Math.min(z, zBack))) - x) / 42),
      )
    return wide(z) * (1 - (1 - f) ** 2) ** 0.25 * (1 - (1 - r) ** 2) ** 0.25
  }
  const S = (x, z, m = 1) => see(x, hw(x, z) * m, z)
  // The face is nearly flat in the middle and curves back at the sides: halfway out by about 2, at
  // the edge by the full 60. Limiting u to 1 keeps the root real.
  const F = (y, z) => {
    const u = Math.min(1, Math.abs(y) / wide(z))
    return see(xNose(z) + bow * (1 - Math.sqrt(1 - u ** 4)), y, z)
  }
  // Across the car the height falls from the profile in the middle to the belt line at the edges,
  // slowly at first. Where the belt lies higher, nothing is taken off.
  const hood = (x, u) => {
    const a = zTop(x),
      z = zBelt(x)
    return see(x, u * hw(x, z), a - Math.max(0, a - z) * Math.abs(u) ** 3.5)
  }
  /** half width of the cabin, leaning inwards */
  const gy = (x, z, full) => {
    // The cabin starts 4 inside the belt line and leans in more the higher it gets. With full it
    // ignores the rounded corners at the car's ends.
    const zb = zBelt(x),
      up = Math.max(0, z - zb)
    return (full ? wide(zb) : hw(x, zb)) - 4 - b.lean * (up + 0.0027 * up * up)
  }
  const G = (x, z, m = 1) => see(x, gy(x, z) * m, z)
  const map = (pts, f) => pts.map(([x, z, k]) => [...f(x, z), k])
  const range = (a, z, m) => Array.from({ length: m + 1 }, (_, i) => a + ((z - a) * i) / m)
  // Up to 12 degrees the car counts as seen straight on: flank, side windows and rear wheels are
  // left out.
  const sideOn = turn > 12

  const low = b.top[0][1]
  const edge = rear ? zBelt(24) + 1 : Math.min(zBelt(30) + 2, b.lampF[1][1] + 3)
  const [x0, , x1, z1] = b.screen
  const us = range(-1, 1, 10)
  // lower body
  const tub = []
  // Only the hull of these points is used, so hidden ones and those of the far side do no harm.
  for (const z of range(low, edge, 7)) for (const u of us) tub.push(F(u * wide(z), z))
  for (const x of range(20, b.L - 2, 24))
    for (const m of [-1, 1])
      for (const z of [s, 34, 62, zBelt(x)]) if (hw(x, z) > 9) tub.push(S(x, z, m))
  // Four columns close to the tail, where the corner rounds most sharply.
  for (const z of range(b.top[b.top.length - 1][1] + 2, zBack, 7))
    for (const e of [1, 4, 10, 20]) for (const m of [-1, 1]) tub.push(S(xTail(z) - e, z, m))
  for (const x of [...range(24, x0, 6), ...range(b.back[0], b.L - 12, 3)])
    for (const u of us) tub.push(hood(x, u))
  // cabin
  const cab = []
  // Bows one end of the cabin by up to 42 at its sides and not at all in the middle: the rear end,
  // forwards, in a view from the front, and the near end, inwards, in a view from behind.
  const bend = (x, u) =>
    (rear ? x < b.L / 2 : x > b.L / 2) ? (rear ? 42 : -42) * (1 - Math.sqrt(1 - u ** 4)) : 0
  const shell = (x, z, u) => see(x + bend(x, u), u * gy(x, z, true), z)
  for (const [x, z] of prof)
    if (x > x0 + (rear ? 0 : 12) && x < b.back[0] && z > zBelt(x) + 4)
      for (const u of range(-1, 1, 10)) cab.push(shell(x, z - 6 * Math.abs(u) ** 3, u))
  for (const [x, z] of b.glass) for (const m of [-1, 1]) cab.push(G(x, z - 2, m))
  if (!b.bed)
    for (const u of range(-1, 1, 10)) {
      const x = rear ? x0 : b.back[0]
      cab.push(shell(x, zBelt(x) - 2, u))
    }
  // windscreen, or rear window
  const g = along(b.glass, 6, true),
    corner = b.glass.reduce((p, q) => (q[0] < p[0] ? q : p))
  const gTop = cross(g, x1 + 14, 0, Math.max) ?? z1 - 4
  // A point of the screen, with u across it and t from its foot at 0 to its top at 1. The middle
  // follows the profile, and the power of u draws the sides towards the edge of the side windows.
  const pane = (u, t) => {
    const X = x0 + (x1 - x0) * t,
      Z = zTop(X),
      k = Math.abs(u) ** 2.2
    const ex = rear ? X + 13 : corner[0] - 9 + (x1 + 13 - corner[0]) * t,
      ez = rear ? Z - 2 : corner[1] + 1 + (gTop - corner[1]) * t
    return see(
      X + (ex - X) * k,
      u * (gy(ex, ez) - (rear ? 19 - 10 * t : 0)),
      Z + (ez - Z) * k - (t > 0.9 ? 2 : 0),
    )
  }
  // Runs along t0 and back along t1 to close the shape; the third value is 1 only at its four
  // corners.
  const strip = (u0, u1, t0, t1, m) => [
    ...range(u0, u1, m).map((u, i) => [...pane(u, t0), i % m ? 0 : 1]),
    ...range(u1, u0, m).map((u, i) => [...pane(u, t1), i % m ? 0 : 1]),
  ]

  // shadow, underside and tyres
  const o0 = see(cx, 0, 0),
    ox = see(cx + 10, 0, 0),
    oy = see(cx, 10, 0)
  // Steps of 10 along and across the ground, divided by 10, give the matrix that lays the ellipse
  // flat. Its gradient, id plus s, has to be defined by the caller.
  let o = `<ellipse rx="${n(b.L * 0.6)}" ry="${n(half * 1.5)}" fill="url(#${id}s)" transform="matrix(${[ox[0] - o0[0], o0[1] - ox[1], oy[0] - o0[0], o0[1] - oy[1]].map((v) => (v / 10).toFixed(3)).join(' ')} ${n(o0[0])} ${n(-o0[1])})"/>`
  const under = range(24, b.L - 30, 8).flatMap((x) =>
    [-1, 1].flatMap((m) => [
      see(x, m * hw(x, s) * 0.93, s + 10),
      see(x, m * hw(x, s) * 0.86, s - 6),
    ]),
  )
  o += fill(line(hull(under, 34, 0.3), true), '#050607')
  // A matrix that places a flat drawing upright along the car, with its origin at the hub.
  // Perspective is only approximated, from points 10 away, which lets a wheel stay a plain circle
  // in its own coordinates.
  const flat = (x, y) => {
    const p = see(x, y, b.R),
      e = see(x + 10, y, b.R),
      v = see(x, y, b.R + 10)
    return [e[0] - p[0], p[1] - e[1], p[0] - v[0], v[1] - p[1]]
      .map((q) => q / 10)
      .concat(p[0], -p[1])
  }
  const matrix = (m) =>
    `transform="matrix(${m.map((v, i) => (i < 4 ? v.toFixed(3) : n(v))).join(' ')})"`
  const tyre = (x, m) => {
    if (!sideOn)
      return fill(
        line(
          [
            [12, 1.5, 1],
            [12, 40, 1],
            [-9, 40, 1],
            [-9, 1.5, 1],
          ].map(([y, z, k]) => [...see(x - 10, m * (half - 15 + y), z), k]),
          true,
        ),
        '#101114',
        'stroke="#101114" stroke-width="3" stroke-linejoin="round"',
      )
    // The hub's inner end is carried back into the wheel's own coordinates by the inverse matrix.
    // A line from the origin to it, as thick as the wheel is high, gives the tyre its depth,
    // provided that the svg sets round caps.
    const q = flat(x, m * (half - 3)),
      p = see(x, m * (half - 25), b.R),
      [dx, dy] = [p[0] - q[4], -p[1] - q[5]],
      det = q[0] * q[3] - q[1] * q[2]
    return `<path d="M0 0L${pack([(dx * q[3] - dy * q[2]) / det, (dy * q[0] - dx * q[1]) / det])}" stroke="#0e0f11" stroke-width="${2 * b.R}" ${matrix(q)}/>`
  }
  if (!sideOn)
    o += fill(
      line(
        [
          [-half + 20, 12, 1],
          [half - 20, 12, 1],
          [half - 20, 50, 1],
          [-half + 20, 50, 1],
        ].map(([y, z, k]) => [...see(b.fw, y, z), k]),
        true,
      ),
      '#08090b',
    )
  // Far wheel first, then the near ones; from the side, the far rear wheel is left out.
  o += tyre(b.fw, -1) + tyre(b.fw, 1) + (sideOn ? tyre(b.rw, 1) : '')
  // mirrors
  const [mx, mz] = b.mirror
  const mirrors = [-1, 1].map((m) => {
    // Nine directions at two depths make the housing, and the power of 0.6 squares the circle into
    // a rounded box.
    const blob = range(0, 320, 8).flatMap((a) => {
      const A = (a * Math.PI) / 180,
        r = (v) => Math.sign(v) * Math.abs(v) ** 0.6
      return [
        [2, 0.72],
        [13, 1],
      ].map(([x, q]) =>
        see(mx + x, m * (half + 3 + r(Math.cos(A)) * 11 * q), mz + 8 + r(Math.sin(A)) * 6.5 * q),
      )
    })
    return fill(
      line(hull(blob, 3, 0.3), true),
      m > 0 ? up(0.16) : down(0.1),
      'stroke="#08090b" stroke-width=".7"',
    )
  })
  // Seen from behind, mirrors lie beyond the cabin and have to be painted before it. The near one
  // waits until the end when the flank shows.
  if (rear) o += mirrors[0] + (sideOn ? '' : mirrors[1])
  const cabLine = line(hull(cab, 14), true)
  const rimLine = look.edge ? 'stroke="#4a525c" stroke-opacity=".55" stroke-width="1.2"' : ''
  if (rimLine) o += fill(cabLine, 'none', rimLine)
  o += fill(line(hull(tub, 16), true), `url(#${id}p)`, rimLine)
  const nose = S(74, 60),
    far = F(-half * 0.9, 60)
  // The slope of the belt line on the picture tilts the paint's gradient at right angles to it, so
  // that light and dark bands run along the flank.
  const bA = S(120, zBelt(120)),
    bB = S(b.rw, zBelt(b.rw)),
    sA = S(120, s),
    slope = sideOn ? (bB[1] - bA[1]) / (bB[0] - bA[0]) : 0,
    H = bA[1] - sA[1]
  let defs = linear(
    id + 'p',
    [bA[0], -bA[1] - 8, bA[0] + slope * H, -bA[1] + H],
    [
      [0, up(0.34)],
      [0.1, up(0.08)],
      [0.3, c],
      [0.56, down(0.24)],
      [0.6, down(0.34)],
      [0.8, down(0.2)],
      [1, down(0.62)],
    ],
  )
  // front face
  const face = hull(
    range(low, edge, 6).flatMap((z) => us.map((u) => F(u * wide(z) * 0.998, z))),
    16,
  )
  // From the side the shading fades out towards the near corner, so the face passes into the flank
  // without an edge. Straight on, both sides darken alike.
  if (sideOn)
    defs += linear(
      id + 'n',
      [far[0], 0, nose[0], 0],
      [
        [0, down(0.55)],
        [0.4, down(0.25)],
        [0.75, down(0.1), 0.8],
        [1, down(0.1), 0],
      ],
    )
  else
    defs += linear(
      id + 'n',
      [far[0], 0, -far[0], 0],
      [
        [0, down(0.5), 0.9],
        [0.2, c, 0.2],
        [0.5, up(0.12), 0.3],
        [0.8, c, 0.2],
        [1, down(0.5), 0.9],
      ],
    )
  o += fill(line(face, true), `url(#${id}n)`)
  // bonnet, or boot lid
  const hA = hood(30, 0),
    hB = hood(x0, 0),
    deep = x0 - 26 > 12
  // Without at least this much length before the screen there is no lid to draw.
  if (deep) {
    const e0 = rear ? 12 : 26,
      e1 = rear ? 14 : bow
    // The front edge bows like the face, the back edge bends towards the screen, and 0.86 keeps
    // the lid off the wings.
    const lid = [
      ...range(-0.86, 0.86, 6).map((u, i) => [
        ...hood(e0 + e1 * (1 - Math.sqrt(1 - Math.abs(u) ** 4)), u),
        i % 6 ? 0 : 1,
      ]),
      ...range(0.86, -0.86, 4).map((u, i) => [...hood(x0 + 10 * u * u, u), i % 4 ? 0 : 1]),
    ]
    defs += linear(
      id + 'h',
      [hA[0], -hA[1], hB[0], -hB[1]],
      [
        [0, up(0.1)],
        [0.5, up(0.26)],
        [1, up(0.5)],
      ],
    )
    o += fill(
      line(lid, true),
      `url(#${id}h)`,
      'stroke="#000" stroke-opacity=".4" stroke-width=".7"',
    )
    if (!rear)
      for (const m of [-1, 1])
        o += stroke(
          line(range(36, x0 - 4, 2).map((x) => hood(x + 4, m * (0.48 + x / 900)))),
          up(0.8),
          1,
          0.55,
        )
  }
  // cabin
  const cTop = Math.max(...cab.map((p) => p[1]))
  defs += linear(
    id + 'r',
    [0, -cTop, 0, -bA[1]],
    look.black
      ? [
          [0, '#4d525a'],
          [0.16, '#1b1d21'],
          [1, '#0f1013'],
        ]
      : [
          [0, up(0.5)],
          [0.14, up(0.12)],
          [0.6, up(0.05)],
          [1, up(0.3)],
        ],
  )
  defs += linear(
    id + 'g',
    [0, -cTop, 0, -hB[1]],
    [
      [0, '#6c7885'],
      [0.5, '#2c333b'],
      [1, '#101317'],
    ],
  )
  // Painted over the lower body, whose upper edge it covers.
  o +=
    fill(cabLine, `url(#${id}r)`) +
    (sideOn || look.black ? '' : fill(cabLine, `url(#${id}n)`, 'opacity=".6"'))
  if (!(rear && b.panel)) {
    o += fill(
      line(strip(-1, 1, 0.04, 0.96, 6), true),
      `url(#${id}g)`,
      'stroke="#08090b" stroke-width="1.6"',
    )
    o += fill(
      line(
        [pane(-0.6, 0.05), pane(-0.3, 0.95), pane(0.1, 0.95), pane(-0.25, 0.05)].map((p) => [
          ...p,
          1,
        ]),
        true,
      ),
      '#fff',
      'fill-opacity=".09"',
    )
  }
  if (sideOn) {
    // One path serves as window, clip and frame, so the pillars may reach beyond the glass and are
    // cut off at its edge.
    const gl = line(map(b.glass, G), true)
    defs += `<clipPath id="${id}d"><path id="${id}i" d="${gl}"/></clipPath>`
    o +=
      `<use href="#${id}i" fill="url(#${id}g)" stroke="#08090b" stroke-width="2"/>` +
      `<g clip-path="url(#${id}d)">`
    for (const [x, pw, l] of b.pillars)
      o += fill(
        line(
          [
            [x, b.belt[2][1]],
            [x - l, b.H],
            [x - l + pw, b.H],
            [x + pw, b.belt[2][1]],
          ].map(([X, z]) => [...G(X, z), 1]),
          true,
        ),
        '#08090b',
      )
    o +=
      '</g>' +
      `<use href="#${id}i" fill="none" stroke="${look.chrome ? '#dfe4ea' : '#34383e'}" stroke-width=".9" opacity=".75"/>`
    // flank
    o +=
      `<path id="${id}b" d="${line(map(b.belt, S))}" fill="none"/><use href="#${id}b" y="2.6" stroke="${down(0.6)}" stroke-width="2.6" opacity=".4"/><use href="#${id}b" stroke="${up(0.85)}" stroke-width="1.1" opacity=".8"/>` +
      stroke(line(map(b.low, S)), up(0.6), 1.2, 0.55)
    o += `<path d="${b.doors.map((d) => line(map(d, S))).join('')}" fill="none" stroke="#000" stroke-width=".9" opacity=".6"/>`
    for (const [x, z] of b.handles)
      o +=
        stroke(line([S(x + 1, z - 1), S(x + 18, z - 1)]), '#000', 3.2, 0.4) +
        stroke(line([S(x + 1, z), S(x + 18, z)]), up(0.45), 2.6)
    const sill = s + (b.clad ? 9 : 3.5)
    o += fill(
      line(
        [
          [b.fw + 15, s - 7],
          [b.rw - 15, s - 7],
          [b.rw - 15, sill],
          [b.fw + 15, sill],
        ].map(([x, z]) => [...S(x, z), 1]),
        true,
      ),
      '#1b1d21',
    )
    const w = wheel(id + 'w', b.R, look),
      ar = b.R + (b.clad ? 6 : 4)
    // Half a circle about the hub with straight sides down to the sill, so the cut-out stays open
    // below.
    const arch = (r) => `M-${r} ${n(b.R - s)}V0A${r} ${r} 0 0 1 ${r} 0V${n(b.R - s)}z`
    defs += w.defs
    ;[b.fw, b.rw].forEach((x, i) => {
      const m = matrix(flat(x, half - 2))
      // The front wheel is drawn in full and the rear one reuses it. The id sits inside the placed
      // group, so the copy takes only its own matrix.
      o += i
        ? `<use href="#${id}a" ${m}/>`
        : `<g ${m}><g id="${id}a">${b.clad ? fill(arch(ar + 4.5), '#1b1d21') : ''}${fill(arch(ar), '#050607')}${w.body}</g></g>`
    })
  }
  // what lies round the far corner stays hidden
  const rim = range(0.5, 1, 25).reduce(
    (p, u) => (F(-u * half, edge - 8)[0] < F(-p * half, edge - 8)[0] ? u : p),
    0.5,
  )
  // Points of the face beyond the far edge of what is visible are held just inside it, and hidden
  // tells mask or tail that this happens.
  const front = (y, z) => F(sideOn ? Math.max(y, -(rim - 0.015) * half) : y, z)
  front.hidden = sideOn
  o += rear ? tail(b, look, front, half, low, edge, up) : mask(b, look, front, half, low, edge)
  // number plate, in the slope of the face
  const ph = rear
    ? b.back[1] > 0 && x0 > 40
      ? low + (edge - low) * 0.42
      : low + (edge - low) * 0.5
    : low + 15
  // Three points on the face, the second 10 to the side and the third 5 higher, give the matrix
  // that fits the plate to its slope.
  const c0 = F(0, ph),
    c1 = F(10, ph),
    c2 = F(0, ph + 5)
  if (plate)
    o += `<g transform="matrix(${[(c1[0] - c0[0]) / 10, (c0[1] - c1[1]) / 10, (c0[0] - c2[0]) / 5, (c2[1] - c0[1]) / 5].map((v) => v.toFixed(3)).join(' ')} ${n(c0[0])} ${n(-c0[1])})">${plateArt(plate, 0, 0, 46)}</g>`
  o += mirrors.filter((m, i) => !rear || (sideOn && i)).join('')
  // Only the body and cabin count for the width; mirrors and shadow may reach beyond it.
  const X = [...tub, ...cab].map((p) => p[0])
  const left = Math.min(...X),
    base = see(b.fw, half, 0)[1]
  // The shift puts the left edge at 0 and the ground at the near front wheel at 0 as well, so the
  // car rises into negative y and the caller can set it on a line.
  return {
    defs,
    body: `<g transform="translate(${n(-left)} ${n(base)})">${o}</g>`,
    w: Math.max(...X) - left,
    h: cTop - base,
  }
}
