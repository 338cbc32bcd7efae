/*
 * Keeps the cart's rows, the selection and the quantities being saved, and derives the groups,
 * counts and total from them. A new quantity shows at once and enters the loaded list when the
 * backend has taken it; a removed item leaves the list only after the backend has removed it. The
 * selection is a set of ids in a shallow ref, so it is replaced as a whole and not changed in
 * place. Totals, deletion and checkout work on `chosen`, the selected items that can be bought.
 */
import { computed, ref, shallowReactive, shallowRef, watch } from 'vue'
import { fetchCart, removeCartItem, updateCartQty, type CartItem } from '@/api/cart'
import { ORDER_TYPE_SERVICE, ORDER_TYPE_USED_CAR, type OrderType } from '@/api/order-status'
import { reportMistake } from '@/composables/actions/report-mistake'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { currentCurrency } from '@/stores/currency'
import { clamp } from '@/utils/clamp'
import { formatMoney } from '@/utils/money-format'
import { ORDER_UNIT_SEPARATOR, PAGE_ORDER_DOWN } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import {
  cartGroupSelectState,
  cartTotal,
  groupCartRows,
  payableItems,
  toggleItems,
} from './cart-groups'

/** Cars of the catalogue are asked about, not bought. */
const CART_ITEM_TYPES: readonly OrderType[] = [ORDER_TYPE_USED_CAR, ORDER_TYPE_SERVICE]

/**
 * The upper end for `changeQty`: a target of 12 becomes 10, and one of 0 becomes 1.
 */
export const MOST_OF_A_SERVICE = 10
/** The backend takes no more orders at once. */
const MOST_AT_ONCE = 50

/**
 * The order of the parts is type, id, quantity; `checkout` joins several such units with commas.
 */
const unitOf = ({ itemType, itemId, qty }: CartItem) =>
  [itemType, itemId, qty].join(ORDER_UNIT_SEPARATOR)

/** What the buyer has put into the cart: selected to be ordered or deleted, in the quantities that he wants. */
export function useCart() {
  const list = useListLoader({
    fetchPage: () => fetchCart(),
    // Rows of other types are dropped here, before anything is grouped, counted or selected.
    toRows: (items) => items.filter(({ itemType }) => CART_ITEM_TYPES.includes(itemType)),
    keyOf: ({ id }) => id,
    needs: 'user',
    reloadOn: [currentLocale],
  })

  /** Quantities that are shown already while the backend is told. */
  const changing = shallowReactive(new Map<number, number>())
  // Copies of the rows with the pending quantity laid over, so that the total follows a tap at
  // once. When the entry leaves `changing`, the row's own quantity counts again.
  const items = computed(() =>
    list.rows.value.map((item) => ({ ...item, qty: changing.get(item.id) ?? item.qty })),
  )
  const groups = computed(() => groupCartRows(items.value))

  const selected = shallowRef<ReadonlySet<number>>(new Set())
  const chosen = computed(() =>
    payableItems(items.value).filter(({ id }) => selected.value.has(id)),
  )
  // What can no longer be bought does not come back selected.
  watch(list.rows, () => (selected.value = new Set(chosen.value.map(({ id }) => id))))

  function toggle(tapped: readonly CartItem[]) {
    selected.value = toggleItems(tapped, selected.value)
  }

  async function changeQty(item: CartItem, target: number) {
    const qty = clamp(target, 1, MOST_OF_A_SERVICE)
    // The clamp comes first, so a step past the end is no change: from 10, a target of 11 is 10
    // again and nothing is sent. While one change of an item is under way, further ones are
    // dropped.
    if (changing.has(item.id) || qty === item.qty) return
    changing.set(item.id, qty)
    try {
      await updateCartQty(item.itemType, item.itemId, { qty })
      // The row takes the new quantity before `finally` drops the pending one; otherwise the old
      // quantity would come back.
      list.updateRow(item.id, (row) => ({ ...row, qty }))
    } catch (error) {
      reportMistake(error)
      showToast(translate('buyerCart.qtyFailed'))
      void list.refresh()
    } finally {
      // Has to happen after a failure too, or the item would refuse every later change.
      changing.delete(item.id)
    }
  }

  async function remove({ id, itemType, itemId }: CartItem) {
    try {
      await removeCartItem(itemType, itemId)
    } catch (error) {
      showToast(translate('buyerCart.removeFailed'))
      // Thrown on, so that the row stays in the list and a removal of several items stops here.
      throw error
    }
    list.removeRow(id)
  }

  const { removeRow } = useActions({ removeRow: remove }, { keyOf: ({ id }) => id })

  const {
    ask,
    subject: asked,
    dialog: removal,
  } = useQuestion(async (items: readonly CartItem[]) => {
    try {
      // One after another: if the third of five fails, the first two are gone and the last two
      // were not tried.
      for (const item of items) await remove(item)
    } catch (error) {
      void list.refresh()
      throw error
    }
    showToast(translate('common.deleted'))
  })

  return {
    list,
    groups,
    payableCount: computed(() => payableItems(items.value).length),
    shopCount: computed(() => groups.value.filter(({ dealerId }) => dealerId > 0).length),
    editing: ref(false),
    selected,
    selectedCount: computed(() => chosen.value.length),
    allSelected: computed(() => cartGroupSelectState(items.value, selected.value) === 'on'),
    totalText: computed(() => formatMoney(cartTotal(chosen.value), currentCurrency.value)),
    toggle,
    // Items that cannot be bought are passed too, but `toggleItems` skips them.
    toggleAll: () => toggle(items.value),
    isChanging: (item: CartItem) => changing.has(item.id),
    changeQty,
    removeRow,
    askRemoveSelected: () => ask(chosen.value),
    /** What the question is about: of those selected there are fewer with each that is gone. */
    asked,
    removal,
    checkout() {
      // 50 items still pass; 51 bring the message and open nothing.
      if (chosen.value.length > MOST_AT_ONCE)
        return showToast(translate('buyerCart.tooMany', [MOST_AT_ONCE]))
      // With nothing chosen this is an empty string, and no page is opened.
      const units = chosen.value.map(unitOf).join(',')
      if (units) void openPage(pageUrl(PAGE_ORDER_DOWN, { units }))
    },
  }
}
