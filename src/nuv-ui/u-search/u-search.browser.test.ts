/*
 * Checks the search box in the browser: its cover with the hint gives way to the input on a tap
 * and returns when the field is left empty. The mounted owner writes typed text back into
 * `modelValue`.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount, wait } from '@/testing/mount'
import USearch from './u-search.vue'

function mountSearch(given: object = {}) {
  const onClick = vi.fn()
  const onSearch = vi.fn()
  const { host, props } = mount(USearch, {
    ...{ modelValue: '', onClick, onSearch },
    'onUpdate:modelValue': (text: string) => (props.modelValue = text),
    ...given,
  })
  const find = <E extends HTMLElement>(selector: string) => host.querySelector<E>(selector)
  // `cover` looks it up at each call, since the element comes and goes; null means that the input
  // is open.
  return { host, props, find, onClick, onSearch, cover: () => find('.u-search__cover') }
}

test('a tap on the hint starts the typing; left empty, the hint comes back', async () => {
  const { find, cover, onSearch } = mountSearch()
  await userEvent.click(cover()!)
  await expect.poll(() => document.activeElement).toBe(find('input'))

  // Keys go to whatever has the focus, so the poll above must have seen the input focused first.
  await userEvent.keyboard('zeekr{Enter}')
  expect(onSearch).toHaveBeenCalledWith({ value: 'zeekr' })
  await userEvent.clear(find('input')!)
  find('input')!.blur()
  await expect.poll(cover).toBeTruthy()
})

test.each([{ focusWhenClear: true }, { focusWhenClear: false }])(
  'cleared, the field stays in use only if wanted ($focusWhenClear)',
  async ({ focusWhenClear }) => {
    const { find, cover } = mountSearch({ modelValue: 'zeekr', focusWhenClear })
    expect(cover()).toBeNull()
    await userEvent.click(find('input')!)
    await userEvent.click(find('.u-field__button')!)
    // The cover is absent before the clearing too, so without this wait the poll could pass before
    // a late return of the hint.
    await wait(200)
    await expect.poll(() => !cover()).toBe(focusWhenClear)
    if (focusWhenClear) expect(document.activeElement).toBe(find('input'))
  },
)

test('a disabled box tells of taps and does not open', async () => {
  const { cover, onClick } = mountSearch({ disabled: true })
  await userEvent.click(cover()!)
  expect(onClick).toHaveBeenCalledOnce()
  expect(cover()).toBeTruthy()
})
