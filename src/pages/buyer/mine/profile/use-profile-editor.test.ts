/*
 * Runs the profile editor with its account, upload, picture choice and leaving of the page mocked,
 * and checks what a save sends and what is left after one that fails. edit prepares a loaded
 * editor with a typed name and perhaps a picture; the tests then save and look at the mocks. The
 * account read is the same every time: Anna, with the picture 'old'.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { updateProfile } from '@/api/account'
import { ApiError } from '@/api/api-error'
import { uploadOssFile } from '@/api/object-storage'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'
import { useProfileEditor } from './use-profile-editor'

const leavePage = vi.fn()
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/utils/choose-images', () => ({ chooseImages: vi.fn() }))
vi.mock('@/composables/app-log/breadcrumbs', () => ({ recordBreadcrumb: vi.fn() }))
// vi.mock is hoisted above leavePage, so the factory may touch it just inside a function that runs
// later.
vi.mock('@/composables/actions/use-leave-page', () => ({ useLeavePage: () => leavePage }))
vi.mock('@/composables/forms/on-next-user', () => ({ onNextUser: vi.fn() }))
vi.mock('@/composables/loading/lacks-user', () => ({ lacksUser: () => false }))
vi.mock('@/stores/session', () => ({ loadSession: vi.fn() }))
vi.mock('@/api/object-storage', () => ({ uploadOssFile: vi.fn() }))
vi.mock('@/api/account', () => ({ updateProfile: vi.fn() }))
vi.mock('@/api/auth', () => ({
  fetchAuthMe: async () => ({ nickname: 'Anna', email: '', phone: '138', avatar: 'old' }),
}))

beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(uploadOssFile).mockResolvedValue({ key: 'new', bucket: '' })
})

async function edit(username: string, picture = '') {
  const editor = effectScope().run(useProfileEditor)!
  // Loaded before anything is typed, because the first record fills in the name and drops a picked
  // picture.
  await editor.profile.load()
  editor.username.value = username
  // No paths stand for a choice that was called off, which leaves the picture as it was.
  vi.mocked(chooseImages).mockResolvedValueOnce({ paths: picture ? [picture] : [], sizes: [] })
  await editor.chooseAvatar()
  return editor
}

// In what is sent, "" means unchanged. A name of blanks is trimmed to "" and so counts as no
// change.
test.each([
  ['nothing', 'Anna', '', undefined],
  ['an emptied name', ' ', '', undefined],
  ['the name', ' Anna K. ', '', { nickname: 'Anna K.', avatar: '' }],
  ['the picture', 'Anna', '/media/me.jpg', { nickname: '', avatar: 'new' }],
  ['both', 'Olga', '/media/me.jpg', { nickname: 'Olga', avatar: 'new' }],
])('saves what has changed: %s', async (_, username, picture, sent) => {
  const { save, avatar } = await edit(username, picture)
  expect(avatar.value).toBe(picture || 'old')
  expect(await save()).toBe(!!sent)
  expect(vi.mocked(updateProfile).mock.calls).toEqual(sent ? [[sent]] : [])
  expect(leavePage).toHaveBeenCalledTimes(sent ? 1 : 0)
  // One toast either way: that it was saved, or that there was nothing to save.
  expect(showToast).toHaveBeenCalledOnce()
})

test('what could not be saved stays to be sent again, also when the account is read anew', async () => {
  const { profile, save, username, avatar } = await edit('Olga', '/media/me.jpg')
  // The upload comes before the profile update, so its failure leaves updateProfile uncalled.
  vi.mocked(uploadOssFile).mockRejectedValueOnce(new ApiError(-1, ''))
  expect(await save()).toBe(false)
  await profile.load()
  expect(updateProfile).not.toHaveBeenCalled()
  expect([username.value, avatar.value]).toEqual(['Olga', '/media/me.jpg'])
  expect(await save()).toBe(true)
  expect(updateProfile).toHaveBeenCalledOnce()
})

test('the old name can be saved again after a save without an answer, which may have come through', async () => {
  const { save, username } = await edit('Olga')
  // Olga may have reached the server, so Anna is sent although the loaded record still says Anna.
  vi.mocked(updateProfile).mockRejectedValueOnce(new ApiError(-1, ''))
  expect(await save()).toBe(false)
  username.value = 'Anna'
  expect(await save()).toBe(true)
  expect(updateProfile).toHaveBeenLastCalledWith({ nickname: 'Anna', avatar: '' })
})
