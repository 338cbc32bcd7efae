/*
 * Draws on a mounted signature pad with simulated fingers, then judges it by the pixels of its
 * canvas and by the picture that a confirm hands over. mountPad gives each test a fresh pad with
 * its buttons and a way to write and export, and hasInk reads the canvas back. A line has to be
 * written before an export, since a pad without ink confirms no picture.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { dragFinger, mount } from '@/testing/mount'
import USignature from './u-signature.vue'
import type { SignatureExport } from './use-signature-pad'

async function mountPad(given: object = {}) {
  const onConfirm = vi.fn<(picture: SignatureExport) => void>()
  const { host, props } = mount(USignature, {
    ...{ width: 300, height: 150, enableHistory: true, onConfirm },
    ...given,
  })
  const canvas = host.querySelector('canvas')!
  // The pad ignores touches until its canvas is open, so no test may write before the width in
  // device pixels is there.
  await expect.poll(() => canvas.width).toBe(300 * devicePixelRatio)
  const [undo, redo, clear, confirm] = host.querySelectorAll('button')
  return {
    ...{ props, canvas, undo: undo!, redo: redo!, clear: clear! },
    /** A line across the pad, at this height. */
    write: (y: number) => dragFinger([20, y], [200, y]),
    async export() {
      await userEvent.click(confirm!)
      return onConfirm.mock.lastCall![0]
    },
  }
}

/** Whether the pad shows a line at this height. */
function hasInk(canvas: HTMLCanvasElement, y: number) {
  // Reads a column one device pixel wide at x = 80, which a line from write crosses on its way
  // from 20 to 200. An opaque background counts as ink too.
  const [x, height] = [80, 9].map((px) => px * devicePixelRatio)
  const { data } = canvas
    .getContext('2d')!
    .getImageData(x!, y * devicePixelRatio - height! / 2, 1, height!)
  return data.some((part) => part > 0)
}

test.each([{ pressure: false }, { pressure: true }])(
  'only what is written can be confirmed, not a tap ($pressure)',
  async ({ pressure }) => {
    const pad = await mountPad({ pressure })
    await dragFinger([50, 50], [50, 50])
    const nothing = { success: false, tempFilePath: '', width: 0, height: 0 }
    expect(await pad.export()).toEqual(nothing)

    await pad.write(50)
    const { tempFilePath, ...rest } = await pad.export()
    expect(rest).toEqual({ success: true, width: pad.canvas.width, height: pad.canvas.height })
    expect(tempFilePath).toMatch(/^data:image\/png/)

    await userEvent.click(pad.clear)
    expect(await pad.export()).toEqual(nothing)
  },
)

test.each([
  { name: 'beside the sheet', thumb: [380, 400] as const },
  { name: 'on the sheet', thumb: [250, 120] as const },
])('a hand that rests $name takes nothing from the signature', async ({ thumb }) => {
  const pad = await mountPad({ exportScale: 2 })
  await dragFinger([20, 50], [200, 50], { thumb })
  expect((await pad.export()).success).toBe(true)
  // The larger picture was drawn anew from what was kept.
  expect(hasInk(pad.canvas, 50)).toBe(true)
})

test('a redo brings back what the last undo took', async () => {
  const { canvas, write, undo, redo } = await mountPad({ step: 2 })
  const shown = () => [30, 60, 90].map((y) => hasInk(canvas, y))
  for (const y of [30, 60, 90]) await write(y)
  // Steps of 2 over three lines: the first undo takes 60 and 90, the second only 30, as no more is
  // left. The redos return these groups in reverse order.
  await userEvent.click(undo)
  expect(shown()).toEqual([true, false, false])
  await userEvent.click(undo)
  expect(shown()).toEqual([false, false, false])
  await userEvent.click(redo)
  expect(shown()).toEqual([true, false, false])
  await userEvent.click(redo)
  expect(shown()).toEqual([true, true, true])

  await userEvent.click(undo)
  // A new stroke empties what the undos kept, so there is nothing left to redo.
  await write(120)
  expect(redo.disabled).toBe(true)
})

test('a sheet that becomes narrower takes the signature along whole', async () => {
  const { canvas, props, write } = await mountPad()
  await write(120)
  props.width = 150
  // The sheet shrinks to 150 / 300 = 0.5, so the line at 120 moves to 60 and ends at x = 100,
  // still across the column that hasInk reads.
  await expect.poll(() => hasInk(canvas, 60)).toBe(true)
  expect(hasInk(canvas, 120)).toBe(false)
})

test('a larger picture leaves the pad as it was', async () => {
  const pad = await mountPad({ exportScale: 2, backgroundColor: '#fff' })
  await pad.write(50)
  // An export at scale 2 opens the canvas with the same id, so the pad has to be opened and drawn
  // again afterwards, background included.
  const before = pad.canvas.toDataURL()
  const { width, height } = await pad.export()
  expect([width, height]).toEqual([600, 300].map((px) => px * devicePixelRatio))
  expect(pad.canvas.toDataURL()).toBe(before)
})

test.each([
  { backgroundColor: '#fff', filled: true },
  { backgroundColor: '#ffffff00', filled: false },
  { backgroundColor: undefined, filled: false },
])(
  'a background of $backgroundColor fills the pad: $filled',
  async ({ backgroundColor, filled }) => {
    const { canvas } = await mountPad({ backgroundColor })
    expect(hasInk(canvas, 20)).toBe(filled)
  },
)
