/**
 * Draws a captcha as an SVG picture and returns it as a data address. Every character is stored as
 * strokes, lists of points joined by straight lines, which are scaled, shaken a little, turned and
 * coloured at random, so no two pictures of one answer need be alike. The module keeps no state
 * and does not choose the answer, which the caller passes in capitals and figures, since the
 * strokes are found by exact character.
 */
type Stroke = [x: number, y: number][]

// prettier-ignore
/** Each character as strokes on a field of 4 × 6. */
const STROKES: Record<string, Stroke[]> = {
  '0': [[[1, 0], [3, 0], [4, 1.4], [4, 4.6], [3, 6], [1, 6], [0, 4.6], [0, 1.4], [1, 0]], [[0.6, 5], [3.4, 1]]],
  '1': [[[0.8, 1.4], [2, 0], [2, 6]], [[0.8, 6], [3.2, 6]]],
  '2': [[[0, 1], [1, 0], [3, 0], [4, 1], [4, 2], [0, 6], [4, 6]]],
  '3': [[[0, 0], [4, 0], [2, 2.5], [4, 4], [3, 6], [0, 6]]],
  '4': [[[3, 6], [3, 0], [0, 4], [4, 4]]],
  '5': [[[4, 0], [0.5, 0], [0, 2.6], [3, 2.4], [4, 4], [3, 6], [0, 6]]],
  '6': [[[4, 0], [1, 1], [0, 4], [1, 6], [3, 6], [4, 4.4], [3, 3], [0.2, 3.6]]],
  '7': [[[0, 0], [4, 0], [1.4, 6]]],
  '8': [[[2, 2.8], [0.4, 1.4], [2, 0], [3.6, 1.4], [2, 2.8], [0, 4.4], [2, 6], [4, 4.4], [2, 2.8]]],
  '9': [[[3.8, 2.4], [1, 3], [0, 1.6], [1, 0], [3, 0], [4, 1.6], [3, 6]]],
  A: [[[0, 6], [2, 0], [4, 6]], [[0.7, 4], [3.3, 4]]],
  B: [[[0, 3], [3, 3], [4, 4.5], [3, 6], [0, 6], [0, 0], [2.8, 0], [3.6, 1.5], [2.8, 3]]],
  C: [[[4, 1], [3, 0], [1, 0], [0, 1.4], [0, 4.6], [1, 6], [3, 6], [4, 5]]],
  D: [[[0, 0], [0, 6], [2.4, 6], [4, 4.4], [4, 1.6], [2.4, 0], [0, 0]]],
  E: [[[4, 0], [0, 0], [0, 6], [4, 6]], [[0, 3], [3, 3]]],
  F: [[[4, 0], [0, 0], [0, 6]], [[0, 3], [3, 3]]],
  G: [[[4, 1], [3, 0], [1, 0], [0, 1.4], [0, 4.6], [1, 6], [4, 6], [4, 3.4], [2.4, 3.4]]],
  H: [[[0, 0], [0, 6]], [[4, 0], [4, 6]], [[0, 3], [4, 3]]],
  I: [[[2, 0], [2, 6]]],
  J: [[[4, 0], [4, 4.6], [3, 6], [1, 6], [0, 4.8]]],
  K: [[[0, 0], [0, 6]], [[4, 0], [0, 3.4]], [[1.2, 2.6], [4, 6]]],
  L: [[[0, 0], [0, 6], [4, 6]]],
  M: [[[0, 6], [0.4, 0], [2, 3.6], [3.6, 0], [4, 6]]],
  N: [[[0, 6], [0, 0], [4, 6], [4, 0]]],
  O: [[[1, 0], [3, 0], [4, 1.4], [4, 4.6], [3, 6], [1, 6], [0, 4.6], [0, 1.4], [1, 0]]],
  P: [[[0, 6], [0, 0], [3, 0], [4, 1.5], [3, 3.2], [0, 3.2]]],
  Q: [[[1, 0], [3, 0], [4, 1.4], [4, 4.6], [3, 6], [1, 6], [0, 4.6], [0, 1.4], [1, 0]], [[2.4, 4], [4.4, 6.6]]],
  R: [[[0, 6], [0, 0], [3, 0], [4, 1.5], [3, 3], [0, 3]], [[2, 3], [4, 6]]],
  S: [[[4, 1], [3, 0], [1, 0], [0, 1.5], [1, 2.8], [3, 3.2], [4, 4.5], [3, 6], [1, 6], [0, 5]]],
  T: [[[0, 0], [4, 0]], [[2, 0], [2, 6]]],
  U: [[[0, 0], [0, 4.6], [1, 6], [3, 6], [4, 4.6], [4, 0]]],
  V: [[[0, 0], [2, 6], [4, 0]]],
  W: [[[0, 0], [0.8, 6], [2, 2.4], [3.2, 6], [4, 0]]],
  X: [[[0, 0], [4, 6]], [[4, 0], [0, 6]]],
  Y: [[[0, 0], [2, 3], [4, 0]], [[2, 3], [2, 6]]],
  Z: [[[0, 0], [4, 0], [0, 6], [4, 6]]],
}

