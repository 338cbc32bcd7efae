/*
 * Drives the picker with real touch, mouse, wheel and key input and checks two things: the row
 * that stands in the band on screen, and the values told to the owner. A helper mounts two columns
 * of 24 and 60 rows, at x 100 and x 300 for the drags, and writes told values back as an owner
 * would. Runs take time, so results are polled, while a plain wait comes before checking that
 * nothing more was told.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { startTouch } from '@/platform/touch'
import { dragFinger, dragMouse, mount, wait } from '@/testing/mount'
import UPickerView from './u-picker-view.vue'

startTouch()

/**
 * Each value equals its row number, so texts in the band, told values and row indexes can be
 * compared directly.
 */
const range = (count: number) => Array.from({ length: count }, (_, i) => i)
/** The middle of the band, in px of the screen. */
const BAND_Y = 132

/**
 * Handlers in `given` replace the defaults, and with them the recording in `told` and the writing
 * back. `row` counts through the items of all columns, so a plain row number reaches the first
 * column only.
 */
async function showPicker(given: Record<string, unknown> = {}) {
  const told: unknown[][] = []
  const ended = vi.fn()
  const { host, props } = mount(UPickerView, {
    modelValue: [10, 30] as unknown[],
    columns: [range(24), range(60)] as unknown[],
    'onUpdate:modelValue': (values: unknown[]) => {
      told.push(values)
      props.modelValue = values
    },
    onPickend: ended,
    ...given,
  })
  const columns = [...host.querySelectorAll<HTMLElement>('.u-picker-view__roller')]
  const row = (index: number) => host.querySelectorAll('.u-picker-view__item')[index]!
  /** What stands in the band of each column. */
  const inBand = () =>
    [...host.querySelectorAll('.u-picker-view__roller')].map((column) => {
      const { left, width } = column.getBoundingClientRect()
      return document.elementFromPoint(left + width / 2, BAND_Y)!.textContent.trim()
    })
  await wait(50)
  return { props, told, ended, inBand, columns, row }
}

test('starts on its values, and goes where it is set at once', async () => {
  const { props, told, inBand } = await showPicker()
  expect(inBand()).toEqual(['10', '30'])
  props.modelValue = [23, 0]
  await nextTick()
  await nextTick()
  expect(inBand()).toEqual(['23', '0'])
  await wait(300)
  expect(told).toEqual([])
})

test('a finger drags a column, which comes to rest on a row and tells it once', async () => {
  const { told, ended, inBand } = await showPicker()
  await wait(50)
  // Two rows and a bit.
  await dragFinger([100, 200], [100, 95], { steps: 10, rest: 200 })
  // 105 px over rows of 44 px is 2.39 rows, which rounds to 2: from 10 to 12.
  await expect.poll(() => told).toEqual([[12, 30]])
  expect(inBand()).toEqual(['12', '30'])
  await wait(300)
  expect(ended).toHaveBeenCalledOnce()
})

test('a fling turns the column on until a finger stops it', async () => {
  const { told, inBand } = await showPicker({ modelValue: [0, 0] })
  const dragged = 160 / 44
  await dragFinger([300, 220], [300, 60], { steps: 4 })
  // The finger itself covers 160 / 44 = 3.6 rows; two rows more can only come from the roller
  // running on.
  await expect.poll(() => Number(inBand()[1])).toBeGreaterThan(dragged + 2)
  let stoppedAt = 0
  await dragFinger([300, 130], [300, 130], {
    steps: 1,
    rest: 300,
    whileDown: () => (stoppedAt = Number(inBand()[1])),
  })
  await expect.poll(() => told.length).toBe(1)
  // Stopped between two rows it may come to rest on either.
  expect(Math.abs((told[0]![1] as number) - stoppedAt)).toBeLessThanOrEqual(1)
})

test('a mouse drags it, its wheel turns it row by row, and a click picks a row', async () => {
  const { told, inBand, columns, row } = await showPicker()
  await dragMouse([100, 200], [100, 95], { steps: 10, rest: 200 })
  await expect.poll(() => told).toEqual([[12, 30]])

  // Emptied in place, because the update handler goes on pushing into this same array.
  told.length = 0
  const before = Number(inBand()[0])
  await userEvent.wheel(columns[0]!, { delta: { y: 100 } })
  await expect.poll(() => told.length).toBe(1)
  // A delta of 100 is 2.27 rows, yet one wheel event steps a single row and drops the remainder.
  expect(inBand()[0]).toBe(String(before + 1))

  await userEvent.click(row(15))
  await expect.poll(() => inBand()[0]).toBe('15')
  await expect.poll(() => told.length).toBe(2)
})

test('arrow keys turn it by a row', async () => {
  const { told, columns } = await showPicker()
  columns[0]!.focus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.poll(() => told).toEqual([[11, 30]])
  await userEvent.keyboard('{ArrowUp}')
  await expect.poll(() => told.at(-1)).toEqual([10, 30])
})

test('a column that has lost the row it runs to comes to rest on its last one', async () => {
  // This handler never writes `modelValue`, which stays at [0, 27]. It takes rows 28 to 30 away
  // once the first column tells its move, while End has sent the second one to row 30.
  const { props, ended, inBand, columns } = await showPicker({
    modelValue: [0, 27],
    columns: [range(2), range(31)],
    'onUpdate:modelValue': () => (props.columns = [range(2), range(28)]),
  })
  columns[0]!.focus()
  await userEvent.keyboard('{ArrowDown}')
  columns[1]!.focus()
  await userEvent.keyboard('{End}')
  await expect.poll(() => ended.mock.calls.length).toBe(2)
  await expect.poll(() => inBand()[1]).toBe('27')
})

test('no way leads onto a row that cannot be picked', async () => {
  const options = range(9).map((value) => ({ value, disabled: value === 4 || value === 5 }))
  const { told, inBand, columns, row } = await showPicker({ columns: options, modelValue: [3] })
  await userEvent.click(row(5), { force: true })
  // 95 px is 2.16 rows, which from row 3 would bring the disabled row 5 into the band.
  await dragFinger([100, 200], [100, 105], { steps: 10, rest: 200 })
  await wait(300)
  expect(inBand()).toEqual(['3'])
  expect(told).toEqual([])
  columns[0]!.focus()
  await userEvent.keyboard('{ArrowDown}')
  // The step from 3 passes over 4 and 5, so a single key press lands on 6.
  await expect.poll(() => told).toEqual([[6]])
})

test('what the owner answers leaves a flung column turning, what it sets later stops it', async () => {
  const { props, told, inBand } = await showPicker({
    modelValue: [0, 0],
    'onUpdate:modelValue': (values: unknown[]) => {
      told.push(values)
      // Only the first answer asks for 59, and it comes while the second column is still turning.
      // A value below 30 told next shows that the fling kept its own goal.
      props.modelValue = [values[0], told.length === 1 ? 59 : values[1]]
    },
  })
  await dragFinger([100, 200], [100, 100], { steps: 10 })
  await dragFinger([300, 220], [300, 60], { steps: 4 })
  await expect.poll(() => told.length).toBe(2)
  expect(told[1]![1]).toBeLessThan(30)

  await dragFinger([300, 60], [300, 220], { steps: 4 })
  props.modelValue = [7, 7]
  // Longer than the longest run, which counts as rested after 0.6 of 1000 ms, so a late third
  // update would be seen.
  await wait(800)
  expect(inBand()).toEqual(['7', '7'])
  expect(told.length).toBe(2)
})
