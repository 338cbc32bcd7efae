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
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import type { useListLoader } from '@/composables/loading/use-list-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { PHONE_LENGTH } from '@/utils/account-checks'
import { SUBACCOUNT_PERMISSIONS, togglePermission, withOrders } from './permissions'

/** The sheet in which an account for staff is opened, or its permissions are changed. */
export function useSubAccountSheet(list: ReturnType<typeof useListLoader<SubAccount>>) {
  const show = ref(false)
  /** None for a new account. */
  const edited = shallowRef<SubAccount>()
  const phone = ref('')
  const permissions = shallowRef<readonly PermissionCode[]>([])
  /** What was ticked or unticked since the sheet was opened. */
  const touched = new Set<PermissionCode>()
  /** What is wrong, and is said below it. */
  const wrongField = ref<'phone' | 'permissions' | ''>('')
  onNextUser(() => (show.value = false))

  function open(account?: SubAccount): void {
    edited.value = account
    phone.value = account?.phone ?? ''
    permissions.value = account?.permissions ?? []
    touched.clear()
    choose(withOrders(permissions.value))
    wrongField.value = ''
    show.value = true
  }

  function setPhone(text: string): void {
    phone.value = text
    wrongField.value = ''
  }

  function choose(codes: readonly PermissionCode[]): void {
    for (const { value } of SUBACCOUNT_PERMISSIONS)
      if (codes.includes(value) !== permissions.value.includes(value)) touched.add(value)
    permissions.value = codes
    wrongField.value = ''
  }

  const findWrongField = () => {
    if (!edited.value && phone.value.length !== PHONE_LENGTH) return 'phone'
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

  /** Changes what was chosen here, and leaves all else as others have set it meanwhile. */
  async function savePermissions(account: SubAccount): Promise<void> {
    const now = await list.latest(account)
    const granted = [
      ...now.permissions.filter((code) => !touched.has(code)),
      ...permissions.value.filter((code) => touched.has(code)),
    ]
    await updateSubAccount(account.id, { permissions: granted })
    // The next sheet begins with them, also before the list has come.
    list.updateRow(account.id, (row) => ({ ...row, permissions: granted }))
  }

  const { busy, submitSheet } = useActions({
    async submitSheet() {
      wrongField.value = findWrongField()
      if (wrongField.value) return false
      if (edited.value) await savePermissions(edited.value)
      else await openAccount({ phone: phone.value, permissions: [...permissions.value] })
      show.value = false
      showToast(
        translate(edited.value ? 'merchantSubAccounts.savedPerm' : 'merchantSubAccounts.created'),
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
    isEditing: computed(() => edited.value !== undefined),
    openCreate: () => open(),
    openEdit: (account: SubAccount) => open(account),
    closeSheet,
    setPhone,
    togglePermission: (code: PermissionCode) => choose(togglePermission(permissions.value, code)),
    submitSheet,
  }
}

export type SubAccountSheet = ReturnType<typeof useSubAccountSheet>
