import PDFDocument from 'pdfkit'
import type { Weight } from './fonts'
import { directionAtEnd, runsOf } from './text-runs'

const PAGE = { width: 595.28, height: 841.89 }
const MARGIN = 52
const TOP = 36
const BOTTOM = PAGE.height - 46
export const TEXT_WIDTH = PAGE.width - 2 * MARGIN

/** From the top of a line to where its letters stand, for one point of size: the same in every font. */
const ASCENT = 1.16

const INK = '#1c2230'
export const FAINT = '#6b7280'
const SEAL = '#c8102e'

export interface Cell {
  text: string
  width?: number
  size?: number
  weight?: Weight
  colour?: string
  align?: 'left' | 'right' | 'center'
}

/** Pieces between which a line may end: words, and Chinese characters with the signs that belong to them. */
const PIECES =
  /[（《“]*[\u2e80-\u9fff][\u3001\u3002，；：！？）》”]*|[^\s\u2e80-\u9fff（《]+\s*|\s+|./gu

/** Writes A4 pages from top to bottom, Chinese, Latin and Cyrillic side by side. */
export function createWriter(title: string, footer: string) {
  const doc = new PDFDocument({ size: 'A4', margin: 0, bufferPages: true, info: { Title: title } })
  let y = TOP
  /** Nothing is drawn while the height of something is found out. */
  let isMeasuring = false

  const useFont = (font: object, size: number) =>
    // The writer also takes a font that is open already, which its types do not tell.
    doc.font(font as Buffer, size)

  const widthOf = (text: string, { size = 10, weight = 'Regular' }: Cell) =>
    runsOf(text, weight).reduce(
      (width, run) => width + useFont(run.font, size).widthOfString(run.text),
      0,
    )

  function breakLines(cell: Cell, width: number): string[] {
    const lines: string[] = []
    for (const paragraph of cell.text.split('\n')) {
      let line = ''
      // Each piece is measured once: a long name without a blank would hold everybody up otherwise.
      let taken = 0
      // A word that no line has room for, as a link, ends wherever the line does.
      const pieces = (paragraph.match(PIECES) ?? []).flatMap((piece) =>
        widthOf(piece.trimEnd(), cell) > width ? [...piece] : piece,
      )
      for (const piece of pieces) {
        if (line && taken + widthOf(piece.trimEnd(), cell) > width) {
          lines.push(line.trimEnd())
          line = directionAtEnd(line) + piece.trimStart()
          taken = widthOf(line, cell)
        } else {
          line += piece
          taken += widthOf(piece, cell)
        }
      }
      lines.push(line)
    }
    return lines
  }

  function writeLine(text: string, x: number, top: number, cell: Cell): void {
    const { size = 10, weight = 'Regular', colour = INK } = cell
    const options = { lineBreak: false, baseline: 'alphabetic' } as const
    for (const run of runsOf(text, weight)) {
      useFont(run.font, size).fillColor(colour)
      doc.text(run.text, x, top + size * ASCENT, options)
      x += doc.widthOfString(run.text)
    }
  }

  const lineHeight = ({ size = 10 }: Cell) => size * 1.45

  /** Starts a new page when so much does not fit on this one. */
  function makeRoom(height: number): void {
    if (isMeasuring || y + height <= BOTTOM) return
    doc.addPage()
    y = TOP
  }

  /** Writes what belongs together on one page. */
  function together(write: () => void): void {
    const top = y
    isMeasuring = true
    write()
    isMeasuring = false
    const height = y - top
    y = top
    makeRoom(height)
    write()
  }

  /** Texts side by side; those without a width share what is left. */
  function row(...cells: Cell[]): void {
    const open = cells.filter(({ width }) => width === undefined).length
    const taken = cells.reduce((sum, { width = 0 }) => sum + width, 0)
    const columns = cells.map((cell) => {
      const width = cell.width ?? (TEXT_WIDTH - taken) / open
      return { cell, width, lines: breakLines(cell, width - 8) }
    })
    const height = Math.max(...columns.map(({ cell, lines }) => lines.length * lineHeight(cell)))
    makeRoom(height)
    let x = MARGIN
    for (const { cell, width, lines } of isMeasuring ? [] : columns) {
      lines.forEach((line, index) => {
        const room = width - widthOf(line, cell)
        const indent = { left: 0, center: room / 2, right: room }[cell.align ?? 'left']
        writeLine(line, x + indent, y + index * lineHeight(cell), cell)
      })
      x += width
    }
    y += height
  }

  return {
    row,
    together,
    space: (height: number) => void (y += height),
    rule() {
      doc
        .moveTo(MARGIN, y)
        .lineTo(PAGE.width - MARGIN, y)
        .lineWidth(0.6)
        .stroke('#c9ced8')
      y += 6
    },
    /** Puts a picture over the text at this height. */
    image(png: Buffer, x: number, width: number) {
      if (!isMeasuring) doc.image(png, MARGIN + x, y, { width })
    },
    /** Stamps a firm's round seal, its name along the edge. */
    stamp(name: string, x: number) {
      if (isMeasuring) return
      const [centre, middle, radius] = [MARGIN + x, y + 34, 46]
      const letters = [...name]
      const step = Math.min(24, 270 / letters.length)
      doc
        .save()
        .opacity(0.75)
        .strokeColor(SEAL)
        .lineWidth(2.2)
        .circle(centre, middle, radius)
        .stroke()
      const star = Array.from({ length: 10 }, (_, index) => {
        const angle = (index * Math.PI) / 5 - Math.PI / 2
        const reach = index % 2 ? 5.5 : 14
        return [centre + reach * Math.cos(angle), middle + reach * Math.sin(angle)] as [
          number,
          number,
        ]
      })
      doc.polygon(...star).fill(SEAL)
      const size = Math.min(10, step * 0.62)
      letters.forEach((letter, index) => {
        doc.save().rotate((index - (letters.length - 1) / 2) * step, { origin: [centre, middle] })
        const cell = { text: letter, size, colour: SEAL, weight: 'Bold' as const }
        writeLine(letter, centre - widthOf(letter, cell) / 2, middle - radius + 4, cell)
        doc.restore()
      })
      doc.restore()
    },
    end(): Buffer {
      const { count } = doc.bufferedPageRange()
      for (let page = 0; page < count; page++) {
        doc.switchToPage(page)
        const cell = { text: '', size: 8, colour: FAINT }
        writeLine(`${footer}  ·  ${page + 1} / ${count}`, MARGIN, PAGE.height - 36, cell)
      }
      doc.end()
      // All of it is there by now, which lets a document be stored with the change that it belongs to.
      const pieces: Buffer[] = []
      for (let piece = doc.read(); piece; piece = doc.read()) pieces.push(piece as Buffer)
      return Buffer.concat(pieces)
    },
  }
}

export type Writer = ReturnType<typeof createWriter>
