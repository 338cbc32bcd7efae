/*
 * Drives navigation with small pages that write their load and show events into a shared list,
 * while the browser's history is mocked. Before each test the app is relaunched on a first page
 * and mounted, so each starts from the same two records. The tests then open pages and go back,
 * and compare the records, the document title and the focus.
 */
import { defineComponent, h, ref } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { doubleTap, mount } from '@/testing/mount'
import { goBack, openPage, relaunch } from './navigation'
import { onPageLoad, onPageShow, onPageUnload, usePageTitle } from './page-hooks'
import PageLayers from './page-layers.vue'
import { changing, leaving } from './page-stack'
import { defineRoutes } from './route-table'

// Vitest moves this call above the imports, so navigation already loads with the replaced history.
vi.mock('./browser-history', () => import('@/testing/still-history'))

const records: string[] = []

const Page = defineComponent({
  setup() {
    const id = ref<string>()
    onPageLoad((query) => {
      id.value = query.id
      records.push(`load ${id.value}`)
    })
    onPageShow(() => void records.push(`show ${id.value}`))
    onPageUnload(() => {
      if (id.value === 'faulty') throw new Error('at unload')
    })
    usePageTitle(() => id.value)
    return () => h('button', { onClick: () => openPage('/page?id=next') }, 'Open')
  },
})

let letCodeCome = () => {}

beforeAll(() => {
  // The executor runs at once, so letCodeCome holds the real resolver before the first test
  // begins.
  const late = new Promise<void>((resolve) => (letCodeCome = resolve))
  defineRoutes([{ path: 'page' }, { path: 'late' }], {
    page: async () => ({ default: Page }),
    late: () => late.then(() => ({ default: Page })),
  })
})

beforeEach(async () => {
  // A page closed with an animation stays in leaving for 300 ms; the next test waits until it is
  // gone.
  await expect.poll(() => leaving.value).toEqual([])
  records.length = 0
  await relaunch('/page?id=first')
  mount(PageLayers)
  await expect.poll(() => records).toEqual(['load first', 'show first'])
})

const nextFrame = () => new Promise(requestAnimationFrame)

test('a page that is closed before its code has come never starts', async () => {
  await openPage('/late?id=second')
  await goBack()
  letCodeCome()
  await nextFrame()
  // The second "show first" comes from going back. Had the late code started its page, "load
  // second" would stand here too.
  expect(records).toEqual(['load first', 'show first', 'show first'])
})

test('an error in what a page does at its end is reported and does not hold up the way back', async () => {
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {})
  await openPage('/page?id=faulty')
  // Unload runs before the page below is shown again, so an error that escaped would leave that
  // page without its show event.
  expect(await goBack()).toBe(true)
  expect(records.at(-1)).toBe('show first')
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('at unload'))
})

test('the window and the focus go with the pages', async () => {
  const focused = () => document.activeElement!
  await expect.poll(() => document.title).toBe('first')
  expect(focused().ariaLabel).toBe('first')

  const opener = document.querySelector('button')!
  opener.focus()
  await openPage('/page?id=second')
  await expect.poll(() => document.title).toBe('second')
  expect(focused().ariaLabel).toBe('second')

  await goBack()
  await expect.poll(() => document.title).toBe('first')
  expect(focused()).toBe(opener)
})

test.each([
  { phone: 'quick', tapTwice: (opener: Element) => userEvent.dblClick(opener) },
  { phone: 'busy', tapTwice: doubleTap },
])('a double tap on a $phone phone opens one page, which has the focus', async ({ tapTwice }) => {
  // A relaunch over an earlier page marks the pages as changing for 300 ms, so the taps wait until
  // that is over.
  await expect.poll(() => changing.value).toBe(false)
  await tapTwice(document.querySelector('button')!)
  await expect.poll(() => records).toContain('show next')
  expect(records.filter((record) => record === 'load next')).toHaveLength(1)
  expect(document.activeElement!.closest('[aria-label]')?.ariaLabel).toBe('next')
})
