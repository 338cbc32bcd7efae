import { computed, ref, shallowRef } from 'vue'
import { isNetworkError } from '@/api/api-error'
import type { PermissionCode } from '@/api/auth'
import {
  createSubAccount,
  fetchSubAccounts,
  updateSubAccount,
  type SubAccount,
  type SubAccountCreateRequest,
} from '@/api/sub-accounts'
import { toggleCode } from '@/components/choice-chips/toggle-code'
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import type { useListLoader } from '@/composables/loading/use-list-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { PHONE_LENGTH } from '@/utils/account-checks'

/** The sheet in which an account for staff is opened, or its permissions are changed. */
export function useSubAccountSheet(list: ReturnType<typeof useListLoader<SubAccount>>) {
  const show = ref(false)
  /** 0 for a new account. */
  const editedId = ref(0)
  const phone = ref('')
  const permissions = shallowRef<readonly PermissionCode[]>([])
  /** What is wrong, and is said below it. */
  const wrongField = ref<'phone' | 'permissions' | ''>('')
  onNextUser(() => (show.value = false))

  function open(id: number, itsPhone: string, itsPermissions: readonly PermissionCode[]) {
    editedId.value = id
    phone.value = itsPhone
    permissions.value = itsPermissions
    wrongField.value = ''
    show.value = true
  }

  async function openEdit(account: SubAccount): Promise<void> {
    open(account.id, account.phone, account.permissions)
    const now = await list.latest(account)
    // What has been chosen meanwhile stays, and another account has its own.
    if (permissions.value === account.permissions) permissions.value = now.permissions
  }

  function setPhone(text: string): void {
    phone.value = text
    wrongField.value = ''
  }

  function togglePermission(code: PermissionCode): void {
    permissions.value = toggleCode(permissions.value, code)
    wrongField.value = ''
  }

  const findWrongField = () => {
    if (!editedId.value && phone.value.length !== PHONE_LENGTH) return 'phone'
    return permissions.value.length === 0 ? 'permissions' : ''
  }

  /** The number for which an account was asked without an answer. */
  let unansweredPhone = ''

  /** The account that an earlier try has opened; who was on the list already has not come by it. */
  async function findOpened(phone: string): Promise<SubAccount | undefined> {
    const hasNumber = (account: SubAccount) => account.phone === phone
    if (phone !== unansweredPhone || list.rows.value.some(hasNumber)) return undefined
    return (await fetchSubAccounts()).list.find(hasNumber)
  }

  /** Opens an account, or gives the one that an earlier try has opened the permissions chosen since. */
  async function openAccount(account: SubAccountCreateRequest): Promise<void> {
    const { phone, permissions } = account
    const opened = await findOpened(phone)
    try {
      await (opened ? updateSubAccount(opened.id, { permissions }) : createSubAccount(account))
      unansweredPhone = ''
    } catch (failure) {
      if (isNetworkError(failure)) unansweredPhone = phone
      throw failure
    }
  }

  const { busy, submitSheet } = useActions({
    async submitSheet() {
      wrongField.value = findWrongField()
      if (wrongField.value) return false
      const granted = [...permissions.value]
      if (editedId.value) {
        await updateSubAccount(editedId.value, { permissions: granted })
        // Switching the account off sends along what its row says.
        list.updateRow(editedId.value, (account) => ({ ...account, permissions: granted }))
      } else await openAccount({ phone: phone.value, permissions: granted })
      show.value = false
      showToast(
        translate(editedId.value ? 'merchantSubAccounts.savedPerm' : 'merchantSubAccounts.created'),
      )
      void list.refresh()
    },
  })

  /** Not while it saves: the answer would close it for the next account. */
  function closeSheet(): void {
    if (!busy.value) show.value = false
  }

  return {
    show,
    phone,
    permissions,
    wrongField,
    busy,
    isEditing: computed(() => editedId.value > 0),
    openCreate: () => open(0, '', []),
    openEdit,
    closeSheet,
    setPhone,
    togglePermission,
    submitSheet,
  }
}

export type SubAccountSheet = ReturnType<typeof useSubAccountSheet>
