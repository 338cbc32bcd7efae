/*
 * Draws a car from the side as SVG text, nose at x 0 and ground at y 0, so heights become negative
 * y. Gradients and two clip paths go into defs, while shapes are stacked in one string from back
 * to front: dark arches, painted body, details cut to its outline, glass, then parts that may
 * stick out, such as mirror and wheels. That order decides what hides what. The caller places defs
 * itself and scales the body by the returned w and h.
 */
import { wheel } from './car-parts.js'
import { fill, line, linear, n, paint, stroke } from './svg.js'

export function side(b, colour, t, id) {
  const { c, up, down } = paint(colour)
  const ar = b.R + (b.clad ? 6 : 4),
    s = b.sill
  // Traces a wheel arch from its rear foot up to axle height, over the wheel and down to the sill
  // in front. It begins with a bare point, so the caller must put M or L before it.
  const arc = (x, r = ar) => `${n(x + r)} ${-s}V${-b.R}A${r} ${r} 0 0 0 ${n(x - r)} ${-b.R}V${-s}`
  const outline = `${line(b.top)}L${arc(b.rw)}L${arc(b.fw)}z`
  const glass = line(b.glass, true)
  const w = wheel(id + 'w', b.R, t)
  const hb = b.belt[2][1]
  // Turns a height into a gradient offset, 0 at b.H and 1 at the sill: with b.H 145 and s 25,
  // height 85 gives 60 / 120 = 0.5. Clamping keeps heights beyond that span between 0 and 1.
  const f = (h) => +Math.max(0, Math.min(1, (b.H - h) / (b.H - s))).toFixed(2)
  const defs =
    w.defs +
    linear(
      id + 'p',
      [0, -b.H, 0, -s],
      [
        [0, up(0.45)],
        [f(b.H - 8), up(0.14)],
        [f(hb + 12), up(0.2)],
        [f(hb + 1), up(0.32)],
        [f(hb - 4), c],
        [f(hb - 24), down(0.1)],
        [f(s + 30), down(0.2)],
        [f(s + 12), down(0.3)],
        [1, down(0.62)],
      ],
    ) +
    linear(
      id + 'e',
      [0, 0, b.L, 0],
      [
        [0, '#000', 0.5],
        [0.05, '#000', 0.2],
        [0.14, '#000', 0],
        [0.32, '#fff', 0.09],
        [0.6, '#fff', 0],
        [0.88, '#000', 0],
        [0.96, '#000', 0.25],
        [1, '#000', 0.55],
      ],
    ) +
    linear(
      id + 'v',
      [0, -s - 42, 0, -s],
      [
        [0, down(0.62), 0.6],
        [1, down(0.5), 0],
      ],
    ) +
    linear(
      id + 'g',
      [0, -b.H, 0, -hb],
      [
        [0, '#66727f'],
        [0.4, '#2a3139'],
        [1, '#0d0f12'],
      ],
    ) +
    `<clipPath id="${id}c"><path id="${id}o" d="${outline}"/></clipPath><clipPath id="${id}d"><path id="${id}i" d="${glass}"/></clipPath>`
  let o = `<path d="M${arc(b.fw, ar + 2)}zM${arc(b.rw, ar + 2)}zM${b.fw} ${-s - 9}V${-s + 4}H${b.rw}V${-s - 9}z" fill="#060709"/>`
  if (t.fin) {
    // The roof height under the fin is interpolated between the outline points on either side of
    // x: (200, 140) and (300, 130) give 135 at x 250. Stretches that end at or below hb are
    // skipped, and b.H serves if none matches.
    const x = b.back[2] - 14,
      y = b.top.reduce(
        (m, p, i) =>
          i && b.top[i - 1][0] <= x && p[0] >= x && p[1] > hb
            ? b.top[i - 1][1] +
              ((p[1] - b.top[i - 1][1]) * (x - b.top[i - 1][0])) / (p[0] - b.top[i - 1][0])
            : m,
        b.H,
      )
    o += `<path d="M${n(x - 8)} ${n(-y + 1)}q8-1 11-6l4 1 1 6z" fill="${t.black ? '#17191d' : down(0.45)}"/>`
  }
  if (t.rails) {
    // Takes the roof points less than 11 below b.H and lifts them by 3. At least one must pass,
    // since the rail's two feet are built from the first and the last.
    const r = b.top
      .filter((p) => p[1] > b.H - 11 && p[0] > b.screen[2] && p[0] < b.back[2])
      .map(([x, h]) => [x, h + 3])
    o += stroke(
      line([[r[0][0] - 8, r[0][1] - 5], ...r, [r[r.length - 1][0] + 10, r[r.length - 1][1] - 6]]),
      t.chrome ? '#b4bac2' : '#2a2d32',
      1.9,
    )
  }
  const again = (k, more) => `<use href="#${id}${k}" ${more}/>`
  // The outline is filled first. The clipped group opened here stays open until just before the
  // glass, so shapes in between may run past the body and still end at its edge.
  o +=
    again(
      'o',
      `fill="url(#${id}p)"${t.edge ? ' stroke="#4a525c" stroke-opacity=".6" stroke-width="1.2"' : ''}`,
    ) + `<g clip-path="url(#${id}c)">`
  const gl = b.glass,
    rearCorner = gl.reduce((p, q) => (q[2] && q[0] > p[0] ? q : p))
  if (t.black)
    o += fill(
      line(
        [
          [b.screen[0] - 9, b.screen[1] - 2, 1],
          [gl[0][0], gl[0][1] - 1.5, 1],
          [gl[gl.length - 1][0], gl[gl.length - 1][1] - 1.5],
          [rearCorner[0], rearCorner[1] - 2, 1],
          [b.L, rearCorner[1] - 5, 1],
          [b.L, b.H + 9, 1],
          [b.screen[0] - 9, b.H + 9, 1],
        ],
        true,
      ),
      '#101215',
      'fill-opacity=".93"',
    )
  // windscreen and rear window seen edge-on
  const i0 = b.top.findIndex((p) => p[2] && p[0] > 60),
    a0 = b.top[i0]
  o += fill(
    line(
      [
        [a0[0] - 2, a0[1] - 1, 1],
        ...b.top.slice(i0 + 1, i0 + 3),
        [b.top[i0 + 2][0] + 6, b.top[i0 + 2][1] - 1, 1],
        [b.top[i0 + 1][0] + 5, b.top[i0 + 1][1] - 5],
        [a0[0] + 13, a0[1] - 1, 1],
      ],
      true,
    ),
    '#14181c',
  )
  // The clip removes the outer half of this stroke, which leaves a highlight 1.1 wide along the
  // edge.
  o += stroke(line(b.top), '#fff', 2.2, 0.4)
  // a mirrored horizon in the doors, then the shoulder and the sill line
  const q = b.low[1][1] + 8
  o += fill(
    line(
      [
        [b.fw, q + 8, 1],
        [b.fw + 70, q + 6],
        [(b.fw + b.rw) / 2, q + 3],
        [b.rw - 50, q + 9],
        [b.rw, q + 15, 1],
        [b.rw, s, 1],
        [b.fw, s, 1],
      ],
      true,
    ),
    `url(#${id}v)`,
  )
  o +=
    stroke(line(b.belt.map(([x, h]) => [x, h - 2.6])), down(0.55), 3.4, 0.4) +
    stroke(line(b.belt), up(0.8), 1.1, 0.85)
  o +=
    stroke(line(b.low.map(([x, h]) => [x, h - 2])), down(0.7), 2.6, 0.4) +
    stroke(line(b.low), up(0.6), 1.1, 0.6)
  // The arches are cut out of the clip, so each full circle shows only as a ring 4.5 wide, and the
  // strip drawn down to the ground ends at the sill.
  if (b.clad)
    o +=
      `<path d="M0 ${-s - 9}H${b.L}V0H0z" fill="#1a1c20"/>` +
      [b.fw, b.rw]
        .map((x) => `<circle cx="${x}" cy="${-b.R}" r="${ar + 4.5}" fill="#1a1c20"/>`)
        .join('') +
      `<path d="M${b.fw + 50} ${-s - 3}H${b.rw - 50}" stroke="#8d949d" stroke-width="1.6" opacity=".7"/>`
  else
    o +=
      `<path d="M${arc(b.fw, ar + 1)}M${arc(b.rw, ar + 1)}" fill="none" stroke="${up(0.45)}" stroke-width="1.4" opacity=".55"/>` +
      `<path d="M0 ${-s - 3.5}H${b.L}V0H0z" fill="#0c0d10" opacity=".9"/>`
  // Darkens both ends over all the paintwork so far; the lamps follow later and so keep their full
  // colour.
  o += `<path d="M0 ${-b.H}H${b.L}V0H0z" fill="url(#${id}e)"/>`
  // bumpers: air intake, joints, reflector
  const l3 = [b.lampF[3][0] * t.lampX, b.lampF[3][1] - 1],
    r3 = b.lampR[3]
  o += fill(
    line(
      [
        [0, s + 18, 1],
        [19, s + 14, 1],
        [14, s + 7, 1],
        [0, s + 6, 1],
      ],
      true,
    ),
    '#0b0c0e',
  )
  // Both joints end on the arch: offsets of 0.8 and 0.62 ar lie about 1.01 ar from the wheel
  // centre, 0.86 and 0.5 ar about 0.99.
  o +=
    stroke(
      line([
        [l3[0], l3[1]],
        [b.fw - ar * 0.8, b.R + ar * 0.62],
      ]),
      '#000',
      0.8,
      0.5,
    ) +
    stroke(
      line([
        [r3[0] + 2, r3[1]],
        [r3[0] - 2, b.R + ar * 0.6],
        [b.rw + ar * 0.86, b.R + ar * 0.5],
      ]),
      '#000',
      0.8,
      0.5,
    )
  o += `<path d="M${b.L - 24} ${-s - 20}h17v3h-16z" fill="#a3161c"/>`
  // lamps
  const [ax, ah] = b.lampF[1],
    shape = b.lampF.map(([x, h, c], i) => [
      i > 1 && x > ax ? ax + (x - ax) * t.lampX : x,
      i > 2 ? ah + (h - ah) * t.lampZ : h + (i === 2 ? (t.lampX - 1) * 9 : 0),
      c,
    ])
  // The first two lamp points stay put and later ones stretch away from the second: with ax 20 and
  // lampX 1.2, x 50 becomes 56. The third also rises by (1.2 - 1) * 9 = 1.8, and those after it
  // scale in height by lampZ.
  const lf = line(shape, true),
    lr = line(b.lampR, true)
  o +=
    fill(lf, '#262c34', 'stroke="#07080a" stroke-width=".8"') +
    stroke(line(shape.slice(0, 3).map(([x, h]) => [x + 1, h - 1.6])), '#f6f9ff', 1.8) +
    `<circle cx="${n(b.lampF[1][0] + 11)}" cy="${n(-b.lampF[1][1] + 1)}" r="2.3" fill="#c5d0dc"/>`
  o +=
    fill(lr, '#a5101a', 'stroke="#2a0508" stroke-width=".8"') +
    stroke(line(b.lampR.slice(0, 2).map(([x, h]) => [x + 1, h - 3])), '#ff7468', 1.7)
  o += '</g>'
  // glass
  o +=
    again('i', `fill="url(#${id}g)" stroke="#08090b" stroke-width="2.4"`) +
    `<g clip-path="url(#${id}d)">`
  // One seat with its headrest, from 4 below the belt upwards. With b.two or b.bed a single seat
  // is placed from the glass, otherwise two from the first and last pillars.
  const seat = (x) => `M${x} ${-hb + 4}l4-15q5-5 9 0l4 15zM${x + 5} ${-hb - 14}q-1-12 5-12t5 12z`
  if (!b.panel)
    o += `<path d="${(b.two || b.bed ? [b.glass[3][0] - 18] : [b.pillars[0][0] - 24, b.pillars[b.pillars.length - 1][0] - 22]).map(seat).join('')}" fill="#050607" opacity=".55"/>`
  const gx = b.glass[2][0]
  // Reflections and pillars start 10 below the belt and rely on the glass clip to trim them to the
  // window.
  o += `<path d="M${gx - 18} ${-hb + 10}l52-90h30l-52 90zM${gx + 20} ${-hb + 10}l52-90h7l-52 90zM${gx + 92} ${-hb + 10}l52-90h18l-52 90z" fill="#fff" opacity=".1"/>`
  for (const [x, pw, lean] of b.pillars)
    o += `<path d="M${x} ${-hb + 10}l${-lean} ${-(b.H - hb) - 10}h${pw}l${lean} ${b.H - hb + 10}z" fill="#08090b"/>`
  o +=
    '</g>' +
    again(
      'i',
      `fill="none" stroke="${t.chrome ? '#dfe4ea' : '#34383e'}" stroke-width="1.1" opacity=".85"`,
    )
  o += `<path d="${b.doors.map((d) => line(d)).join('')}" fill="none" stroke="#000" stroke-width=".9" opacity=".6"/>`
  // The rail starts from the third door line, so a body with b.slide needs at least three.
  if (b.slide)
    o += stroke(
      line([
        [b.doors[2][0][0] - 4, hb - 6],
        [b.L - 30, hb - 5],
      ]),
      '#000',
      1.6,
      0.5,
    )
  for (const [x, h] of b.handles)
    o += `<rect x="${x}" y="${-h - 1.9}" width="20" height="3.6" rx="1.8" fill="${up(0.42)}"/><path d="M${x + 1} ${-h + 2.2}h18" stroke="#000" opacity=".45"/>`
  const [mx, mh] = b.mirror
  o +=
    `<path d="M${mx + 2} ${-mh + 2}h13l-2-6h-9z" fill="#08090b"/>` +
    fill(
      line(
        [
          [mx - 2, mh + 3],
          [mx - 1, mh + 11],
          [mx + 8, mh + 14],
          [mx + 19, mh + 12.5, 1],
          [mx + 18, mh + 3, 1],
        ],
        true,
      ),
      up(0.16),
      'stroke="#08090b" stroke-width=".7"',
    ) +
    stroke(
      line([
        [mx, mh + 4.6],
        [mx + 17, mh + 4.4],
      ]),
      '#08090b',
      1.4,
      0.7,
    )
  // The front wheel is drawn in place and the rear one is a copy of the element with id + 'w',
  // which w.body must therefore contain. The copy doesn't inherit the front group's shift, hence
  // its own x and y.
  o += `<g transform="translate(${b.fw} ${-b.R})">${w.body}</g><use href="#${id}w" x="${b.rw}" y="${-b.R}"/>`
  return { defs, body: o, w: b.L, h: b.H }
}
