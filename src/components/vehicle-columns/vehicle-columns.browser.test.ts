/*
 * Mounts the two-column list in a browser and checks how rows are dealt out, that they are drawn
 * gradually, and that the list takes up its height before all cards exist.
 */
import { expect, test } from 'vitest'
import { mount, wait } from '@/testing/mount'
import { buildUsedCarFeedRow, type UsedCarCardSource } from '../vehicle-card/vehicle-card-view'
import VehicleColumns from './vehicle-columns.vue'

const rowsTo = (count: number) =>
  Array.from({ length: count }, (_, id) => {
    const car = { id, title: `Car ${id}`, energyType: '', gearboxType: '' } as UsedCarCardSource
    // The spread replaces the `extraLine` getter with a fixed text, the same for each row.
    return { ...buildUsedCarFeedRow(car), extraLine: 'Diesel' }
  })

test('cards follow one another by turns, a few in a frame, and have their room before', async () => {
  const { host, props } = mount(VehicleColumns, { rows: rowsTo(20) })
  const list = host.querySelector<HTMLElement>('.vehicle-columns')!
  const shown = () => list.querySelectorAll('.vehicle-card').length
  const columns = () =>
    [...list.children].map((column) =>
      [...column.querySelectorAll('h3')].map((name) => name.textContent.trim()),
    )
  await expect.poll(shown).toBe(20)
  expect(columns()[1]!.slice(0, 2)).toEqual(['Car 1', 'Car 3'])
  expect(list.innerText.match(/Diesel/g)).toHaveLength(1)

  const before = list.offsetHeight
  props.rows = rowsTo(60)
  await wait(0)
  expect(list.offsetHeight).toBeGreaterThan(before * 2)
  // The list has grown already while cards are still missing, so the height can't come from drawn
  // cards alone.
  expect(shown()).toBeLessThan(60)
  await expect.poll(shown).toBe(60)
  // Even indexes go to the first column, so of 0 to 59 its last is 58.
  expect(columns()[0]!.at(-1)).toBe('Car 58')
})
