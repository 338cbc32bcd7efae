/*
 * Mounts single cells in a real browser and checks what a tap and the Enter key set off, and that
 * a value of 0 is shown. The navigation module is mocked, so a link row only records the path it
 * asks for.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { openPage, replacePage } from '@/platform/pages/navigation'
import { mount } from '@/testing/mount'
import UCell from './u-cell.vue'

vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn(), replacePage: vi.fn() }))

beforeEach(() => void vi.clearAllMocks())

test.each([
  { row: 'plain', props: { to: '/a' }, clicks: 0 },
  { row: 'clickable', props: { to: '/a', clickable: true }, clicks: 1 },
  { row: 'link without a page', props: { isLink: true, to: '' }, clicks: 1 },
  { row: 'link', props: { isLink: true, to: '/a' }, clicks: 1, opens: openPage },
  {
    row: 'replacing',
    props: { isLink: true, to: '/a', replace: true },
    clicks: 1,
    opens: replacePage,
  },
])('a $row row answers a tap and the keyboard alike', async ({ props, clicks, opens }) => {
  const onClick = vi.fn()
  const { host } = mount(UCell, { title: 'Row', ...props, onClick })

  await userEvent.click(host.querySelector('.u-cell')!)
  expect(onClick).toHaveBeenCalledTimes(clicks)
  // Both functions are checked in each case: a row without `opens` must call neither, and a
  // replacing row must not open the page as well.
  for (const open of [openPage, replacePage])
    expect(vi.mocked(open).mock.calls).toEqual(open === opens ? [['/a']] : [])

  await userEvent.keyboard('{Enter}')
  // The count runs on from the tap: 2 * 1 for a row that answers, 2 * 0 for the plain one.
  expect(onClick).toHaveBeenCalledTimes(2 * clicks)
})

test('the number 0 is a value and not an empty one', () => {
  const { host } = mount(UCell, { value: 0, placeholder: 'None' })
  expect(host.textContent!.trim()).toBe('0')
})
