/*
 * Runs the merchant's message centre against a small backend in memory, with only the network,
 * badge and toast replaced. Each test changes the variables that the backend answers from, then
 * triggers a load, an opened part or an unread tick and looks at the resulting rows. The variables
 * are set anew before each test, and the centre lives in an effect scope that is stopped
 * afterwards, so no watcher reaches into the next test.
 */
import { effectScope, nextTick, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { NotificationQuery } from '@/api/notifications'
import { saveTokens } from '@/api/tokens'
import { bumpUnreadChanged } from '@/composables/messages/use-unread-total'
import { setLocale } from '@/locale/locale'
import { request } from '@/platform/network/request'
import { logout } from '@/stores/auth-hooks'
import { loadSession } from '@/stores/session'
import { MERCHANT_MESSAGE_CONFIG } from './message-sources'
import { useMessageCenter } from './use-message-center'

vi.mock('@/platform/device/badge', () => ({ setIconBadge: () => {} }))
vi.mock('@/platform/device/toast', () => ({ showToast: () => {} }))
vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))
vi.mock('@/platform/network/socket', () => ({ openSocket: vi.fn() }))

/** What the backend has, newest first. */
let talks: number[]
/**
 * How many there are; their ids count down from it, so raising it by one adds a newer notice.
 */
let notices: number
let isAllRead: boolean
/** The posts that others have answered. */
let repliedTo: number[]
/** Who of the shop leads each of its talks. */
let leaders: number[]
/**
 * Looked at after the gate, so it also decides about calls that are already waiting.
 */
let isDown: boolean
/** What was asked for. */
let calls: string[]
/** Calls wait for it. */
let gate: Promise<void> | undefined
let scope: EffectScope

/**
 * The id is the time in minutes, so a higher id is always newer.
 */
const talk = (id: number) => ({ id, lastMessageAt: new Date(id * 60_000).toISOString() })

function answer(path: string, { page = 1, pageSize = 20, cat }: NotificationQuery = {}) {
  // Page 3 of 45 entries at 20 each gives the last 5, while the total stays 45.
  const pageOf = <T>(all: T[]) => {
    return { total: all.length, list: all.slice((page - 1) * pageSize, page * pageSize) }
  }
  if (path === '/common/auth/me')
    return { userId: 7, userType: 'dealer', dealer: { id: 1, auditStatus: 1 } }
  if (path === '/user/conversations') return pageOf(talks.map(talk))
  // Ids start at 901 to keep them apart from the main account's talks; with leaders 7 and 8, talk
  // 901 is the user's own and 902 is a colleague's.
  if (path === '/user/dealer/conversations/all')
    return pageOf(leaders.map((dealerUserId, index) => ({ ...talk(901 + index), dealerUserId })))
  if (path === '/user/notifications' && cat === 'interact')
    return pageOf(
      repliedTo.map((refId, index) => ({ ...talk(index + 1), type: 'post_reply', refId })),
    )
  if (path === '/user/notifications') {
    const ids = Array.from({ length: notices }, (_, index) => notices - index)
    const notice = { type: 'order_paid', isRead: Number(isAllRead) }
    return pageOf(ids.map((id) => ({ ...notice, id, createdAt: talk(id).lastMessageAt })))
  }
  return { list: [], total: 0 }
}

beforeEach(async () => {
  talks = Array.from({ length: 45 }, (_, index) => 45 - index)
  notices = 120
  isAllRead = false
  repliedTo = []
  leaders = [7, 8]
  isDown = false
  calls = []
  gate = undefined
  vi.mocked(request).mockImplementation(async ({ url, query }) => {
    const path = url.split(/\/api|\?/)[1]!
    calls.push(path)
    // The answer is made before the wait, so a call that is held back carries the data of the
    // moment when it was sent.
    const reply = answer(path, query as NotificationQuery)
    await gate
    const body = isDown ? { code: 500, message: 'Out of order' } : { code: 0, data: reply }
    return { status: 200, headers: {}, body: JSON.stringify(body) }
  })
  await setLocale('en')
  scope = effectScope()
})
// The scope is stopped first, so that its watchers no longer react to the logout.
afterEach(() => {
  scope.stop()
  logout()
})

async function openCentre() {
  saveTokens('token', 'refresh', 0, 0)
  await loadSession()
  return scope.run(() => useMessageCenter(MERCHANT_MESSAGE_CONFIG))!
}

type List = ReturnType<typeof useMessageCenter>['lists']['inquiry']
const idsOf = ({ rows }: List) => rows.value.map(({ id }) => id)

test('the part that is chosen before the profile has come stays chosen', async () => {
  saveTokens('token', 'refresh', 0, 0)
  const { activeCat } = scope.run(() => useMessageCenter(MERCHANT_MESSAGE_CONFIG))!
  activeCat.value = 'trade'
  await loadSession()
  // Gives the watchers that the new session sets off the chance to run, as one of them could put
  // the part back to its default.
  await nextTick()
  expect(activeCat.value).toBe('trade')
})

