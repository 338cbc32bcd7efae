/*
 * Draws the area around real list and record loaders and compares the text it shows in each state.
 * `draw` creates the loader and the area, `pages` scripts the replies, and each slot says a word
 * of its own, so one string tells which parts are there and in what order. Loading starts only
 * when a test calls `load`.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, nextTick } from 'vue'
import { ApiError } from '@/api/api-error'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { mount } from '@/testing/mount'
import LoaderArea from './loader-area.vue'

const slots = {
  // A list gives an array and a record one value; wrapping and flattening draws both alike. At 100
  // px a row, more than four overflow the 400 px around the area.
  default: ({ shown }: { shown: unknown }) =>
    [shown].flat().map((row) => h('p', { style: 'height: 100px' }, `${row} `)),
  above: () => 'above, ',
  skeleton: () => 'skeleton',
  empty: () => 'none',
  end: () => '. End',
}

/** What the area says at last. */
function draw<Loader extends { load: () => Promise<unknown> }>(
  createLoader: () => Loader,
  props: object = {},
) {
  // Assigned during setup, which `mount` has run by the time it returns. There the watchers of the
  // loader belong to the component.
  let loader!: Loader
  const { host } = mount(
    defineComponent(() => {
      loader = createLoader()
      return () =>
        h('div', { style: 'height: 400px' }, h(LoaderArea as never, { loader, ...props }, slots))
    }),
  )
  return { loader, text: () => host.querySelector('.p-scroll__content')!.textContent, host }
}

/**
 * Hands out the replies in turn, throws those that are errors, and gives empty pages after the
 * last. A page of two rows or more promises another one; a shorter one ends the list.
 */
const pages = (...replies: (number[] | Error)[]) => {
  const fetchPage = vi.fn(async () => {
    const list = replies.shift() ?? []
    if (list instanceof Error) throw list
    return { list, hasMore: list.length > 1 }
  })
  return () => useListLoader({ fetchPage, keyOf: (row: number) => row })
}

test('a list shows its skeleton, its rows with what follows them, and its end', async () => {
  const { loader, text } = draw(pages([1, 2], [3]))
  // Before anything has been asked for, the list counts as loading, not as empty.
  expect(text()).toBe('above, skeleton')
  await loader.load()
  // Two rows leave half of the area free, so the second page is read without any scrolling.
  await expect.poll(text).toBe('above, 1 2 3 . End')
})

test('a further page that failed leaves "Retry" in its place, and reaching the end asks for nothing', async () => {
  const fetchPage = vi.fn(async ({ page }: { page: number }) => {
    // The running call is counted already: page 1 is call 1, page 2 fails in calls 2 and 3 and
    // succeeds in call 4.
    if (page > 1 && fetchPage.mock.calls.length < 4) throw new ApiError(-1, '')
    // Five rows are higher than the area, so page 2 has to wait for the scrolling.
    return { list: [page, 10 * page, 100 * page, 1000 * page, 7 * page], hasMore: page < 2 }
  })
  const { loader, text, host } = draw(() =>
    useListLoader({ fetchPage, keyOf: (row: number) => row }),
  )
  await loader.load()
  const retry = page.getByRole('button')
  const area = host.querySelector('.p-scroll')!
  area.scrollTop = 1000
  await retry.click()
  await expect.element(retry).toBeVisible()
  // Leaves the end and reaches it again; the frame in between lets the browser report each scroll.
  for (const top of [0, 1000, 0, 1000]) {
    area.scrollTop = top
    await new Promise(requestAnimationFrame)
  }
  // The first page, the failed second one and its failed retry; the scrolling added none.
  expect(fetchPage).toHaveBeenCalledTimes(3)
  await retry.click()
  await expect.poll(text).toContain('2000')
  expect(retry.query()).toBeNull()
})

test('a list without rows says so', async () => {
  const { loader, text } = draw(pages([]))
  await loader.load()
  expect(text()).toBe('above, none')
})

test('a failure takes the place of all until "Retry" helps; rows that are there stay', async () => {
  const failure = new ApiError(-1, '')
  // The page `[1]` has no successor, so the last failure is kept for the second `load`.
  const { loader, text, host } = draw(pages(failure, [1], failure))
  await loader.load()
  await nextTick()
  expect(text()).not.toContain('above')
  await userEvent.click(host.querySelector('button')!)
  await expect.poll(text).toContain('above, 1 ')
  await loader.load()
  await nextTick()
  expect(text()).toContain('1 ')
})

test('a filter above stays with a failure, which stands where the rows would', async () => {
  const { loader, text } = draw(pages(new ApiError(-1, ''), [1]), { aboveStays: true })
  await loader.load()
  // With `aboveStays` the text still begins with the filter, where the test before lost it.
  await expect.poll(text).toMatch(/^above, .*networkError/)
  await page.getByRole('button').click()
  await expect.poll(text).toContain('above, 1 ')
})

test('who lacks the permission is not told of the network', async () => {
  // Code 403 leads to a title about permission, while -1 above leads to the network error.
  const { loader, text } = draw(pages(new ApiError(403, '')))
  await loader.load()
  await expect.poll(text).toContain('noPermTitle')
})

// A record answered with `undefined` counts as empty, not as failed.
test.each([
  [async () => 'car', 'above, car '],
  [async () => undefined, 'above, none'],
])('a record is shown as a list is', async (read, shown) => {
  const { loader, text } = draw(() => useRecordLoader(read))
  expect(text()).toBe('above, skeleton')
  await loader.load()
  await nextTick()
  expect(text()).toBe(shown)
})
