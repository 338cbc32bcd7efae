/*
 * Drives the menu in a browser by taps, keys and drags, and checks which panel is open, where it
 * lies and what is reported. `items` builds the two titles that most tests share, and `title`,
 * `panel` and `isOpen` find them by their accessible names. One test puts the menu in a scrolling
 * list inside a pager, with `PageFrame` standing in for the page around it.
 */
import { defineComponent, h, nextTick, provide, shallowRef } from 'vue'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import PPager from '@/platform/elements/p-pager.vue'
import PScroll from '@/platform/elements/p-scroll.vue'
import { PAGE_KEY } from '@/platform/pages/page-hooks'
import type { Page } from '@/platform/pages/page-stack'
import { startTouch } from '@/platform/touch'
import { doubleTap, dragFinger, mount, wait } from '@/testing/mount'
import UDropMenuItem from '../u-drop-menu-item/u-drop-menu-item.vue'
import UDropMenu from './u-drop-menu.vue'

startTouch()

type Props = Record<string, unknown>

/** Two titles: "Sort" with a list of options, and "Brand" with a slot and a footer. */
function items(
  told: string[] = [],
  { sort = {}, brand = {} }: { sort?: Props; brand?: Props } = {},
) {
  // The given props come last, so a test can replace a listener or a setting of the row.
  const item = (title: string, props: Props, slots = {}) => {
    const tell = (event: string) => () => told.push(`${title} ${event}`)
    return h(
      UDropMenuItem,
      {
        title,
        onOpen: tell('open'),
        onOpened: tell('opened'),
        onClose: tell('close'),
        onClosed: tell('closed'),
        ...props,
      },
      slots,
    )
  }
  const filled = { default: () => h('p', 'All brands'), footer: () => h('button', 'Apply') }
  return [
    item('Sort', { options: ['Price', 'Year'], modelValue: 'Price', ...sort }),
    item('Brand', brand, filled),
  ]
}

const title = (name: string) => page.getByRole('button', { name, exact: true })
const panel = (name: string) => document.querySelector(`[role=group][aria-label=${name}]`)
/**
 * The state is read from what the title tells a screen reader, which holds while the panel is
 * still moving.
 */
const isOpen = (name: string) => title(name).element().ariaExpanded === 'true'
const mask = () => document.querySelector('.u-drop-menu__mask')!
/** When a title listens to taps again, and all has unfolded. */
const OPENED_MS = 450

test('one panel is open at a time, and the page stays dimmed from one to the next', async () => {
  const told: string[] = []
  mount(UDropMenu, {}, { default: () => items(told) })
  await title('Sort').click()
  await expect.poll(() => told).toEqual(['Sort open', 'Sort opened'])
  // The panel hangs directly on the bar, whose lower edge lies at 48px.
  expect(panel('Sort')!.getBoundingClientRect().top).toBe(48)

  await title('Brand').click()
  // Read directly after the tap, while one panel folds up and the other unfolds: a mask that faded
  // out and in again would be below 1 here.
  expect(getComputedStyle(mask()).opacity).toBe('1')
  await expect.poll(() => told.length).toBe(6)
  // Both panels move at the same time, so the reports are sorted and their order between the two
  // items is left open. The first two, from opening "Sort", are cut off.
  expect(told.slice(2).sort()).toEqual(['Brand open', 'Brand opened', 'Sort close', 'Sort closed'])
  expect(panel('Sort')!.checkVisibility()).toBe(false)

  // Without this pause the tap could count as a second quick one, which leaves the panel open.
  await wait(OPENED_MS)
  await title('Brand').click()
  await expect.poll(() => told.at(-1)).toBe('Brand closed')
  expect(mask().checkVisibility()).toBe(false)
})

test('a second quick tap on a title leaves the panel open, one on the mask closes it', async () => {
  mount(UDropMenu, {}, { default: () => items() })
  await nextTick()
  await doubleTap(title('Sort').element())
  expect(isOpen('Sort')).toBe(true)
  // The point lies well below the panel, so the click meets the mask itself.
  await userEvent.click(mask(), { position: { x: 100, y: 600 } })
  expect(isOpen('Sort')).toBe(false)
})

test('a rising close tick closes what is open, any other change does nothing', async () => {
  const { props } = mount(UDropMenu, { closeTick: 0 }, { default: () => items() })
  const openAfter = async (closeTick: number) => {
    await wait(0)
    // After a tick that closed nothing the panel is still open, and a tap would close it.
    if (!isOpen('Sort')) await title('Sort').click()
    props.closeTick = closeTick
    await wait(0)
    return isOpen('Sort')
  }
  // The calls run one after the other: 0 to 2 rises and closes, 2 to 1 falls and leaves the panel
  // open, 1 to 3 rises and closes again.
  expect([await openAfter(2), await openAfter(1), await openAfter(3)]).toEqual([false, true, false])
})