/** Without those that people mix up, such as 0 and O. */
export const CAPTCHA_CHARACTERS = '23456789ACEFHKMNPRTXY'

/**
 * Room for four characters: they start near 13, 38, 63 and 88, and each is 16 wide, so the last
 * ends near 104.
 */
const WIDTH = 120
const HEIGHT = 44
const COLOURS = ['#1d3a6e', '#24407c', '#2b2f6b', '#17486b']

const between = (low: number, high: number) => low + Math.random() * (high - low)
/**
 * Needs a list with at least one item.
 */
const pick = <T>(items: T[]): T => items[Math.floor(Math.random() * items.length)]!

/** Draws a character as bent lines, so that the picture holds no text to be read out of it. */
function drawCharacter(character: string, index: number): string {
  // Characters stand 25 apart, give or take 2. At 24 high and starting 8 to 13 from the top, they
  // end by 37 of 44 before the turn.
  const place = `translate(${(13 + index * 25 + between(-2, 2)).toFixed(1)} ${between(8, 13).toFixed(1)})`
  // Turns about the point 8 12, the middle of a character of 16 × 24, so that it stays in its
  // place.
  const turn = `rotate(${between(-16, 16).toFixed(1)} 8 12)`
  // A character without strokes gives an empty path and leaves a gap in the picture.
  const lines = (STROKES[character] ?? []).map((stroke) =>
    stroke
      .map(([x, y], at) => {
        // Four units to each step of the field, so the corner 4, 6 lands near 16 24. Each point is
        // shaken on its own, even where two strokes meet, but by less than the width of a line.
        const point = [x * 4 + between(-0.7, 0.7), y * 4 + between(-0.7, 0.7)]
        // The first point of a stroke moves the pen and the others draw. This lets the strokes be
        // joined into one path without lines between them.
        return `${at ? 'L' : 'M'}${point.map((value) => value.toFixed(1)).join(' ')}`
      })
      .join(''),
  )
  return `<path transform="${place} ${turn}" stroke="${pick(COLOURS)}" d="${lines.join('')}"/>`
}

/**
 * One thin curve from the left edge to the right, bent towards a random height in the middle.
 */
const drawScratch = () =>
  `<path stroke="#8fa3c7" stroke-width="1" d="M0 ${between(6, 38).toFixed()}Q60 ${between(0, 44).toFixed()} 120 ${between(6, 38).toFixed()}"/>`

/** The picture of a captcha as the source of an image element. */
export function drawCaptcha(answer: string): string {
  // Painted in this order: the background, a scratch, the characters and another scratch, so that
  // one line runs beneath them and one across them.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" width="${WIDTH}" height="${HEIGHT}" fill="none" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"><path fill="#e7ecf5" d="M0 0h${WIDTH}v${HEIGHT}H0z"/>${drawScratch()}${[...answer].map(drawCharacter).join('')}${drawScratch()}</svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}
