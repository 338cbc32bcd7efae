/*
 * Draws three interior views of a car, each on a fixed 960 by 640 canvas, and returns SVG markup
 * fitted to the requested frame. Every view first takes its random choices from rnd, then builds
 * its gradients in defs, then appends shapes to o from the farthest to the nearest, and finally
 * hands both strings to cover. The order of rnd calls decides the result, so a repeatable rnd
 * gives the same picture only while that order is kept. Gradient ids are the caller's id plus one
 * letter, and the views reuse some letters, so drawings placed in one document need different ids.
 */
import { light, linear, mix, n, paint, tidy } from './svg.js'

/** Dashboard and steering wheel. */
export function cabin(colour, rnd, id, place, width, height) {
  // The index stays inside the list only while rnd returns at least 0 and less than 1; 0.5 gives
  // floor(2.5) = 2, the third trim.
  const trim = ['#2a2b30', '#6b4a35', '#8d7a62', '#3a3f49', '#5a2326'][Math.floor(rnd() * 5)]
  // Very dark or very light paint takes an accent from a fixed list, other paint a paler version
  // of itself. Only the first case calls rnd, so the colour also decides which random number style
  // receives below.
  const glow =
    light(colour) < 0.15 || light(colour) > 0.8
      ? ['#5aa9e6', '#e0a458', '#7fd1c0'][Math.floor(rnd() * 3)]
      : mix(colour, '#ffffff', 0.35)
  const day = place === 'studio-light'
  const style = Math.floor(rnd() * 3)
  // Gradient coordinates use the same units as the drawing: the view outside ends at y 250, where
  // the windscreen shape ends too. Moving a shape far from its gradient's range would leave it in
  // a single end colour.
  const defs =
    linear(
      id + 'k',
      [0, 0, 0, 250],
      day
        ? [
            [0, '#b9c6d2'],
            [1, '#e9edf0'],
          ]
        : [
            [0, '#1d2632'],
            [0.7, '#56616d'],
            [1, '#9a8674'],
          ],
    ) +
    linear(
      id + 't',
      [0, 215, 0, 420],
      [
        [0, '#34363c'],
        [0.14, '#232429'],
        [1, '#121316'],
      ],
    ) +
    linear(
      id + 'm',
      [0, 330, 0, 640],
      [
        [0, mix(trim, '#ffffff', 0.1)],
        [1, mix(trim, '#08090b', 0.65)],
      ],
    ) +
    linear(
      id + 'w',
      [160, 240, 430, 560],
      [
        [0, '#4a4c53'],
        [0.45, '#202125'],
        [1, '#0e0f11'],
      ],
    ) +
    linear(
      id + 's',
      [0, 215, 0, 390],
      [
        [0, '#1c2a38'],
        [1, '#0c1219'],
      ],
    )
  // The three slats keep 7 units clear at both ends: a vent at x 36 with width 92 has slats from
  // 43 to 121 inside a box that ends at 128.
  const vent = (x, y, w) =>
    `<rect x="${x}" y="${y}" width="${w}" height="30" rx="7" fill="#0a0b0d" stroke="#5b6068" stroke-width="1.4"/><path d="M${x + 7} ${y + 9}h${w - 14}M${x + 7} ${y + 15}h${w - 14}M${x + 7} ${y + 21}h${w - 14}" stroke="#34373d" stroke-width="2.4"/>`
  let o = `<path d="M0 0H960V640H0z" fill="#0d0e10"/><path d="M70 0H890L960 250H0z" fill="url(#${id}k)"/><path d="M0 236q90-34 180-22t170-16 190 14 200-18 220 36v30H0z" fill="${day ? '#9fb0b5' : '#262d36'}"/>`
  // roof, pillars, inner mirror
  o += `<path d="M0 0H960V30Q480 4 0 30z" fill="#17181b"/><path d="M0 0H96L26 262H0zM960 0H864L934 262H960z" fill="#1b1c20"/><path d="M96 0L26 262M864 0L934 262" stroke="#3a3c42" stroke-width="2"/><path d="M474 12h12v22h-12z" fill="#0d0e10"/><rect x="404" y="30" width="152" height="40" rx="15" fill="#131417"/><rect x="411" y="35" width="138" height="30" rx="11" fill="${day ? '#8796a3' : '#39434e'}"/>`
  // dashboard
  o += `<path d="M0 250Q130 214 300 214T600 234 960 246V430H0z" fill="url(#${id}t)"/><path d="M0 250Q130 214 300 214T600 234 960 246" fill="none" stroke="#5a5d65" stroke-width="1.6"/>`
  // The accent line is drawn twice, once thin and solid and once 12 wide at low opacity, which
  // reads as a soft glow without needing a filter.
  o += `<path d="M0 340Q480 318 960 340V640H0z" fill="url(#${id}m)"/><path d="M0 336Q480 314 960 336V346Q480 324 0 346z" fill="#8f959e" opacity=".5"/><path d="M0 351Q480 329 960 351" fill="none" stroke="${glow}" stroke-width="2.6"/><path d="M0 354Q480 332 960 354" fill="none" stroke="${glow}" stroke-width="12" opacity=".14"/>`
  // glove box, seams and door panels
  o += `<path d="M760 384L948 392V486Q850 476 772 474z" fill="#000" fill-opacity=".13" stroke="#000" stroke-opacity=".45" stroke-width="1.6"/><path d="M832 400h44" stroke="#c9ced5" stroke-opacity=".6" stroke-width="3"/><path d="M0 372Q480 350 960 372" fill="none" stroke="#fff" stroke-opacity=".25" stroke-width="1.4" stroke-dasharray="6 5"/>`
  o += `<path d="M0 500Q90 520 150 640H0zM960 520Q880 530 830 640H960z" fill="#08090b" fill-opacity=".55"/><path d="M100 470Q300 540 470 470L440 640H150z" fill="#060708" fill-opacity=".6"/>`
  o += vent(36, 286, 92) + vent(828, 286, 96)
  // driver's display
  o += `<rect x="186" y="226" width="232" height="100" rx="14" fill="#07080a"/><rect x="192" y="231" width="220" height="90" rx="10" fill="url(#${id}s)"/><g fill="none" stroke-width="5" stroke-linecap="round"><path d="M222 304a32 32 0 1 1 46 0M336 304a32 32 0 1 1 46 0" stroke="#2f3f50"/><path d="M222 304a32 32 0 0 1 8-50M336 304a32 32 0 0 1 30-54" stroke="${glow}"/></g><path d="M292 312l8-50h5l8 50z" fill="#8fa3b5" opacity=".5"/>`
  // centre display
  const [sx, sy, sw, sh] = [
    [478, 214, 250, 150],
    [492, 196, 196, 176],
    [452, 226, 330, 104],
  ][style]
  // The bezel is 6 units larger on every side, so the 250 by 150 screen at 478,214 gets a 262 by
  // 162 frame at 472,208.
  o += `<rect x="${sx - 6}" y="${sy - 6}" width="${sw + 12}" height="${sh + 12}" rx="14" fill="#050607" stroke="#4b4e55" stroke-width="1.4"/><rect x="${sx}" y="${sy}" width="${sw}" height="${sh}" rx="9" fill="url(#${id}s)"/>`
  // Distances are mainly fractions of the screen size, so one map suits all three screens. The
  // second path repeats the opening curve of the first in the accent colour, as a highlighted
  // stretch of road; change both together. The minus signs in the template also separate the
  // numbers, so sw and sh must stay positive.
  o += `<path d="M${sx + 10} ${sy + sh * 0.75}q${sw * 0.16}-${sh * 0.1} ${sw * 0.24}-${sh * 0.34}t${sw * 0.3}-${sh * 0.2}M${sx + 10} ${sy + sh * 0.3}l${sw * 0.5} ${sh * 0.4}M${sx + sw * 0.2} ${sy + 10}v${sh - 30}" stroke="#33485c" stroke-width="4" fill="none"/><path d="M${sx + 10} ${sy + sh * 0.75}q${sw * 0.16}-${sh * 0.1} ${sw * 0.24}-${sh * 0.34}" stroke="${glow}" stroke-width="4" fill="none"/>`
  // Two tiles share the screen's right side. Their step is 4 more than their height: for sh = 150
  // they are 58 high and start 62 apart. Only the first has the accent dot.
  for (let i = 0; i < 2; i++)
    o += `<rect x="${n(sx + sw * 0.64)}" y="${n(sy + 10 + i * (sh - 26) * 0.5)}" width="${n(sw * 0.32)}" height="${n((sh - 34) * 0.5)}" rx="7" fill="#24384b"/><circle cx="${n(sx + sw * 0.71)}" cy="${n(sy + 10 + (i + 0.48) * (sh - 26) * 0.5)}" r="6" fill="${i ? '#6f8599' : glow}"/>`
  // The vents sit 10 units in from the screen's left and right edges; for style 0 they cover 488
  // to 572 and 634 to 718. Style 2, the wide low screen, has none.
  if (style < 2) o += vent(sx + 10, 384, 84) + vent(sx + sw - 94, 384, 84)
  // console
  o += `<path d="M478 430Q600 414 730 430L782 640H426z" fill="#17181b"/><path d="M478 430Q600 414 730 430" fill="none" stroke="#61656d" stroke-width="2"/><path d="M498 448Q600 436 708 448L742 640H464z" fill="#0d0e10"/><rect x="578" y="480" width="48" height="84" rx="22" fill="#2b2d32" stroke="#767b84" stroke-width="1.6"/><rect x="586" y="487" width="32" height="34" rx="15" fill="#4a4d54"/><circle cx="672" cy="520" r="25" fill="#050607" stroke="#4b4e55" stroke-width="2"/><circle cx="528" cy="520" r="19" fill="#34363b" stroke="#858b94" stroke-width="1.6"/>`
  // steering wheel
  o += `<path d="M300 296a142 142 0 0 1 142 142c0 52-22 92-52 116q-12 10-30 10H240q-18 0-30-10c-30-24-52-64-52-116a142 142 0 0 1 142-142z" fill="none" stroke="#000" stroke-opacity=".35" stroke-width="34" transform="translate(5 9)"/>`
  // Spokes and hub go on before the rim, so the rim's 29-unit stroke hides the outer ends of the
  // spokes.
  o += `<path d="M168 420q60-22 88-18h88q28-4 88 18v32q-60 6-82 34l-14 70h-72l-14-70q-22-28-82-34z" fill="#1b1c20" stroke="#070809" stroke-width="2"/><path d="M262 556l-10-60h16l8 60zM338 556l10-60h-16l-8 60z" fill="#8e949d"/><rect x="246" y="398" width="108" height="88" rx="36" fill="#2a2b30" stroke="#0a0b0d" stroke-width="2"/><circle cx="300" cy="440" r="15" fill="none" stroke="#9aa0a9" stroke-width="3"/>`
  o += `<g fill="#4e525a"><rect x="188" y="422" width="40" height="20" rx="8"/><rect x="372" y="422" width="40" height="20" rx="8"/></g>`
  // The same outline as the shadow above, without its shift and with a narrower stroke. Both paths
  // must change together or the shadow stops matching the wheel.
  o += `<path d="M300 296a142 142 0 0 1 142 142c0 52-22 92-52 116q-12 10-30 10H240q-18 0-30-10c-30-24-52-64-52-116a142 142 0 0 1 142-142z" fill="none" stroke="url(#${id}w)" stroke-width="29"/><path d="M166 380a140 140 0 0 1 268 0" fill="none" stroke="#fff" stroke-opacity=".13" stroke-width="3"/>`
  return cover(defs, o, width, height)
}

