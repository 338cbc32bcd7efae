/*
 * Gathers the sub-account list, its sheet and the actions that switch an account on or off or
 * delete it. Both actions wait for the server first and then change the same `list` by id, so a
 * row never runs ahead of a call that may fail.
 */
import {
  deleteSubAccount,
  fetchSubAccounts,
  updateSubAccount,
  type SubAccount,
} from '@/api/sub-accounts'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useStrayTap } from '@/platform/use-stray-tap'
import { useSubAccountSheet } from './use-sub-account-sheet'

/** The staff of a shop and what its owner can do about them. */
export function useSubAccounts() {
  const list = useListLoader({
    fetchPage: () => fetchSubAccounts(),
    keyOf: (account) => account.id,
    needs: 'user',
  })

  // The second of two quick taps on "Disable" hits "Enable" when the reply is quick, too.
  const isStrayTap = useStrayTap(list.rows)
  const { isBusy, toggleStatus } = useActions(
    {
      async toggleStatus(shown: SubAccount) {
        if (isStrayTap()) return false
        // The direction comes from the row as the user saw it: a shown 1 is sent as 0, whatever
        // `latest` gives. Only the id and the permissions are taken from the latest account.
        const isOn = shown.status === 1
        const { id, permissions } = await list.latest(shown)
        const changes = { permissions, status: isOn ? 0 : 1 }
        await updateSubAccount(id, changes)
        // A rejected update skips both this and the toast.
        list.updateRow(id, (account) => ({ ...account, ...changes }))
        showToast(translate(isOn ? 'merchantSubAccounts.disabled' : 'merchantSubAccounts.enabled'))
      },
    },
    { keyOf: ({ id }) => id },
  )

  const { ask: askDelete, dialog: deletion } = useQuestion(async ({ id }: SubAccount) => {
    await deleteSubAccount(id)
    list.removeRow(id)
    showToast(translate('merchantSubAccounts.deleted'))
  })

  return {
    list,
    sheet: useSubAccountSheet(list),
    isBusy,
    toggleStatus,
    askDelete,
    deletion,
  }
}