test('a picked option is told and closes the panel, unless its owner holds it', async () => {
  const told: unknown[] = []
  let answer: unknown = true
  const sort = {
    'onUpdate:modelValue': (value: unknown) => told.push(value),
    onChange: (change: unknown) => told.push(change),
    // Read anew at each call, so the test can let the panel open and then hold it.
    beforeToggle: () => answer,
  }
  mount(UDropMenu, {}, { default: () => items([], { sort }) })
  await title('Sort').click()
  answer = Promise.resolve(false)
  await page.getByRole('option', { name: 'Year' }).click()
  // The pick is reported even though the panel is then held open. For a plain option the value and
  // the option itself are the same text.
  expect(told).toEqual(['Year', { value: 'Year', selectedItem: 'Year' }])
  expect(isOpen('Sort')).toBe(true)
  // Any truthy answer lets the panel close, not just `true`.
  answer = Promise.resolve(1)
  await page.getByRole('option', { name: 'Year' }).click()
  expect(isOpen('Sort')).toBe(false)
})

test('by keys one comes into a panel, and with Escape back to its title', async () => {
  mount(UDropMenu, {}, { default: () => items() })
  // Tab reaches the first title and Enter opens it; the focus then moves to the panel itself.
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.poll(() => panel('Sort')?.matches(':focus')).toBe(true)
  await userEvent.keyboard('{Tab}{Escape}')
  expect(isOpen('Sort')).toBe(false)
  // Without this the focus would be lost with the folded panel, and the next Tab would not go on
  // from the title.
  expect(title('Sort').element().matches(':focus')).toBe(true)
})

/** What a page lends to its parts. */
const PageFrame = defineComponent({
  setup(_, { slots }) {
    const element = shallowRef<HTMLElement>()
    // A getter, because the element exists only after mounting, while the page is provided during
    // setup.
    provide(PAGE_KEY, {
      get element() {
        return element.value
      },
    } as Page)
    return () =>
      h('section', { style: 'position:absolute;inset:0;contain:strict' }, [
        h('div', { ref: element, style: 'height:100%' }, slots.default?.()),
      ])
  },
})

test('in a list on a pager page it covers the whole page, follows its bar and turns nothing', async () => {
  const rows = (count: number) => h('div', { style: { height: `${count * 40}px` } })
  const { host } = mount(
    PageFrame,
    {},
    {
      // The list is the pager's second page, shown by `current: 1`, so a sideways swipe would have
      // a page to turn to.
      default: () =>
        h(PPager, { current: 1, style: 'height:500px' }, () => [
          h('div'),
          h(PScroll, { style: 'height:500px' }, () => [
            rows(5),
            h(UDropMenu, () => items()),
            rows(50),
          ]),
        ]),
    },
  )
  const list = host.querySelector('.p-scroll')!
  // Five rows of 40px and the bar of 48px end at 248px; scrolled by 50 that makes the 198 expected
  // below.
  list.scrollTop = 50
  await title('Brand').click()
  await wait(OPENED_MS)
  const place = () => panel('Brand')!.getBoundingClientRect()
  expect([place().left, place().top, place().width]).toEqual([0, 198, innerWidth])
  // Pager and list are only 500px high, yet the mask reaches down to the window's edge.
  expect(mask().getBoundingClientRect().bottom).toBe(innerHeight)

  // The first drag would turn the pager and the second would scroll the list, if either got
  // through to them.
  await dragFinger([300, 215], [50, 215])
  await dragFinger([300, 400], [300, 250])
  await wait(300)
  expect(list.getBoundingClientRect().left).toBe(0)
  expect(list.scrollTop).toBe(50)

  list.scrollTop = 100
  // The list scrolls by 50px more and the panel follows from 198 to 148. It is polled, since the
  // scroll event comes only after the assignment.
  await expect.poll(() => place().top).toBe(148)
})

test.each<Props>([{}, { popupHeight: '4000rpx', ownScroll: true }])(
  'a panel that is too high for the window keeps its footer in sight (%o)',
  async (props) => {
    // The content alone is 2000px high; the footer has to stay in the window whether or not the
    // content scrolls by itself.
    const slots = {
      default: () => h('div', { style: 'height:2000px' }),
      footer: () => h('p', 'Apply'),
    }
    const item = () => h(UDropMenuItem, { title: 'Brand', ...props }, slots)
    mount(UDropMenu, {}, { default: item })
    await title('Brand').click()
    await wait(OPENED_MS)
    const footer = page.getByText('Apply').element().getBoundingClientRect()
    expect(footer.bottom).toBeLessThanOrEqual(innerHeight)
  },
)
