/*
 * Drives the address sheet with a region source that fails at first, and checks that the missing
 * level appears without another pick. Fake timers make the wait for the repeated request
 * immediate.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import { ApiError } from '@/api/api-error'
import { Region } from '@/api/dictionaries'
import { loadRegionChildren } from '@/composables/texts/region-tree'
import type { CompanyAddress } from './company-address'
import { useCompanyAddress } from './use-company-address'

// The rest of the module stays real, so `toRegionOptions` still converts the faked regions.
vi.mock('@/composables/texts/region-tree', async (load) => ({
  ...(await load<object>()),
  loadRegionChildren: vi.fn(),
}))

test('a province whose cities did not come has them a moment later', async () => {
  vi.useFakeTimers()
  let isBusy = true
  vi.mocked(loadRegionChildren).mockImplementation(async (parentCode) => {
    if (parentCode === 'zj' && isBusy) throw new ApiError(500, '')
    return [{ ...Region, code: `${parentCode}-1`, name: 'Somewhere', type: 0 }] as never
  })
  const address = shallowRef({ region: { ...Region, countryCode: 'cn' } } as CompanyAddress)
  // The loaders are created outside a component, so a scope of their own lets the test end their
  // effects with `stop`.
  const scope = effectScope()
  const picker = scope.run(() =>
    useCompanyAddress(
      () => address.value,
      (next) => (address.value = next),
    ),
  )!
  const offers = () => picker.sheet.levels.filter(({ disabled }) => !disabled).map(({ key }) => key)

  picker.open()
  // No time passes, but the promises of the first loads get to settle.
  await vi.advanceTimersByTimeAsync(0)
  picker.sheet.onLevel('province')
  await picker.sheet.onPick('zj', 'Zhejiang')
  expect(offers()).toEqual(['country', 'province'])

  isBusy = false
  await vi.advanceTimersByTimeAsync(2000)
  expect(offers()).toEqual(['country', 'province', 'city'])
  scope.stop()
  vi.useRealTimers()
})
