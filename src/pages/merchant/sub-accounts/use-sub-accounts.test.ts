import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import {
  createSubAccount,
  fetchSubAccounts,
  SubAccount,
  updateSubAccount,
} from '@/api/sub-accounts'
import { setLocale } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useSubAccounts } from './use-sub-accounts'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/api/sub-accounts', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchSubAccounts: vi.fn(),
  createSubAccount: vi.fn(),
  updateSubAccount: vi.fn(),
}))
vi.mock('@/stores/session', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  isGuest: (await import('vue')).ref(false),
}))

const WANG: SubAccount = {
  ...SubAccount,
  ...{ id: 1, phone: '13800000101', permissions: ['publish', 'order_manage'], status: 1 },
}
const LI: SubAccount = { ...WANG, id: 2, phone: '13800000102' }

/** The next call finds a slow line: its answer comes with the function that this gives. */
function hold(call: (...args: never[]) => Promise<unknown>): () => void {
  let answer = () => {}
  vi.mocked(call).mockReturnValueOnce(new Promise<void>((resolve) => (answer = resolve)))
  return () => answer()
}

beforeAll(() => setLocale('en'))
beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(fetchSubAccounts).mockResolvedValue({ list: [WANG, LI] })
})

async function openStaff() {
  const staff = effectScope().run(useSubAccounts)!
  await staff.list.load()
  return staff
}

test('a right that was taken away stays so when the account is switched off, also when the list could not be read since', async () => {
  const { list, sheet, toggleStatus } = await openStaff()
  vi.mocked(fetchSubAccounts).mockRejectedValue(new ApiError(NETWORK_ERROR_CODE, ''))
  sheet.openEdit(WANG)
  sheet.togglePermission('order_manage')
  void sheet.submitSheet()
  await expect.poll(() => sheet.show.value).toBe(false)
  await toggleStatus(list.rows.value[0]!)
  expect(updateSubAccount).toHaveBeenLastCalledWith(1, { permissions: ['publish'], status: 0 })
})

test('a right that was taken away on another device is not given back here', async () => {
  const { list, sheet, toggleStatus } = await openStaff()
  const [shown] = list.rows.value
  const now: SubAccount = { ...WANG, permissions: ['publish'] }
  vi.mocked(fetchSubAccounts).mockResolvedValue({ list: [now, LI] })
  await toggleStatus(shown!)
  expect(updateSubAccount).toHaveBeenLastCalledWith(1, { permissions: ['publish'], status: 0 })
  sheet.openEdit(shown!)
  await expect.poll(() => sheet.permissions.value).toEqual(['publish'])
})

test('on a slow line, a sheet stays until its account is saved, and the next one is free at once', async () => {
  const { sheet } = await openStaff()
  const answer = hold(updateSubAccount)
  hold(fetchSubAccounts)
  sheet.openEdit(WANG)
  void sheet.submitSheet()
  sheet.closeSheet()
  expect(sheet.show.value).toBe(true)
  answer()
  await expect.poll(() => sheet.show.value).toBe(false)
  expect(showToast).toHaveBeenCalledExactlyOnceWith('Permissions updated')

  sheet.openEdit(LI)
  await expect.poll(() => sheet.busy.value).toBe(false)
  sheet.closeSheet()
  expect(sheet.show.value).toBe(false)
})

test('a number is given to a new account once, also when the first answer was lost', async () => {
  const { sheet } = await openStaff()
  const create = (phone: string) => {
    sheet.openCreate()
    sheet.setPhone(phone)
    sheet.togglePermission('shop')
    return sheet.submitSheet()
  }
  const lost = new ApiError(NETWORK_ERROR_CODE, '')
  const taken = new ApiError(409, 'This number already has an account')
  const NEW = { ...LI, id: 3, phone: '13800000103' }

  vi.mocked(createSubAccount).mockRejectedValueOnce(lost).mockRejectedValue(taken)
  expect(await create(NEW.phone)).toBe(false)
  const list = [WANG, LI, NEW]
  vi.mocked(fetchSubAccounts).mockResolvedValue({ list }).mockResolvedValueOnce({ list })
  hold(fetchSubAccounts)
  expect(await create(NEW.phone)).toBe(true)
  expect(updateSubAccount).toHaveBeenCalledExactlyOnceWith(3, { permissions: ['shop'] })
  await expect.poll(() => sheet.busy.value).toBe(false)
  expect(await create(NEW.phone)).toBe(false)

  // Who was there before has not come by the try that was lost.
  vi.mocked(createSubAccount).mockRejectedValueOnce(lost)
  expect([await create(LI.phone), await create(LI.phone)]).toEqual([false, false])
  expect(updateSubAccount).toHaveBeenCalledOnce()
})
