/*
 * Drives the picker in a browser with finger drags and reads back what it reports and which
 * options are selected. `showPicker` plays the owner: it notes each report in `told` and hands the
 * value back, so the columns are drawn again for it.
 */
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { setLocale } from '@/locale/locale'
import { dragFinger, mount, wait } from '@/testing/mount'
import { DEFAULT_MIN_DATE, type DatetimeValue } from './datetime-columns'
import UDatetimePickerView from './u-datetime-picker-view.vue'

const day = (year: number, month: number, date: number) => new Date(year, month - 1, date).getTime()

async function showPicker(given: object, start?: number) {
  const value = ref<DatetimeValue | undefined>(start)
  const told: unknown[] = []
  const tell = (picked: DatetimeValue) => {
    told.push(picked)
    value.value = picked
  }
  const { host } = mount(() =>
    h(UDatetimePickerView, { ...given, modelValue: value.value, 'onUpdate:modelValue': tell }),
  )
  // Leaves time for the report that the picker makes by itself when it has no value.
  await wait(50)
  const inBand = () =>
    [...host.querySelectorAll('[aria-selected="true"]')].map((option) => option.textContent.trim())
  return { host, told, inBand }
}

test('without a value it gives the earliest day, once', async () => {
  const { told, inBand } = await showPicker({ type: 'date' })
  expect(told).toEqual([DEFAULT_MIN_DATE])
  // The year is left out because the default limit moves with the current year; its day is always
  // 1 January.
  expect(inBand().slice(1)).toEqual(['01', '01'])
})

test('from the 31st to February it comes to the last day, and a day flung meanwhile stays as flung', async () => {
  const { told, inBand } = await showPicker({ type: 'date' }, day(2025, 1, 31))
  // The drag moves the month column from 01 to 02. February 2025 has no 31st, so the day becomes
  // min(31, 28) = 28.
  await dragFinger([195, 160], [195, 108], { steps: 6, rest: 150 })
  await expect.poll(() => told).toEqual([day(2025, 2, 28)])
  expect(inBand()).toEqual(['2025', '02', '28'])

  // The month is still running on when the day column is flung the other way.
  await dragFinger([195, 160], [195, 108], { steps: 6 })
  await dragFinger([325, 80], [325, 200], { steps: 4 })
  await expect.poll(() => told.length).toBe(3)
  const end = new Date(told.at(-1) as number)
  // Months count from 0 here, so above 1 means March or later. A day below 26 shows that the fling
  // from 28 was kept.
  expect(end.getMonth()).toBeGreaterThan(1)
  expect(end.getDate()).toBeLessThan(26)
})

test('a screen reader hears what each column holds, in the language of the app', async () => {
  await setLocale('ru')
  const { host } = await showPicker({ type: 'time' })
  const names = [...host.querySelectorAll('[role=listbox]')].map((column) => column.ariaLabel)
  expect(names).toEqual(['час', 'минута'])
})
