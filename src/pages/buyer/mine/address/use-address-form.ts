import { ref, shallowRef } from 'vue'
import {
  addPartnerAddress,
  updatePartnerAddress,
  type AddressPayload,
  type PartnerAddress,
} from '@/api/addresses'
import { createOnce } from '@/api/create-once'
import { onNextUser } from '@/composables/forms/on-next-user'
import {
  bodyOf,
  emptyFormValues,
  formValuesFromAddress,
  type AddressFormValues,
} from './address-values'
import { joinPhone } from './phone-parts'

/** Stores what a form holds, however often that is tried: as the address it began with, or as a new one. */
const storeOf = ({ id }: AddressFormValues) =>
  id > 0
    ? (body: AddressPayload) => updatePartnerAddress(id, body)
    : createOnce(addPartnerAddress, updatePartnerAddress)

/**
 * The sheet in which an address is written. Each opening has a form of its own, so that nothing that was typed or picked
 * in the one before, or comes late for it, ends up in this one.
 *
 * @param save runs what stores the address; true when it is done
 * @param latest reads an address anew
 */
export function useAddressForm(
  save: (store: () => Promise<unknown>, address: PartnerAddress) => Promise<boolean>,
  latest: (address: PartnerAddress) => Promise<PartnerAddress>,
) {
  const sheetShow = ref(false)
  const beginForm = (key: number, address = emptyFormValues()) => {
    return { key, address, store: storeOf(address) }
  }
  const opening = shallowRef(beginForm(0))

  function open(address: AddressFormValues) {
    opening.value = beginForm(opening.value.key + 1, address)
    sheetShow.value = true
  }

  async function openEdit(address: PartnerAddress) {
    open(formValuesFromAddress(address))
    const { key } = opening.value
    const now = formValuesFromAddress(await latest(address))
    if (opening.value.key === key) opening.value = { ...opening.value, address: now }
  }

  const onSheetClose = () => (sheetShow.value = false)
  onNextUser(onSheetClose)

  return {
    sheetShow,
    opening,
    openAdd: () => open(emptyFormValues()),
    openEdit,
    onSheetClose,
    async submit(values: AddressFormValues) {
      const saved = opening.value
      const store = () => saved.store(bodyOf(values))
      const isSaved = await save(store, { ...values, phone: joinPhone(values) })
      if (isSaved && opening.value.key === saved.key) sheetShow.value = false
    },
  }
}
