import { computed, ref, watch } from 'vue'
import { updateProfile } from '@/api/account'
import { fetchAuthMe } from '@/api/auth'
import { uploadOssFile } from '@/api/object-storage'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { forumRefreshTick } from '@/stores/forum-signals'
import { loadSession } from '@/stores/session'
import { chooseImages } from '@/utils/choose-images'
import { shrinkPicture } from '@/utils/shrink-picture'

/** Sharp in the largest circle that shows it. */
const AVATAR_PX = 512

/** The name and the picture of the signed-in user. A new picture is uploaded when it is saved. */
export function useProfileEditor() {
  const profile = useRecordLoader(
    async () => {
      const { nickname, email, phone, avatar } = await fetchAuthMe()
      const account = email || phone
      return nickname || account ? { nickname, account, avatar } : null
    },
    { needs: 'user', reloadOn: [currentLocale] },
  )
  const { record } = profile

  const username = ref('')
  /** The local path of a picture that is not saved yet. */
  const pickedAvatarPath = ref('')
  // Whoever only has to sign in again finds what he has changed.
  let isFilled = false
  onNextUser(() => (isFilled = false))
  watch(record, (saved) => {
    if (!saved || isFilled) return
    isFilled = true
    username.value = saved.nickname
    pickedAvatarPath.value = ''
  })

  /** The names that saves without an answer have sent. */
  const sentNames: string[] = []
  /** "" for the old one. An emptied one leaves it as it is, too. */
  const newName = () => {
    const typed = username.value.trim()
    return isUnsaved(typed, [record.value?.nickname, ...sentNames]) ? typed : ''
  }
  const leavePage = useLeavePage()
  const { busy: saving, save } = useActions({
    async save() {
      const [typed, nickname, picked] = [username.value.trim(), newName(), pickedAvatarPath.value]
      if (!nickname && !picked) {
        showToast(translate('buyerMineProfile.noChange'))
        return false
      }
      const avatar = picked && (await uploadOssFile(await shrinkPicture(picked, AVATAR_PX, 85))).key
      await sendVersion(typed, sentNames, () => updateProfile({ nickname, avatar }))
      await loadSession()
      forumRefreshTick.value++
      showToast(translate('buyerMineProfile.saved'))
      await leavePage()
    },
  })

  async function chooseAvatar() {
    recordBreadcrumb('tap:pick_image')
    const { paths } = await chooseImages({ count: 1, drawable: true })
    if (paths[0]) pickedAvatarPath.value = paths[0]
  }

  return {
    profile,
    username,
    avatar: computed(() => pickedAvatarPath.value || (record.value?.avatar ?? '')),
    chooseAvatar,
    isChanged: () => newName() !== '' || pickedAvatarPath.value !== '',
    saving,
    save,
  }
}