/** Fits a 960 by 640 drawing into any frame. */
export const cover = (defs, o, width, height) => {
  // The larger ratio makes the drawing fill the frame, and the excess spills over equally on two
  // opposite sides. A 1200 by 600 frame gives max(1.25, 0.9375) = 1.25, so the drawing becomes
  // 1200 by 800 and moves up by 100. Anything important should therefore stay away from the canvas
  // edges.
  const k = Math.max(width / 960, height / 640)
  return tidy(
    `<defs>${defs}</defs><g transform="translate(${n((width - 960 * k) / 2)} ${n((height - 640 * k) / 2)}) scale(${k.toFixed(3)})">${o}</g>`,
  )
}

/** Under the bonnet. */
export function engineBay(colour, rnd, id, width, height) {
  const { c, up, down } = paint(colour)
  const accent = ['#b3312c', '#3f6fa8', '#a7adb5', '#c08a2e'][Math.floor(rnd() * 4)]
  // Gives 3 to 6 ribs, and swaps the battery and filter box about half the time.
  const ribs = 3 + Math.floor(rnd() * 4),
    swap = rnd() < 0.5
  const defs =
    linear(
      id + 'p',
      [0, 0, 130, 0],
      [
        [0, up(0.1)],
        [0.55, up(0.4)],
        [0.8, c],
        [1, down(0.6)],
      ],
    ) +
    linear(
      id + 'c',
      [0, 190, 0, 430],
      [
        [0, '#4b4e55'],
        [0.12, '#2c2e33'],
        [1, '#15161a'],
      ],
    ) +
    linear(
      id + 'm',
      [0, 0, 0, 60],
      [
        [0, '#c9ced5'],
        [1, '#6c727b'],
      ],
    ) +
    linear(
      id + 'b',
      [0, 0, 0, 150],
      [
        [0, '#34363b'],
        [1, '#17181b'],
      ],
    )
  // Describes the left wing only; the right one is this markup mirrored at the end, so an edit
  // here changes both.
  const side = `<path d="M0 0H62Q104 320 84 640H0z" fill="url(#${id}p)"/><path d="M62 0Q104 320 84 640" fill="none" stroke="#08090b" stroke-width="9"/><path d="M74 0Q116 320 97 640" fill="none" stroke="#2e3036" stroke-width="4"/>`
  const tower = (x) =>
    `<g transform="translate(${x} 176)"><circle r="54" fill="#1d1f23" stroke="#3b3e45" stroke-width="3"/><circle r="31" fill="url(#${id}m)"/><circle r="17" fill="#111215"/><path d="M0-43v.1M37 22v.1M-37 22v.1" stroke="#b9bfc7" stroke-width="11"/></g>`
  const bolt = (x, y) =>
    `<circle cx="${x}" cy="${y}" r="6.5" fill="#8b9199" stroke="#0c0d0f" stroke-width="2"/>`
  let o = `<path d="M0 0H960V640H0z" fill="#0b0c0e"/>`
  o += `<path d="M90 0H870V74Q480 118 90 74z" fill="#1b1c20"/><path d="M90 74Q480 118 870 74" fill="none" stroke="#4a4d54" stroke-width="3"/><path d="M170 46Q480 80 790 46" fill="none" stroke="#0a0b0d" stroke-width="12" stroke-dasharray="2 15"/>`
  // The towers stand 310 units either side of the centre at 480. The brace comes after them
  // because its ends rest on their middles.
  o +=
    tower(170) +
    tower(790) +
    `<path d="M170 176L410 130H550L790 176" fill="none" stroke="#7d838c" stroke-width="13"/><path d="M172 172L411 126H549L788 172" fill="none" stroke="#d8dce1" stroke-width="2.5"/>`
  // pipes
  o += `<path d="M270 470Q200 430 240 350T350 250" fill="none" stroke="#24262b" stroke-width="46" stroke-linecap="butt"/><path d="M270 470Q200 430 240 350T350 250" fill="none" stroke="#3d4047" stroke-width="40" stroke-dasharray="5 8" stroke-linecap="butt"/><path d="M640 420Q730 430 730 350T790 270" fill="none" stroke="#1e2024" stroke-width="20"/><path d="M636 414Q722 424 722 350" fill="none" stroke="#4d5057" stroke-width="3"/>`
  // engine cover
  o += `<path d="M330 196Q480 176 630 196Q654 200 656 226L668 410Q668 440 640 444Q480 462 320 444Q292 440 292 410L304 226Q306 200 330 196z" fill="url(#${id}c)" stroke="#050607" stroke-width="4"/><path d="M334 202Q480 183 626 202" fill="none" stroke="#9097a0" stroke-width="2" opacity=".7"/>`
  for (let i = 0; i < ribs; i++) {
    // Spreads the ribs evenly around x = 480. Four ribs are 57.5 apart, at 393.75, 451.25, 508.75
    // and 566.25; an odd count puts one on the centre. The outermost stays less than 115 from the
    // centre for any count, which keeps the ribs on the cover.
    const x = 480 + (i - (ribs - 1) / 2) * (230 / ribs)
    // The lower ends lie 8% farther from the centre, so the ribs fan out towards the viewer:
    // 393.75 becomes 386.85. The pale line is the same rib shifted 6 to the right, as a lit edge.
    o += `<path d="M${n(x)} 232L${n(480 + (x - 480) * 1.08)} 340" stroke="#0a0b0d" stroke-width="15"/><path d="M${n(x + 6)} 232L${n(486 + (x - 480) * 1.08)} 340" stroke="#50545c" stroke-width="2"/>`
  }
  o +=
    `<path d="M326 374Q480 388 634 374V398Q480 412 326 398z" fill="${accent}" opacity=".85"/>` +
    bolt(336, 222) +
    bolt(624, 222) +
    bolt(322, 424) +
    bolt(638, 424) +
    `<circle cx="590" cy="350" r="22" fill="#121316" stroke="#d1a53a" stroke-width="4"/><path d="M578 350h24" stroke="#d1a53a" stroke-width="5"/>`
  // battery, filter box and tanks
  const battery = `<path d="M0 0H170L178 150H-6z" fill="url(#${id}b)" stroke="#050607" stroke-width="3"/><path d="M6 6H164" stroke="#6b7079" stroke-width="2"/><rect x="14" y="18" width="42" height="30" rx="6" fill="#a8272b"/><rect x="114" y="18" width="42" height="30" rx="6" fill="#0c0d0f" stroke="#50545c"/><path d="M14 76H156V126H14z" fill="#d5d8dc" opacity=".16"/>`
  const filter = `<path d="M8 0H160Q174 0 174 16L180 140Q180 152 166 152H0Q-12 152-10 138L-6 16Q-6 0 8 0z" fill="url(#${id}b)" stroke="#050607" stroke-width="3"/><path d="M18 30H150M16 54H152M14 78H154M12 102H156" stroke="#0a0b0d" stroke-width="7"/><path d="M-4 126H176" stroke="#5a5e66" stroke-width="2"/>`
  // Both boxes are drawn around their own origin and are nearly the same width, so either one fits
  // at x 118 or x 700.
  o += `<g transform="translate(${swap ? 700 : 118} 410)">${battery}</g><g transform="translate(${swap ? 118 : 700} 410)">${filter}</g>`
  // The tanks ignore swap, since they sit above both box positions. The tinted lower part starting
  // at y 318 shows the fluid level, and the cap is painted over the tank's top edge.
  o += `<path d="M706 262H800Q812 262 812 276V352Q812 364 800 364H706Q694 364 694 352V276Q694 262 706 262z" fill="#c9cfd2" opacity=".75"/><path d="M695 318H811V352Q811 363 800 363H706Q695 363 695 352z" fill="#b9626d" opacity=".6"/><circle cx="753" cy="268" r="21" fill="#16171a" stroke="#4a4d54" stroke-width="3"/><circle cx="158" cy="330" r="25" fill="#2f6fb5" stroke="#0b0c0e" stroke-width="4"/><path d="M142 330h32" stroke="#bcd6f2" stroke-width="5"/>`
  // front panel and lock
  o += `<path d="M80 584Q480 548 880 584V640H80z" fill="#1a1b1f"/><path d="M80 584Q480 548 880 584" fill="none" stroke="#595d65" stroke-width="3"/><path d="M150 606v.1M290 594v.1M670 594v.1M810 606v.1" stroke="#3f4249" stroke-width="14"/><path d="M446 584h68l-8 40h-52z" fill="url(#${id}m)"/><path d="M470 592h20v24h-20z" fill="#0b0c0e"/>`
  // The wings come last so that they cover the outer ends of the front panel. The transform maps x
  // to 960 - x, which puts the inner edge at 62 on 898.
  o += side + `<g transform="translate(960) scale(-1 1)">${side}</g>`
  return cover(defs, o, width, height)
}

