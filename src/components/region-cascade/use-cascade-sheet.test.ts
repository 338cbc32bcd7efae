/*
 * Checks how the cascade sheet moves between its list of levels and the options of one level. A
 * fake owner stores picks in a reactive array and holds back the promise of `onPicked` until
 * `settle` runs, so a test can look at the sheet before and after the wait. Each test makes its
 * own owner, so no picks carry over.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import type { CascadeValue } from './cascade'
import { useCascadeSheet } from './use-cascade-sheet'

const LEVELS = ['country', 'province', 'city'].map((key) => ({
  key,
  label: key,
  ph: `pick ${key}`,
}))

/** An owner whose province options come when the test says so; a city needs a province. */
function makeOwner(picked: CascadeValue[] = []) {
  const values = reactive([...picked])
  const loads: ((loaded?: unknown) => void)[] = []
  const has = (key: string) => values.some((value) => value.key === key)
  const sheet = useCascadeSheet({
    levels: () => LEVELS,
    title: () => 'Address',
    pickTitle: (_, label) => `Select ${label}`,
    searchHint: (_, label) => `Search ${label}`,
    picked: () => values,
    optionsFor: (key) => ({
      options: [{ value: `${key}-1`, label: key }],
      disabled: key === 'city' && !has('province'),
    }),
    // The pick is in `values` before the promise is returned, so the sheet's computed texts change
    // while the wait goes on.
    onPicked: (key, code, text) => {
      values.push({ key, code, text })
      return new Promise((resolve) => loads.push(resolve))
    },
    searchable: false,
    separator: ' / ',
  })
  // Takes the waiting resolvers out of `loads`, so none runs twice, then yields so that the rest
  // of `onPick` runs before the next expectation.
  const settle = async () => {
    loads.splice(0).forEach((load) => load())
    await Promise.resolve()
    await Promise.resolve()
  }
  return { sheet, settle }
}

test('a pick shows at once and leads on to the next level when that is there; the last one closes', async () => {
  const { sheet, settle } = makeOwner()
  sheet.openSheet('country')
  expect([sheet.pickTitle.value, sheet.pickSearchHint.value]).toEqual(['Select country', ''])
  void sheet.onPick('ru', 'Russia')
  expect([sheet.valueText.value, sheet.pickValue.value]).toEqual(['Russia', 'ru'])
  expect(sheet.pickTitle.value).toBe('Select country')
  await settle()
  expect(sheet.pickTitle.value).toBe('Select province')

  void sheet.onPick('25', 'Primorye')
  await settle()
  void sheet.onPick('vvo', 'Vladivostok')
  await settle()
  expect([sheet.show.value, sheet.valueText.value]).toEqual([
    false,
    'Russia / Primorye / Vladivostok',
  ])
})

test('who goes back or picks again meanwhile is not led away', async () => {
  const { sheet, settle } = makeOwner()
  sheet.openSheet('country')
  void sheet.onPick('ru', 'Russia')
  // Going back empties the picking key. It no longer equals 'country' when the load settles, so
  // `leadOn` is not called.
  sheet.onBack()
  await settle()
  expect([sheet.show.value, sheet.picking.value]).toEqual([true, false])
})

test('a level that cannot be picked yet, or does not exist, leaves the list of levels', () => {
  const { sheet } = makeOwner([
    { key: 'country', code: 'ru', text: 'Russia' },
    { key: 'city', code: 'vvo', text: 'Vladivostok' },
  ])
  // City is disabled for want of a province, 'street' matches no row, and '' never reaches
  // `onLevel`.
  for (const key of ['city', 'street', '']) {
    sheet.openSheet(key)
    expect([sheet.show.value, sheet.picking.value, sheet.pickOptions.value]).toEqual([
      ...[true, false, []],
    ])
  }
  expect(sheet.levels.value.map(({ text, disabled }) => [text, disabled])).toEqual([
    ['Russia', false],
    ['', false],
    ['Vladivostok', true],
  ])
  // The missing province has an empty text, which must not leave a doubled separator.
  expect(sheet.valueText.value).toBe('Russia / Vladivostok')
})

test('the next opening starts with the levels', () => {
  const { sheet } = makeOwner()
  sheet.openSheet('province')
  sheet.closeSheet()
  sheet.openSheet()
  expect(sheet.picking.value).toBe(false)
})
