/*
 * Runs the staff list, its status switch and its sheet together, with the account calls and the
 * toast mocked. Answers queued for one call are used up in the order of the calls, before the
 * standing answer of beforeEach applies; so the order in which a test queues them must match the
 * order in which the code reads and refreshes. Holding the refresh shows what the rows and the
 * sheet hold before a new list arrives.
 */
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
// The rest of the module stays real, as the SubAccount defaults are used below.
vi.mock('@/api/sub-accounts', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchSubAccounts: vi.fn(),
  createSubAccount: vi.fn(),
  updateSubAccount: vi.fn(),
}))
// Vue is imported inside the factory because vi.mock is hoisted above the imports of the file.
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
  // The promise runs its function at once, so the resolver is in place before this returns. A call
  // whose function is never used stays pending to the end of the test.
  let answer = () => {}
  vi.mocked(call).mockReturnValueOnce(new Promise<void>((resolve) => (answer = resolve)))
  return () => answer()
}

beforeAll(() => setLocale('en'))
beforeEach(() => {
  // Also drops queued answers that a test left unused, which would otherwise reach the next one.
  // The standing answer goes as well, so it is set again afterwards.
  vi.resetAllMocks()
  vi.mocked(fetchSubAccounts).mockResolvedValue({ list: [WANG, LI] })
})

async function openStaff() {
  // The scope stands in for a component, to which watchers and computed values would otherwise
  // belong.
  const staff = effectScope().run(useSubAccounts)!
  await staff.list.load()
  return staff
}

/** On another device, Wang's rights are changed. */
const grantElsewhere = (...permissions: SubAccount['permissions']) =>
  vi.mocked(fetchSubAccounts).mockResolvedValueOnce({ list: [{ ...WANG, permissions }, LI] })

test('a right that was taken away on another device is not given back when the account is switched off, also with another one', async () => {
  const { list, toggleStatus } = await openStaff()
  // The first reading after the load is the one before the update, and finds that order_manage is
  // gone. The next, the refresh, is held.
  grantElsewhere('publish')
  hold(fetchSubAccounts)
  const isDone = toggleStatus(WANG)
  void toggleStatus(LI)
  await isDone
  const off = { permissions: ['publish'], status: 0 }
  expect(updateSubAccount).toHaveBeenCalledExactlyOnceWith(1, off)
  // With the refresh held, the row can have its new rights and status only from the save itself.
  // The switch for Li came while the first was busy, and changed nothing.
  expect(list.rows.value).toEqual([{ ...WANG, ...off }, LI])
})

test('a sheet changes only the rights that were ticked or unticked in it', async () => {
  const { list, sheet } = await openStaff()
  sheet.openEdit(WANG)
  grantElsewhere('publish')
  sheet.togglePermission('shop')
  vi.mocked(updateSubAccount).mockRejectedValueOnce(new ApiError(NETWORK_ERROR_CODE, ''))
  await sheet.submitSheet()
  // That try may have come through.
  sheet.togglePermission('shop')
  // Shop is now unticked again, but counts as touched all the same, since the sheet never forgets
  // a touched right before it is opened anew.
  sheet.togglePermission('edit')
  grantElsewhere('publish', 'shop')
  hold(fetchSubAccounts)
  await sheet.submitSheet()
  // The latest record has publish and shop. Shop was touched and is not ticked, so it goes; edit
  // was touched and is ticked, so it comes. The sheet still shows order_manage, but nobody touched
  // it here, so it is not given back.
  expect(updateSubAccount).toHaveBeenLastCalledWith(1, { permissions: ['publish', 'edit'] })
  // So the next sheet begins, also before the list has come.
  expect(list.rows.value[0]!.permissions).toEqual(['publish', 'edit'])
})

test('while it cannot be told what staff may do by now, nothing is sent', async () => {
  const { sheet, toggleStatus } = await openStaff()
  // Every later reading fails, so both the switch and the sheet stop before their update.
  vi.mocked(fetchSubAccounts).mockRejectedValue(new ApiError(NETWORK_ERROR_CODE, ''))
  expect(await toggleStatus(WANG)).toBe(false)
  sheet.openEdit(WANG)
  expect(await sheet.submitSheet()).toBe(false)
  expect(sheet.show.value).toBe(true)
  expect(updateSubAccount).not.toHaveBeenCalled()
})

test('on a slow line, a sheet stays until its account is saved, and the next one is free at once', async () => {
  const { sheet } = await openStaff()
  const answer = hold(updateSubAccount)
  sheet.openEdit(WANG)
  void sheet.submitSheet()
  // Has no effect while the save runs; otherwise its late answer could close a sheet opened for
  // somebody else.
  sheet.closeSheet()
  expect(sheet.show.value).toBe(true)
  // The sheet has to close and become free without waiting for the refreshed list.
  hold(fetchSubAccounts)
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

  // The first try gets no answer, and each later one is told that the number is taken, as if the
  // first had come through.
  vi.mocked(createSubAccount).mockRejectedValueOnce(lost).mockRejectedValue(taken)
  expect(await create(NEW.phone)).toBe(false)
  const list = [WANG, LI, NEW]
  // The one-time answer serves the search for the opened account. Without it the held call below
  // would be used up there, and the search would never end.
  vi.mocked(fetchSubAccounts).mockResolvedValue({ list }).mockResolvedValueOnce({ list })
  hold(fetchSubAccounts)
  expect(await create(NEW.phone)).toBe(true)
  // The number was not on the shown list but is in the new reading, so account 3 gets the chosen
  // rights instead of a second creation.
  expect(updateSubAccount).toHaveBeenCalledExactlyOnceWith(3, { permissions: ['shop'] })
  await expect.poll(() => sheet.busy.value).toBe(false)
  // The success cleared the remembered number, so this is a plain creation again, and is refused.
  expect(await create(NEW.phone)).toBe(false)

  // Who was there before has not come by the try that was lost.
  vi.mocked(createSubAccount).mockRejectedValueOnce(lost)
  // Li was on the list before the lost try, so the second call creates again and is refused, and
  // Li's rights stay untouched.
  expect([await create(LI.phone), await create(LI.phone)]).toEqual([false, false])
  expect(updateSubAccount).toHaveBeenCalledOnce()
})