/** The open luggage space. */
export function luggage(colour, rnd, id, width, height) {
  const { c, up, down } = paint(colour)
  // The number of cases is 0, 1 or 2.
  const cloth = ['#2b2c30', '#4a3b31', '#5d5446', '#30343c'][Math.floor(rnd() * 4)],
    cases = Math.floor(rnd() * 3)
  const defs =
    linear(
      id + 'p',
      [0, 0, 0, 640],
      [
        [0, down(0.35)],
        [0.5, c],
        [0.82, up(0.2)],
        [1, down(0.4)],
      ],
    ) +
    linear(
      id + 'f',
      [0, 380, 0, 520],
      [
        [0, '#1c1d21'],
        [1, '#3a3c42'],
      ],
    ) +
    linear(
      id + 's',
      [0, 130, 0, 390],
      [
        [0, mix(cloth, '#ffffff', 0.14)],
        [1, mix(cloth, '#050607', 0.55)],
      ],
    ) +
    linear(
      id + 'm',
      [0, 520, 0, 552],
      [
        [0, '#d3d7dc'],
        [1, '#70767f'],
      ],
    )
  // Body colour covers the whole canvas first, and the opening is then painted on top, so what
  // stays visible around it is the car's rear.
  let o = `<path d="M0 0H960V640H0z" fill="url(#${id}p)"/>`
  o += `<path d="M196 0H764L842 90Q872 300 848 500Q842 556 790 560H170Q118 556 112 500Q88 300 118 90z" fill="#08090b"/><path d="M204 0L130 96Q102 300 126 494Q132 542 176 546H784Q828 542 834 494Q858 300 830 96L756 0z" fill="#141518" stroke="#2d2f34" stroke-width="5"/>`
  // cabin beyond, seat backs, head rests
  o += `<path d="M226 0H734L770 130H190z" fill="#333b44"/><path d="M300 0H660L680 96H280z" fill="#56616c"/>`
  // Each entry is a seat's left edge and width, with gaps of 8 between seats. The head rest is 92
  // wide and centred: the middle seat gives 410 + 70 - 46 = 434. It reaches 2 units below the
  // seat's top and is drawn first, so no gap shows. The seats run down to 402 and the floor,
  // painted later, covers them from 384.
  for (const [x, w] of [
    [206, 196],
    [410, 140],
    [558, 196],
  ])
    o += `<rect x="${x + w / 2 - 46}" y="76" width="92" height="58" rx="20" fill="${mix(cloth, '#ffffff', 0.1)}" stroke="#0a0b0d" stroke-width="3"/><rect x="${x}" y="132" width="${w}" height="270" rx="18" fill="url(#${id}s)" stroke="#08090b" stroke-width="4"/><path d="M${x + 18} 150H${x + w - 18}" stroke="#fff" stroke-opacity=".16" stroke-width="2.5"/>`
  // floor, side walls, lamp
  o += `<path d="M196 384H764L834 520H126z" fill="url(#${id}f)"/><path d="M196 384H764" stroke="#050607" stroke-width="6"/><path d="M130 100L200 150V390L126 520Q102 300 130 100zM830 100L760 150V390L834 520Q858 300 830 100z" fill="#1d1f23"/><path d="M142 300l40-14v80l-44 34zM818 300l-40-14v80l44 34z" fill="#0c0d0f"/><path d="M150 190l26 6v22l-27-4z" fill="#fff2d0"/><path d="M170 204L420 520H130z" fill="#fff2d0" fill-opacity=".05"/><path d="M452 470h56" stroke="#0b0c0e" stroke-width="13"/>`
  // Grooves sit at the quarters of the width. The handle takes the middle 28%, with 36% left on
  // either side, and rises 12 above y, so a bag needs that much room overhead.
  const bag = (x, y, w, h, f) =>
    `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="14" fill="${f}" stroke="#08090b" stroke-width="3"/><path d="M${x + w * 0.25} ${y + 10}v${h - 20}M${x + w * 0.5} ${y + 10}v${h - 20}M${x + w * 0.75} ${y + 10}v${h - 20}" stroke="#000" stroke-opacity=".25" stroke-width="5"/><path d="M${x + w * 0.36} ${y}v-12h${w * 0.28}v12" fill="none" stroke="#8f959e" stroke-width="5"/>`
  // Both bags end at y 456, so they stand on the same line. The second is added only beside the
  // first, 16 units to its left.
  if (cases) o += bag(560, 318, 190, 138, '#45566a')
  if (cases > 1) o += bag(420, 352, 124, 104, '#7a4a3c')
  // sill and lamps
  o += `<path d="M126 520H834L848 552H112z" fill="url(#${id}m)"/><path d="M180 536H780" stroke="#4a4e55" stroke-width="5" stroke-dasharray="1 13"/><path d="M0 250Q70 246 92 262L96 372Q60 384 0 380zM960 250Q890 246 868 262L864 372Q900 384 960 380z" fill="#a30f19" stroke="#2a0508" stroke-width="3"/><path d="M0 272Q50 268 78 278V350M960 272Q910 268 882 278V350" fill="none" stroke="#ff7468" stroke-width="6"/><path d="M0 596Q480 618 960 596" fill="none" stroke="${up(0.6)}" stroke-width="3" opacity=".6"/>`
  return cover(defs, o, width, height)
}
