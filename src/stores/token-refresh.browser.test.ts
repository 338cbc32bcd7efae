import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { clearSessionTokens, saveTokens } from '@/api/tokens'

type Tab = typeof import('@/api/http') &
  typeof import('./token-refresh') &
  typeof import('./session-check') &
  typeof import('@/api/tokens')

const tabs: HTMLIFrameElement[] = []
let refreshToken = 'old-refresh'
let refreshes = 0

const reply = (envelope: object) => new Response(JSON.stringify(envelope))
/** A backend that takes a refresh token once and is slow to give new ones. */
async function backend(address: string, { headers, body }: RequestInit) {
  if (address.includes('/common/auth/refresh')) {
    refreshes++
    if ((JSON.parse(body as string) as { refreshToken: string }).refreshToken !== refreshToken) {
      return reply({ code: 401 })
    }
    refreshToken = 'new-refresh'
    await new Promise((resolve) => setTimeout(resolve, 100))
    return reply({ code: 0, data: { token: 'new', refreshToken, accessExpiresAt: 0 } })
  }
  const { Authorization } = headers as Record<string, string>
  return reply(Authorization === 'Bearer new' ? { code: 0, data: 'answer' } : { code: 401 })
}

/** The app in a tab of its own, which shares nothing but the browser's storage and locks. */
async function openTab(): Promise<Tab> {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  tabs.push(frame)
  const tab = frame.contentWindow as Window & typeof globalThis
  tab.fetch = backend as typeof fetch
  // By the addresses under which they import each other, so that a tab has each of them once.
  const files = ['api/http', 'stores/token-refresh', 'stores/session-check', 'api/tokens']
  const modules = files.map((file) => tab.eval(`import('/src/${file}.ts')`) as Promise<Tab>)
  return Object.assign({}, ...(await Promise.all(modules)))
}

beforeEach(() => localStorage.clear())
afterEach(() => tabs.splice(0).forEach((frame) => frame.remove()))

test('two tabs with expired tokens renew them once, and both go on', async () => {
  const [first, second] = [await openTab(), await openTab()]
  first.saveTokens('old', 'old-refresh', 0, 0)
  const calls = [first, second, first, second].map((tab) =>
    tab.sendRequest({ url: '/user/orders', method: 'POST' }),
  )
  expect(await Promise.all(calls)).toEqual(Array(4).fill('answer'))
  expect(refreshes).toBe(1)
  expect([first.getAccessToken(), second.readStoredRefreshToken()]).toEqual(['new', 'new-refresh'])
})

test('other tabs learn of the end of a session when its tokens are gone', () => {
  saveTokens('token', 'refresh', 0, 0)
  const remove = vi.spyOn(Storage.prototype, 'removeItem')
  clearSessionTokens()
  expect(remove).toHaveBeenLastCalledWith('velmor_session_id')
  remove.mockRestore()
})
