import { reactive, ref, shallowRef } from 'vue'
import {
  addPartnerAddress,
  fetchPartnerAddresses,
  updatePartnerAddress,
  type PartnerAddress,
} from '@/api/addresses'
import { createOnce } from '@/api/create-once'
import { Region } from '@/api/dictionaries'
import { useQuestion } from '@/composables/actions/use-question'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import { saveChanges } from '@/composables/forms/keep-newer'
import { onNextUser } from '@/composables/forms/on-next-user'
import { loadAhead } from '@/platform/idle'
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

/** Its rules for all countries are large, and only who saves an address needs them. */
const loadPhoneRules = () => import('./phone-from-abroad')

async function withPhoneFromAbroad(values: AddressFormValues): Promise<AddressFormValues> {
  // A phone whose rules do not come stays as it was typed, too.
  const rules = await loadPhoneRules().catch(() => undefined)
  return { ...values, ...rules?.phoneFromAbroad(values) }
}

const saveAddress = (id: number, values: AddressFormValues, versions: AddressFormValues[]) =>
  saveChanges(values, {
    versions,
    units: ADDRESS_UNITS,
    async read() {
      const { list } = await fetchPartnerAddresses()
      const stored = list.find((address) => address.id === id)
      return stored && formValuesFromAddress(stored)
    },
    update: (newer) => updatePartnerAddress(id, bodyOf(newer)),
  })

/**
 * Stores what a form holds, however often that is tried: as the address it began with, or as a new one. Gives what is
 * stored then.
 */
function storeOf(versions: AddressFormValues[]) {
  const { id } = versions[0]!
  const addOnce = createOnce(
    (flags) => (values: AddressFormValues) => addPartnerAddress(flags)(bodyOf(values)),
    saveAddress,
  )

  return async (values: AddressFormValues): Promise<AddressFormValues> => {
    if (id > 0) return saveAddress(id, values, versions)
    await sendVersion(values, versions, addOnce)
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
    const versions = [address]
    return { key, values: reactive({ ...address }), versions, store: storeOf(versions) }
  }
  const opening = shallowRef(beginForm(0))

  function open(address: AddressFormValues) {
    opening.value = beginForm(opening.value.key + 1, address)
    sheetShow.value = true
    void loadAhead(loadPhoneRules)
  }

  const { ask: askToLeave, dialog: leaving } = useQuestion(async () => close())
  function close() {
    sheetShow.value = false
    leaving.onClose()
  }
  onNextUser(close)

  function onSheetClose() {
    const { values, versions } = opening.value
    if (isUnsaved(values, versions)) askToLeave()
    else close()
  }

  return {
    sheetShow,
    opening,
    openAdd: () => open(emptyFormValues()),
    openEdit: (address: PartnerAddress) => open(formValuesFromAddress(address)),
    onSheetClose,
    leaving,
    async submit(values: AddressFormValues) {
      const saved = opening.value
      const isSaved = await save(async () => {
        const stored = await saved.store(await withPhoneFromAbroad(values))
        return { ...stored, phone: joinPhone(stored) }
      })
      if (isSaved && opening.value === saved) close()
    },
  }
}
