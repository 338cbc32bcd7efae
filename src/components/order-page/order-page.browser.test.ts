/*
 * Mounts the order page with a fake loader whose answer follows a local status, and reads the
 * page's text to see when it loads again. A shown page picks up changes by a timer, a hidden one
 * waits until it is current, and a raised reload tick brings the new status too.
 */
import { expect, test, vi } from 'vitest'
import { BuyerOrderListItem } from '@/api/orders'
import type { ListPaging } from '@/composables/loading/list-pages'
import { setLocale } from '@/locale/locale'
import { mount } from '@/testing/mount'
import { fillHoles } from '@/utils/record'
import OrderPage from './order-page.vue'

vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return {
    isGuest: ref(false),
    sessionHasToken: ref(true),
    sessionUserId: ref(1),
    loadSession: vi.fn(),
  }
})

test('the orders in sight follow what happens, the others wait for their turn', async () => {
  await setLocale('en')
  // Only intervals are faked: the polling of the expectations needs real timeouts to go on.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  let status = 'SHIPPED'
  const loadPage = vi.fn(async (_: ListPaging, _tab: string) => ({
    total: 1,
    list: [fillHoles({ id: 1, orderType: 'used_car', status }, BuyerOrderListItem)],
  }))
  const { host, props } = mount(OrderPage, {
    ...{ role: 'buyer', loadPage, status: 'all', current: true, reloadTick: 0 },
  })
  const says = (text: string) => expect.poll(() => host.textContent).toContain(text)
  await says('Awaiting delivery')
  status = 'DELIVERED'
  await vi.advanceTimersByTimeAsync(18_000)
  await says('Confirm receipt')

  props.current = false
  status = 'COMPLETED'
  await vi.advanceTimersByTimeAsync(60_000)
  // The first load and one poll within the 18 seconds; the hidden minute has added none.
  expect(loadPage).toHaveBeenCalledTimes(2)
  props.current = true
  await says('Completed')

  status = 'DISPUTED'
  props.reloadTick = 1
  await says('Refund / after-sales')
  vi.useRealTimers()
})
