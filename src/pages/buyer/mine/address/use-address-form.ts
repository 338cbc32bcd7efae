import { ref, shallowRef } from 'vue'
import type { PartnerAddress } from '@/api/addresses'
import { onNextUser } from '@/composables/forms/on-next-user'
import { emptyFormValues, formValuesFromAddress, type AddressFormValues } from './address-values'

/**
 * The sheet in which an address is written. Each opening has a form of its own, so that nothing that was typed or picked
 * in the one before, or comes late for it, ends up in this one.
 *
 * @param save true when it is done
 */
export function useAddressForm(save: (values: AddressFormValues) => Promise<boolean>) {
  const sheetShow = ref(false)
  const opening = shallowRef({ key: 0, address: emptyFormValues() })

  function open(address: AddressFormValues) {
    opening.value = { key: opening.value.key + 1, address }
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
      if ((await save(values)) && opening.value === saved) sheetShow.value = false
    },
  }
}
