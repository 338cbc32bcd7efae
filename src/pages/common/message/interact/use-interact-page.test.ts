/*
 * Runs the interact page against a mocked request, with session, locale and comment cache being
 * the real modules. The tests steer the backend through listed, which the list call reads each
 * time it is answered, and look at what was posted and which replies the thread shows. Since a
 * send starts a reload in the background, later states are polled for.
 */
import { effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { saveTokens } from '@/api/tokens'
import { setLocale } from '@/locale/locale'
import { request } from '@/platform/network/request'
import { logout } from '@/stores/auth-hooks'
import { loadSession } from '@/stores/session'
import { useInteractPage } from './use-interact-page'

vi.mock('@/platform/device/toast', () => ({ showToast: () => {} }))
vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))

const ME = 7
/**
 * comment('No', 'Yes') has replyCount 2 and replies with ids 11 and 12, both written by the user.
 */
const comment = (...contents: string[]) => ({
  ...{ id: 1, vehicleId: 5, content: 'Any rust?', replyCount: contents.length },
  replies: contents.map((content, index) => ({ id: 11 + index, userId: ME, content })),
})

/** What the list of the user's comments holds; undefined while it is out of order. */
let listed: ReturnType<typeof comment> | undefined
let posted: unknown[]
let scope: EffectScope

beforeEach(async () => {
  listed = comment('No', 'Yes')
  posted = []
  vi.mocked(request).mockImplementation(async ({ url, method, json }) => {
    if (method === 'POST') posted.push(json)
    const isList = url.includes('/user/comments')
    // Everything but the list gets the same data, which serves as the user for the session and as
    // the new reply, with id 99.
    const data = isList ? { list: [listed], total: 1 } : { userId: ME, userType: 'buyer', id: 99 }
    const body = isList && !listed ? { code: 500, message: 'Out of order' } : { code: 0, data }
    return { status: 200, headers: {}, body: JSON.stringify(body) }
  })
  // The tests switch to Russian, and a page reloads on a change of locale. Starting from English
  // makes each switch a real change.
  await setLocale('en')
  saveTokens('token', 'refresh', 0, 0)
  await loadSession()
  scope = effectScope()
})
afterEach(() => {
  // The page's effects end before the logout, so that they do not react to the session going away.
  scope.stop()
  logout()
})

async function open() {
  // The page is set up inside the scope so that its watchers and computed values end with
  // scope.stop().
  const page = scope.run(() => useInteractPage(1))!
  await page.thread.load()
  const texts = () => page.thread.record.value?.replies.map(({ content }) => content)
  return { ...page, texts }
}

test('an answer speaks to whom it was meant for, and stays when the list fails or lacks it', async () => {
  const { draft, replyToName, send, texts } = await open()
  // From here on the list answers with code 500, so the reload after the send fails and the thread
  // has to keep the added answer by itself.
  listed = undefined
  draft.value = '  Thanks! '
  replyToName.value = 'Li Wei'
  expect(await send()).toBe(true)
  expect(posted).toEqual([{ parentId: 1, content: '@Li Wei Thanks!' }])
  expect([draft.value, replyToName.value]).toEqual(['', ''])
  expect(texts()).toEqual(['No', 'Yes', '@Li Wei Thanks!'])

  // Hello gets id 13 and the posted answer has 99. The list does not know 99, so the page puts its
  // own answer after the three listed ones.
  listed = comment('No', 'Yes', 'Hello')
  await setLocale('ru')
  await expect.poll(texts).toEqual(['No', 'Yes', 'Hello', '@Li Wei Thanks!'])
})

test('where an earlier version has come through, what was changed since is not shown as posted', async () => {
  const { draft, send, texts } = await open()
  const answer = vi.mocked(request).getMockImplementation()!
  vi.mocked(request).mockImplementation(async (options) => {
    if (options.method !== 'POST') return answer(options)
    // The reply carries id 13, which is also the id of the third listed answer. The page adds
    // nothing of its own, and the thread gets the earlier text from the list.
    const body = JSON.stringify({ code: 0, data: { id: 13 }, earlier: true })
    return { status: 200, headers: {}, body }
  })
  listed = comment('No', 'Yes', 'Thanks')
  draft.value = 'Thanks, I will come'
  await send()
  expect(draft.value).toBe('Thanks, I will come')
  await expect.poll(texts).toEqual(['No', 'Yes', 'Thanks'])
})

/** What is written to or taken back is gone. */
function letAllBeGone() {
  const answer = vi.mocked(request).getMockImplementation()!
  vi.mocked(request).mockImplementation(async (options) => {
    // Reads still go to the mock that was in place before; only writes are answered with the
    // error.
    if (options.url.includes('/user/comments') || options.method === 'GET') return answer(options)
    return { status: 200, headers: {}, body: JSON.stringify({ code: 65, message: 'Gone' }) }
  })
}

test('a comment that was taken back on another phone goes at the next answer', async () => {
  const { thread, draft, send } = await open()
  letAllBeGone()
  // The list now holds only comment 2, so the page, which was opened for comment 1, finds no
  // record when it reads again.
  listed = { ...comment(), id: 2 }
  draft.value = 'Thanks!'
  expect(await send()).toBe(false)
  await expect.poll(() => thread.record.value).toBeUndefined()
})

test('an answer that was taken back on another phone goes when it is taken back here', async () => {
  const { draft, send, texts, thread, askWithdraw, withdrawal } = await open()
  draft.value = 'Thanks!'
  await send()
  expect(texts()).toEqual(['No', 'Yes', 'Thanks!'])
  letAllBeGone()
  // This is the answer with id 99, which only the page itself has added. The failed deletion must
  // still mark it as withdrawn, or it would be appended again after the reload.
  askWithdraw(thread.record.value!.replies[2]!)
  await withdrawal.onOk('')
  await expect.poll(texts).toEqual(['No', 'Yes'])
})

test('what was taken back stays away, also for whoever comes back in another language', async () => {
  const { thread, askWithdraw, withdrawal, texts } = await open()
  askWithdraw(thread.record.value!.replies[0]!)
  await withdrawal.onOk('')
  expect(texts()).toEqual(['Yes'])
  // The count is taken from the replies that are left, not from the 2 that the list reported.
  expect(thread.record.value!.replyCount).toBe(1)
  listed = undefined
  await setLocale('ru')
  expect(texts()).toEqual(['Yes'])
  // A newly opened page knows nothing of the first one's withdrawals, and the list is failing, so
  // Yes alone can only come from the cached thread.
  expect((await open()).texts()).toEqual(['Yes'])
})
