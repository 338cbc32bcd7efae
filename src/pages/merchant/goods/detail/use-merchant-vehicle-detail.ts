/*
 * Loads one vehicle record by id and derives from it what the page offers: a bottom bar, a removal
 * dialog and the handlers behind them. The toggle's label and the status it sends both follow one
 * computed flag on the loaded record, so the refresh after a toggle moves both. The buttons are
 * tied to their handlers by key strings alone.
 */
import { computed } from 'vue'
import {
  deleteDealerVehicle,
  fetchDealerVehicle,
  setDealerVehicleStatus,
} from '@/api/dealer-vehicles'
import type { BottomBarAction } from '@/components/bottom-bar/bottom-bar-action'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { useQuestion } from '@/composables/actions/use-question'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { openListingForm } from '@/composables/navigation/open-listing-form'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'

/** A car of the merchant's own, and what can be done with it. */
export function useMerchantVehicleDetail(id: number) {
  const detail = useRecordLoader(() => fetchDealerVehicle(id), {
    needs: 'user',
    reloadOn: [currentLocale],
  })
  // Also false while no record is loaded, and for 0, 2 and 3; the toggle then sends 1.
  const isOnSale = computed(() => detail.record.value?.status === 1)
  const leavePage = useLeavePage()

  const { busy, toggleStatus } = useActions({
    async toggleStatus() {
      // A refusal, too, tells that the car is no longer what the page shows: it may be sold.
      await setDealerVehicleStatus(id, { status: isOnSale.value ? 0 : 1 }).finally(detail.refresh)
    },
  })

  const { ask: askRemove, dialog: removal } = useQuestion(
    async () => {
      // A rejected delete skips the toast and the leaving, so the page stays on the car.
      await deleteDealerVehicle(id)
      showToast(translate('common.deleted'))
      await leavePage()
    },
    { retry: true },
  )

  const barActions = computed((): BottomBarAction[] => [
    { key: 'delete', text: translate('merchantGoodsDetail.actionDelete') },
    {
      key: 'toggle',
      text: translate(isOnSale.value ? 'merchantGoods.actionOffline' : 'merchantGoods.actionOn'),
      busy: busy.value,
    },
    { key: 'edit', text: translate('merchantGoodsDetail.actionEdit'), primary: true },
  ])

  // These keys have to match those in barActions; a key without an entry does nothing.
  const actions: Record<string, () => unknown> = {
    delete: () => askRemove(),
    toggle: toggleStatus,
    edit: () => openListingForm(detail.record.value!),
  }

  return { detail, removal, barActions, onBarAction: (key: string) => actions[key]?.() }
}
