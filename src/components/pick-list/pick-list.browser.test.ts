/*
 * Mounts the pick list with three ports and drives it as a user does, by typing, clicking and the
 * Escape key. The tests cover the search and the pick it reports, the empty text that waits for
 * loading to end, and the way back.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { setLocale } from '@/locale/locale'
import { mount } from '@/testing/mount'
import PickList from './pick-list.vue'

const ports = [
  { value: 'VVO', label: 'Vladivostok', sub: 'Russia' },
  { value: 'LED', label: 'Saint Petersburg', sub: 'Russia' },
  { value: 'DXB', label: 'Dubai', sub: 'Emirates' },
]

/**
 * What a test gives is spread last and so replaces the defaults; every pick is collected with all
 * its arguments.
 */
function showList(given: object = {}) {
  const told: string[][] = []
  const { host, props } = mount(PickList, {
    ...{ title: 'Port', options: ports, value: 'LED', searchable: true, searchPlaceholder: 'City' },
    ...{ onPick: (...pick: string[]) => told.push(pick), ...given },
  })
  // Only the first word of a row is kept, so "Saint Petersburg" reads as "Saint".
  const labels = () =>
    [...host.querySelectorAll('[role=option]')].map((row) => row.textContent.split(' ')[0])
  return { host, props, told, labels }
}

test('finds by name, code and second line, whatever the case', async () => {
  const { host, props, told, labels } = showList()
  await setLocale('en')
  const field = page.getByRole('textbox', { name: 'City' })
  // Matches the second line "Russia" of two ports, despite the capitals and the spaces around it.
  await userEvent.fill(field, ' RUSS ')
  await expect.poll(labels).toEqual(['Vladivostok', 'Saint'])
  await userEvent.fill(field, 'dxb')
  await expect.poll(labels).toEqual(['Dubai'])
  await userEvent.click(page.getByRole('option'))
  expect(told).toEqual([['DXB', 'Dubai']])
  await userEvent.fill(field, 'x?')
  await expect.poll(() => host.textContent).toContain('No matching results')
  // A new title means another list, so the search that matched nothing is dropped and all three
  // rows return.
  props.title = 'Another port'
  await expect.poll(() => labels().length).toBe(3)
})

test('says that there is nothing only once it is known', async () => {
  await setLocale('en')
  const { host, props } = showList({ options: [], loading: true })
  expect(host.textContent).not.toContain('No data')
  Object.assign(props, { loading: false })
  await expect.poll(() => host.textContent).toContain('No data')
})

test('Back leads where the arrow does', async () => {
  let steps = 0
  showList({ onBack: () => steps++ })
  await userEvent.keyboard('{Escape}')
  expect(steps).toBe(1)
})
