/*
 * Runs the pager against in-memory lists of two rows a page that can be made to fail. The tests
 * follow its calls in order: `first` reads the lists that are there from the start, `more` goes on
 * within one part, `loadLazy` reads what waits to be opened, and a second pager takes over from a
 * former one.
 */
import { expect, test } from 'vitest'
import { Conversation } from '@/api/conversations'
import { conversationToItem, type MessageCat } from './message-items'
import { createMessagePager, messageSource } from './message-pager'

/** A list of so many entries, with ids from `first` on; its calls fail while `isDown`. */
function sourceOf(first: number, count: number, cat: MessageCat = 'inquiry', isLazy = false) {
  // `Object.assign` below returns this same object, so setting `isDown` in a test reaches
  // `fetchPage`, and `pages` fills up as it is called.
  const backend = { isDown: false, pages: [] as number[] }
  const source = messageSource<number>(
    {
      async fetchPage({ page, pageSize }) {
        backend.pages.push(page)
        if (backend.isDown) throw new Error('down')
        const ids = Array.from({ length: count }, (_, index) => first + index)
        return { total: count, list: ids.slice((page - 1) * pageSize, page * pageSize) }
      },
      toRows: (ids) => ids.map((id) => conversationToItem({ ...Conversation, id })),
      pageSize: 2,
    },
    cat,
    { isLazy },
  )
  return Object.assign(backend, { source })
}
const idsOf = (rows: readonly { id: number }[]) => rows.map(({ id }) => id)

test('the lists of a part go on together, without the others, and a page that failed is asked for again', async () => {
  const [chats, others, comments] = [sourceOf(1, 5), sourceOf(11, 3), sourceOf(21, 9, 'interact')]
  const pager = createMessagePager([chats.source, others.source, comments.source])
  expect(idsOf(await pager.first())).toEqual([1, 2, 11, 12, 21, 22])
  // With one of two lists down, the rows of the other still arrive and the failed list keeps its
  // position.
  others.isDown = true
  expect(idsOf(await pager.more('inquiry'))).toEqual([3, 4])
  chats.isDown = true
  await expect(pager.more('inquiry')).rejects.toThrow('down')
  chats.isDown = others.isDown = false
  // Chats go on to page 3 with 5, while the list that failed repeats page 2 and yields 13.
  expect(idsOf(await pager.more('inquiry'))).toEqual([5, 13])
  expect([pager.hasMore('inquiry'), pager.hasMore('interact')]).toEqual([false, true])
  // Reading on in one part must not have asked another part's list for a page.
  expect(comments.pages).toEqual([1])
})

test('one list that fails at first fails all', async () => {
  const [chats, comments] = [sourceOf(1, 1), sourceOf(11, 1)]
  comments.isDown = true
  await expect(createMessagePager([chats.source, comments.source]).first()).rejects.toThrow('down')
})

test('what is read when it is opened waits for that, also after a failure', async () => {
  const [chats, trade] = [sourceOf(1, 1), sourceOf(11, 1, 'trade', true)]
  const pager = createMessagePager([chats.source, trade.source])
  expect(idsOf(await pager.first())).toEqual([1])
  trade.isDown = true
  // A failed read leaves no position behind, so the part is still pending and can be loaded again.
  await expect(pager.loadLazy('trade')).rejects.toThrow('down')
  expect(pager.lazyPending('trade')).toBe(true)
  trade.isDown = false
  expect(idsOf(await pager.loadLazy('trade'))).toEqual([11])
  expect(pager.lazyPending('trade')).toBe(false)
})

test('the next load reads as far as the last one has come by then', async () => {
  const chats = sourceOf(1, 9)
  const former = createMessagePager([chats.source])
  await former.first()
  const next = createMessagePager([chats.source], former)
  // Not awaited on purpose: the reload starts when 2 rows are covered, and the former pager gets
  // to 4 in the meantime. After its first page the reload finds itself behind and reads 2 more.
  const reloaded = next.first()
  await former.more('inquiry')
  expect(idsOf(await reloaded)).toEqual([1, 2, 3, 4])
})