test('the main account has the talks of its staff besides, but not its own again', async () => {
  const { activeCat, lists, load, tabs } = await openCentre()
  activeCat.value = 'member'
  await load()
  expect(idsOf(lists.member)).toEqual([902])
  expect(tabs.value.map(({ name }) => name).at(-1)).toBe('member')
})

test.each([
  [
    'talks of the staff behind those of the main account',
    'member',
    '/user/dealer/conversations/all',
  ],
  ['a second post behind many answers to the first', 'interact', '/user/notifications'],
] as const)('%s are found, in a few calls for them alone', async (_, cat, path) => {
  // The wanted entry comes after 350 that add no further row. At the default of 20 a page, 351
  // entries would take 18 calls, so staying below 6 needs larger pages.
  leaders = [...Array<number>(350).fill(7), 8]
  repliedTo = [...Array<number>(350).fill(1), 2]
  const { activeCat, lists, load } = await openCentre()
  await load()
  // Drops the calls of the first load, so that only those for the opened part are counted.
  calls = []
  activeCat.value = cat
  await expect.poll(() => lists[cat].loading.value).toBe(false)
  await lists[cat].loadMore()
  expect(lists[cat].rows.value).toHaveLength(cat === 'member' ? 1 : 2)
  expect(new Set(calls)).toEqual(new Set([path]))
  expect(calls.length).toBeLessThan(6)
})

test('messages in the old language are tried again until they come in the new one', async () => {
  const { activeCat, lists, load } = await openCentre()
  activeCat.value = 'trade'
  await load()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  isDown = true
  await setLocale('ru')
  await vi.advanceTimersByTimeAsync(1000)
  // Rows in the old language stay in sight while the backend fails.
  expect(idsOf(lists.trade)).toHaveLength(50)
  // The additional notice, 121, shows below that the rows were really read anew.
  notices++
  isDown = false
  await vi.advanceTimersByTimeAsync(2000)
  expect(idsOf(lists.trade)[0]).toBe(121)
  calls = []
  // After a success no further try may be pending, however long one waits.
  await vi.advanceTimersByTimeAsync(100_000)
  expect(calls).toEqual([])
})

test('what comes is added to all that was read, which stays when the backend fails', async () => {
  const { lists, load } = await openCentre()
  await load()
  await lists.inquiry.loadMore()
  expect(idsOf(lists.inquiry)).toHaveLength(40)

  talks.unshift(46)
  bumpUnreadChanged()
  await expect.poll(() => idsOf(lists.inquiry)[0]).toBe(46)
  // Talks are replaced by what the load has read, so the list keeps its length of 40 although one
  // was added.
  expect(idsOf(lists.inquiry)).toHaveLength(40)

  isDown = true
  await load()
  expect(idsOf(lists.inquiry)).toHaveLength(40)
  // A failure is only reported when there is nothing to show.
  expect(lists.inquiry.failure.value).toBeUndefined()
})

test('notices are read when their part is opened, and go on past the first page', async () => {
  const { activeCat, lists, load } = await openCentre()
  await load()
  // Notices are a lazy source, which the general load leaves out until their part is in sight.
  expect(idsOf(lists.trade)).toEqual([])
  isDown = true
  activeCat.value = 'trade'
  await expect.poll(() => lists.trade.failure.value).toBeTruthy()
  isDown = false
  await lists.trade.load()
  expect(idsOf(lists.trade)).toHaveLength(50)
  await lists.trade.loadMore()
  expect(idsOf(lists.trade)).toHaveLength(100)
  notices++
  bumpUnreadChanged()
  await expect.poll(() => idsOf(lists.trade)[0]).toBe(121)
  // Notices 120 to 21 were read before. Those older than the newly read ones are kept, so 121
  // makes them 101 and none drops out.
  expect(idsOf(lists.trade)).toHaveLength(101)

  // In another window.
  isAllRead = true
  bumpUnreadChanged()
  await expect.poll(() => lists.trade.rows.value[0]!.unreadCount).toBe(0)
})

test('a load that outlives its user brings nothing back', async () => {
  const { lists, load } = await openCentre()
  await load()
  let goOn = () => {}
  // Holds back the answers of the next load until the user is gone.
  gate = new Promise((resolve) => (goOn = resolve))
  const late = load()
  logout()
  // Lets the watcher that clears the lists run; it also starts new turns, by which the late load
  // finds itself outdated.
  await nextTick()
  expect(idsOf(lists.inquiry)).toEqual([])
  goOn()
  await late
  expect(idsOf(lists.inquiry)).toEqual([])
})
