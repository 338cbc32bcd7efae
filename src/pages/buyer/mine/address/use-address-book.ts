import { computed, ref, watch } from 'vue'
import {
  fetchPartnerAddresses,
  removePartnerAddress,
  updatePartnerAddress,
  type PartnerAddress,
} from '@/api/addresses'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { useSelection } from '@/composables/actions/use-selection'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale, translate } from '@/locale/locale'
import { copyText } from '@/platform/device/clipboard'
import { dialNumber } from '@/platform/device/dialler'
import { showToast } from '@/platform/device/toast'
import { addressBodyOf, addressCopyText, addressSearchText } from './address-values'

/** The user's addresses: what is searched for, what is selected to be deleted, and all that can be done with them. */
export function useAddressBook() {
  const list = useListLoader({
    fetchPage: () => fetchPartnerAddresses(),
    keyOf: ({ id }) => id,
    needs: 'user',
    reloadOn: [currentLocale],
  })

  const keyword = ref('')
  const showSearch = ref(false)
  const found = computed(() => {
    const wanted = keyword.value.trim().toLowerCase()
    return list.rows.value.filter((address) => addressSearchText(address).includes(wanted))
  })

  function toggleSearch() {
    showSearch.value = !showSearch.value
    keyword.value = ''
  }

  const manage = ref(false)
  const {
    selected,
    toggle: togglePick,
    selectAll,
    clear,
  } = useSelection(() => found.value.map(({ id }) => id))
  // What was selected was selected from the list as it stood.
  watch([list.rows, manage], clear)

  /** The address that is being made the default, 0 for none. */
  const nextDefault = ref(0)

  const { busy, save, setDefault } = useActions({
    /** @param store gives the address as it is saved */
    async save(store: () => Promise<PartnerAddress>) {
      const saved = await store().catch((failure: unknown) => {
        // It may be there all the same, for who gives up now.
        void list.refresh()
        throw failure
      })
      // The next form begins with it, also where the list does not come.
      list.updateRow(saved.id, ({ isDefault }) => ({ ...saved, isDefault }))
      await list.refresh()
      showToast(translate('buyerMineAddress.saved'))
    },

    async setDefault(address: PartnerAddress) {
      if (address.isDefault) return false
      nextDefault.value = address.id
      try {
        await updatePartnerAddress(address.id, addressBodyOf(await list.latest(address), true))
        await list.refresh()
      } finally {
        nextDefault.value = 0
      }
      showToast(translate('buyerMineAddress.setDefaultDone'))
    },
  })

  const {
    ask,
    subject: asked,
    dialog: removal,
  } = useQuestion(async (ids: readonly number[]) => {
    try {
      for (const id of ids) await removePartnerAddress(id)
    } finally {
      // Also tells which address has become the default.
      await list.refresh()
    }
    showToast(translate('buyerMineAddress.removed'))
  })

  function askRemoveSelected() {
    if (selected.value.length > 0) ask(selected.value)
  }

  async function copyRow(address: PartnerAddress) {
    if (await copyText(addressCopyText(address))) showToast(translate('common.copied'))
  }

  /** Where nobody can be called from, the number is at least there to be pasted. */
  function callRow(address: PartnerAddress) {
    if (address.phone.trim() && !dialNumber(address.phone)) void copyRow(address)
  }

  return {
    list: { ...list, rows: found },
    keyword,
    showSearch,
    toggleSearch,
    manage,
    selected,
    togglePick,
    selectAll,
    busy,
    save,
    askRemoveSelected,
    /** What the question is about. */
    asked,
    removal,
    setDefault,
    nextDefault,
    copyRow,
    callRow,
  }
}
