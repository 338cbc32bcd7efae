/*
 * Exercises the cancel dialog's composable for both roles, with the two order calls and the toast
 * replaced by spies. A test opens the question through `ask`, confirms it with `onOk`, and then
 * looks at three effects: whether the question still shows, how often the list was reloaded, and
 * which toast appeared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import type { OrderRole } from '@/api/order-status'
import { setLocale } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useOrderCancelDialog } from './use-order-cancel-dialog'

/**
 * `vi.mock` factories are lifted above the imports, so the spies they use have to be created by
 * `vi.hoisted`.
 */
const { asBuyer, asDealer } = vi.hoisted(() => ({ asBuyer: vi.fn(), asDealer: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
// Each stub returns the spy instead of being it, so the spy is what receives the order id and the
// body with the reason.
vi.mock('@/api/orders', () => ({
  cancelBuyerOrder: () => asBuyer,
  cancelDealerOrder: () => asDealer,
}))
vi.mock('@/stores/session', async () => ({ sessionUserId: (await import('vue')).ref(1) }))

beforeEach(async () => {
  await setLocale('en')
  // The spies are shared by the whole file; without this, calls from an earlier test would break
  // the `not.toHaveBeenCalled` checks.
  vi.clearAllMocks()
})

function ask(role: OrderRole, orderId = 7) {
  const reload = vi.fn()
  const { askCancel, cancelDialog } = effectScope().run(() => useOrderCancelDialog(role, reload))!
  askCancel({ id: orderId, title: 'Zeekr 001', orderNo: 'VM7' })
  return { reload, question: cancelDialog.question }
}

test('a buyer may give no reason', async () => {
  const { reload, question } = ask('buyer')
  await question.onOk('')
  expect(asBuyer).toHaveBeenCalledWith(7, { reason: '' })
  expect(showToast).toHaveBeenCalledWith('Order cancelled')
  expect([question.show, reload.mock.calls.length]).toEqual([false, 1])
})

test('a merchant must give one, and can send it again when the first try fails', async () => {
  const { question } = ask('merchant')
  await question.onOk('')
  expect(showToast).toHaveBeenCalledWith('Please enter the cancellation reason')
  expect(asDealer).not.toHaveBeenCalled()

  // Only the first send is rejected. The question must stay open after it, and the second send
  // with the same reason closes it.
  asDealer.mockRejectedValueOnce(new ApiError(-1, ''))
  await question.onOk('Sold')
  expect(question.show).toBe(true)
  await question.onOk('Sold')
  expect(question.show).toBe(false)
})

test('what the other side has cancelled meanwhile is no longer asked about, and shows as it is', async () => {
  const { reload, question } = ask('buyer')
  // A 409 closes the question as a success would, but without a toast; the reload comes from the
  // `finally` branch.
  asBuyer.mockRejectedValueOnce(new ApiError(409, 'The order is already cancelled'))
  await question.onOk('')
  expect([question.show, reload.mock.calls.length]).toEqual([false, 1])
  expect(showToast).not.toHaveBeenCalled()
})

test('without an order there is nothing to ask', () => {
  // An id of 0 fails `about.id > 0`, so `ask` is never reached.
  expect(ask('buyer', 0).question.show).toBe(false)
})
