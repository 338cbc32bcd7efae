/*
 * Draws a sheet of paper, a receipt or a licence, filled with invented details and marked SAMPLE.
 * The content is laid out on a fixed sheet of 760 by 480 and collected as text; only the closing
 * step scales, tilts and centres it in the requested size. One random sequence supplies all the
 * values in the order they are drawn, so an extra draw in the middle changes everything after it
 * for the same seed.
 */
import { BODIES } from './car-bodies.js'
import { fill, line, linear, n, prefix, random } from './svg.js'

/**
 * An obviously made-up scan: a vehicle licence, or a bank receipt.
 * @param {{kind?: "licence"|"receipt", seed?: string|number, width?: number, height?: number}} options
 */
export function documentPicture({ kind = 'licence', seed = 1, width = 900, height = 640 } = {}) {
  const rnd = random(seed + kind)
  const id = prefix(['paper', kind, seed])
  const digits = (m) => Array.from({ length: m }, () => Math.floor(rnd() * 10)).join('')
  // I, O and Q are left out, and the factor 23 must match the length of the alphabet.
  const letters = (m) =>
    Array.from({ length: m }, () => 'ABCDEFGHJKLMNPRSTUVWXYZ'[Math.floor(rnd() * 23)]).join('')
  const pick = (a) => a[Math.floor(rnd() * a.length)]
  // Years run from 2020 to 2025, months from 01 to 09 and days from 10 to 27, so no padding is
  // needed and each day exists in every month.
  const date = `20${20 + Math.floor(rnd() * 6)}-0${1 + Math.floor(rnd() * 9)}-${10 + Math.floor(rnd() * 18)}`
  // Any kind that matches none of these word parts becomes a licence.
  const receipt = /rec|bank|pay|transfer|slip/i.test(kind)
  const ink = receipt ? '#23406b' : '#2c5a52'
  // The text goes in unescaped, so it must not contain characters such as < or &.
  const t = (x, y, s, text, more = '') =>
    `<text x="${x}" y="${y}" font-size="${s}" ${more}>${text}</text>`
  let o = ''
  if (receipt) {
    o +=
      `<path d="M0 0H760V84H0z" fill="${ink}"/><path d="M40 58V32l16-10 16 10v26z" fill="#fff"/><path d="M50 36v22M56 36v22M62 36v22" stroke="${ink}" stroke-width="3"/>` +
      t(92, 52, 25, 'TRANSFER RECEIPT', 'fill="#fff" font-weight="700" letter-spacing="1"') +
      t(724, 52, 16, 'No. ' + digits(10), 'fill="#fff" text-anchor="end"')
    const rows = [
      ['Date', date],
      ['Payer', 'Sample Buyer Ltd.'],
      ['Account', '**** **** ' + digits(4)],
      ['Payee', 'Sample Motors Trading'],
      ['Account', '**** **** ' + digits(4)],
      ['Purpose', 'Order payment ' + letters(2) + '-' + digits(5)],
    ]
    // Six rows at steps of 44 put the last rule at 128 + 5 * 44 + 14 = 362, above the status bar
    // at 392. A seventh would run into the bar.
    rows.forEach(([a, v], i) => {
      const y = 128 + i * 44
      o +=
        t(40, y, 16, a, 'fill="#7a818c"') +
        t(190, y, 19, v, 'fill="#22262d"') +
        `<path d="M40 ${y + 14}H720" stroke="#d9dde3"/>`
    })
    o +=
      `<path d="M40 392H720V456H40z" fill="#eaf0f8"/>` +
      t(60, 432, 18, 'Status', `fill="${ink}"`) +
      // One drawing serves orders of any sum.
      t(700, 434, 30, 'TRANSFERRED', `fill="${ink}" font-weight="700" text-anchor="end"`)
    o += `<g transform="translate(610 300) rotate(-14)" fill="none" stroke="#c23a3a" opacity=".6"><circle r="54" stroke-width="4"/><circle r="44" stroke-width="1.5"/><path d="M-30-17H30M-30 15H30" stroke-width="2"/><text y="5" font-size="17" font-weight="700" text-anchor="middle" fill="#c23a3a" stroke="none">SAMPLE</text></g>`
  } else {
    // Each wave has four arcs of 190, which add up to the sheet's width of 760. They come before
    // the header and the rows, which then lie on top.
    for (let i = 0; i < 9; i++)
      o += `<path d="M0 ${60 + i * 46}q95-70 190 0t190 0 190 0 190 0" fill="none" stroke="${ink}" stroke-opacity=".13" stroke-width="1.4"/>`
    o +=
      `<path d="M0 0H760V70H0z" fill="${ink}"/>` +
      t(
        380,
        46,
        27,
        'VEHICLE LICENCE',
        'fill="#fff" font-weight="700" text-anchor="middle" letter-spacing="5"',
      )
    // The VIN has the usual 17 characters, 6 + 3 + 8, and its first six show that it is made up.
    const rows = [
      ['Plate', letters(2) + ' ' + digits(5)],
      ['Type', pick(['Passenger car', 'Sport utility', 'Light van'])],
      ['Owner', 'Sample Person'],
      ['VIN', 'SAMPLE' + letters(3) + digits(8)],
      ['Engine No.', letters(2) + digits(7)],
      ['Registered', date],
      ['Issued', date],
    ]
    rows.forEach(([a, v], i) => {
      const y = 116 + i * 48
      o +=
        t(40, y, 15, a, `fill="${ink}"`) +
        t(160, y, 20, v, 'fill="#20252a" font-family="Courier New,monospace" font-weight="700"') +
        `<path d="M154 ${y + 9}H${i < 4 ? 470 : 470}" stroke="${ink}" stroke-opacity=".45"/>`
    })
    // The roof line is closed with a plain z, which gives a straight underside; asking line() to
    // close it would treat the ends as part of a smooth loop. The wheel positions are written out
    // here, so a change to the sedan's wheels has to be repeated.
    o += `<path d="M500 100H724V250H500z" fill="#dbe5e2" stroke="${ink}" stroke-opacity=".5"/><g transform="translate(516 214) scale(.4)" fill="#54635f">${fill(line(BODIES.sedan.top) + 'z', '#54635f')}<circle cx="91" cy="-30" r="36" fill="#29302e"/><circle cx="377" cy="-30" r="36" fill="#29302e"/>${fill(line(BODIES.sedan.glass, true), '#dbe5e2')}</g>`
    o += `<g transform="translate(612 350) rotate(8)" fill="none" stroke="#b8383a" opacity=".65"><path d="M-66-30H66V30H-66z" stroke-width="4"/><path d="M-59-23H59V23H-59z" stroke-width="1.4"/><text y="9" font-size="25" font-weight="700" text-anchor="middle" fill="#b8383a" stroke="none" letter-spacing="1">SAMPLE</text></g>`
  }
  // The sheet takes up at most 90% of either side: for 900 by 640 the width decides, with 810 /
  // 760 = 1.066 against 1.2.
  const k = Math.min((width * 0.9) / 760, (height * 0.9) / 480)
  // Transforms apply from right to left: the sheet's centre moves to the origin, is scaled and
  // tilted by up to 1.5 degrees, then goes to the middle of the picture. The large SAMPLE follows
  // the content so that nothing covers it.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"><defs>${linear(
      id,
      [0, 0, 760, 480],
      [
        [0, '#fbfbf8'],
        [0.6, '#f3f3ee'],
        [1, '#dfdfd8'],
      ],
    )}</defs><path d="M0 0H${width}V${height}H0z" fill="#2a2c31"/>` +
    `<g transform="translate(${n(width / 2)} ${n(height / 2)}) rotate(${n(rnd() * 3 - 1.5)}) scale(${k.toFixed(3)}) translate(-380 -240)" font-family="Arial,Helvetica,sans-serif"><path d="M6 8H768V490H6z" fill="#000" fill-opacity=".35"/><path d="M0 0H760V480H0z" fill="url(#${id})"/>${o}` +
    `<text x="380" y="300" font-size="150" font-weight="700" text-anchor="middle" fill="#c0392b" fill-opacity=".2" transform="rotate(-20 380 250)" letter-spacing="10">SAMPLE</text></g></svg>`
  )
}
