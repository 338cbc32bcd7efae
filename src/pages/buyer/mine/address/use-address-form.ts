import { ref, shallowRef } from 'vue'
import {
  addPartnerAddress,
  fetchPartnerAddresses,
  updatePartnerAddress,
  type PartnerAddress,
} from '@/api/addresses'
import { createOnce } from '@/api/create-once'
import { Region } from '@/api/dictionaries'
import { saveChanges } from '@/composables/forms/keep-newer'
import { onNextUser } from '@/composables/forms/on-next-user'
import {
  bodyOf,
  emptyFormValues,
  formValuesFromAddress,
  type AddressFormValues,
} from './address-values'
import { joinPhone } from './phone-parts'

/** What only tells something together: a place, and who is called there. */
const ADDRESS_UNITS = [
  [...(Object.keys(Region) as (keyof Region)[]), 'portCode', 'portName', 'address'],
  ['consignee', 'dialCode', 'phoneNo'],
] as const

/**
 * Stores what a form holds, however often that is tried: as the address it began with, or as a new one. Gives what is
 * stored then.
 */
function storeOf(opened: AddressFormValues) {
  const { id } = opened
  const versions = [opened]
  const addOnce = createOnce(addPartnerAddress, updatePartnerAddress)

  return async (values: AddressFormValues): Promise<AddressFormValues> => {
    if (id > 0)
      return saveChanges(values, {
        versions,
        units: ADDRESS_UNITS,
        async read() {
          const { list } = await fetchPartnerAddresses()
          const stored = list.find((address) => address.id === id)
          return stored && formValuesFromAddress(stored)
        },
        update: (newer) => updatePartnerAddress(id, bodyOf(newer)),
      })
    await addOnce(bodyOf(values))
    return values
  }
}

/**
 * The sheet in which an address is written. Each opening has a form of its own, so that nothing that was typed or picked
 * in the one before, or comes late for it, ends up in this one.
 *
 * @param save runs what stores the address; true when it is done
 */
export function useAddressForm(save: (store: () => Promise<PartnerAddress>) => Promise<boolean>) {
  const sheetShow = ref(false)
  const beginForm = (key: number, address = emptyFormValues()) => {
    return { key, address, store: storeOf(address) }
  }
  const opening = shallowRef(beginForm(0))

  function open(address: AddressFormValues) {
    opening.value = beginForm(opening.value.key + 1, address)
    sheetShow.value = true
  }

  const onSheetClose = () => (sheetShow.value = false)
  onNextUser(onSheetClose)

  return {
    sheetShow,
    opening,
    openAdd: () => open(emptyFormValues()),
    openEdit: (address: PartnerAddress) => open(formValuesFromAddress(address)),
    onSheetClose,
    async submit(values: AddressFormValues) {
      const saved = opening.value
      const isSaved = await save(async () => {
        const stored = await saved.store(values)
        return { ...stored, phone: joinPhone(stored) }
      })
      if (isSaved && opening.value === saved) sheetShow.value = false
    },
  }
}
