/*
 * Plays sign-ins and sign-outs against a form page whose surroundings are mocked, and counts how
 * often it loads and closes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'

/**
 * Hoisted because mock factories run before the module's other code; the factory puts its refs
 * into this same object, so `signIn` changes what the form watches.
 */
const session = vi.hoisted(
  () => ({}) as { isGuest: { value: boolean }; sessionUserId: { value: number } },
)
const leavePage = vi.hoisted(() => vi.fn())
vi.mock('@/stores/session', () =>
  Object.assign(session, { isGuest: ref(false), sessionUserId: ref(0) }),
)
vi.mock('@/platform/pages/page-hooks', () => ({ onPageShow: () => {} }))
vi.mock('./use-form-exit', () => ({ useFormExit: () => {} }))
vi.mock('../push/push-banners', () => ({ useNoBanners: () => {} }))
vi.mock('../actions/use-leave-page', () => ({ useLeavePage: () => leavePage }))

const { useFormOwner } = await import('./use-form-owner')

beforeEach(() => leavePage.mockClear())

async function signIn(user: number) {
  // Id 0 means a guest. Both refs change before the tick, so the watcher sees them together.
  session.isGuest.value = user === 0
  session.sessionUserId.value = user
  await nextTick()
}

test('a form is loaded once there is a user, kept for him and closed for another one', async () => {
  await signIn(0)
  const load = vi.fn()
  const page = effectScope()
  page.run(() => useFormOwner({ load }))
  expect(load).not.toHaveBeenCalled()

  await signIn(1)
  await signIn(0)
  await signIn(1)
  expect(load).toHaveBeenCalledOnce()
  expect(leavePage).not.toHaveBeenCalled()

  // User 1 remains the owner while signed out, so user 2 makes the page close.
  await signIn(0)
  await signIn(2)
  expect(leavePage).toHaveBeenCalledOnce()
  page.stop()
})
