import { expect, test } from 'vitest'
import { Conversation } from '@/api/conversations'
import { conversationToItem, type MessageCat } from './message-items'
import { createMessagePager, messageSource } from './message-pager'

/** A list of so many entries, with ids from `first` on; its calls fail while `isDown`. */
function sourceOf(first: number, count: number, lazyCat?: MessageCat) {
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
    lazyCat,
  )
  return Object.assign(backend, { source })
}
const idsOf = (rows: readonly { id: number }[]) => rows.map(({ id }) => id)

test('all lists go on together, and a page that failed is asked for again', async () => {
  const [chats, comments] = [sourceOf(1, 5), sourceOf(11, 3)]
  const pager = createMessagePager([chats.source, comments.source])
  expect(idsOf(await pager.first())).toEqual([1, 2, 11, 12])
  comments.isDown = true
  expect(idsOf(await pager.more())).toEqual([3, 4])
  chats.isDown = true
  await expect(pager.more()).rejects.toThrow('down')
  chats.isDown = comments.isDown = false
  expect(idsOf(await pager.more())).toEqual([5, 13])
  expect(pager.hasMore()).toBe(false)
})

test('one list that fails at first fails all', async () => {
  const [chats, comments] = [sourceOf(1, 1), sourceOf(11, 1)]
  comments.isDown = true
  await expect(createMessagePager([chats.source, comments.source]).first()).rejects.toThrow('down')
})

test('what is read when it is opened waits for that, also after a failure', async () => {
  const [chats, trade] = [sourceOf(1, 1), sourceOf(11, 1, 'trade')]
  const pager = createMessagePager([chats.source, trade.source])
  expect(idsOf(await pager.first())).toEqual([1])
  trade.isDown = true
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
  const reloaded = next.first()
  await former.more()
  expect(idsOf(await reloaded)).toEqual([1, 2, 3, 4])
})
