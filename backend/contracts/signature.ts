import { Resvg } from '@resvg/resvg-js'
import { refusal } from '../core/failures'
import { spread } from '../core/lists'

const WIDTH = 480
const HEIGHT = 160
export const PNG_URL = 'data:image/png;base64,'

/**
 * A pad has 0.7 million on a tablet, and up to 4.6 in a browser that shows everything five times as large. A small file
 * can claim more, and nobody else is served while it is opened.
 */
const MOST_PIXELS = 5_000_000

const draw = (content: string) =>
  new Resvg(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" width="${WIDTH}" height="${HEIGHT}">${content}</svg>`,
    { font: { loadSystemFonts: false } },
  ).render()

function pixelCount(png: string): number {
  const header = Buffer.from(png.slice(0, 48), 'base64')
  return header.length < 24 ? Infinity : header.readUInt32BE(16) * header.readUInt32BE(20)
}

/** The drawing of a signature pad as a small PNG in base64, drawn anew so that the PDF writer gets nothing odd. */
export function readSignature(dataUrl: string): string {
  const png = dataUrl.startsWith(PNG_URL) ? dataUrl.slice(PNG_URL.length) : ''
  const isReadable = /^[\w+/]+=*$/.test(png) && pixelCount(png) <= MOST_PIXELS
  const picture = isReadable
    ? draw(`<image href="${PNG_URL}${png}" width="${WIDTH}" height="${HEIGHT}"/>`)
    : undefined
  if (!picture?.pixels.some(Boolean))
    throw refusal('请先手写签名', 'Please sign by hand first', 'Сначала распишитесь от руки')
  return picture.asPng().toString('base64')
}

/** The handwriting of a simulated person, as a PNG in base64: a line that swings up and down on its way. */
export function drawSignature(userId: number): string {
  const turns = Array.from({ length: 9 }, (_, index) => {
    const reach = 12 + spread(`${userId}/${index}`, 50)
    return [30 + index * 46, HEIGHT / 2 + (index % 2 ? reach : -reach)] as const
  })
  const curves = turns.slice(1).map(([x, y], index) => {
    const [lastX, lastY] = turns[index]!
    return `Q${lastX} ${lastY} ${(lastX + x) / 2} ${(lastY + y) / 2}`
  })
  const line = `<path d="M20 80${curves.join('')}" fill="none" stroke="#1d2a44" stroke-width="5" stroke-linecap="round"/>`
  return draw(line).asPng().toString('base64')
}
