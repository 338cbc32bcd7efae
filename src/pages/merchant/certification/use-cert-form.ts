import { reactive, toRefs, watch } from 'vue'
import { fetchAuthMe } from '@/api/auth'
import type { DealerCertificationRequest } from '@/api/certification'
import { quietly } from '@/api/error-toast'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { isDigitsOfLength, PHONE_LENGTH } from '@/utils/account-checks'

/** What a dealer tells of the company, but for the licence. */
export function useCertForm() {
  const fields = reactive({ enterpriseName: '', contactName: '', contactPhone: '' })
  const { enterpriseName, contactName, contactPhone } = toRefs(fields)
  const versions = [{ ...fields }]
  const problems = useFormProblems({
    'merchantCertification.errEnterpriseName': 'enterpriseName',
    'merchantCertification.errContactName': 'contactName',
    'merchantCertification.errPhone': 'contactPhone',
  })

  /** What the user has not typed is none of his changes. */
  function fill(known: Partial<typeof fields>): void {
    Object.assign(fields, known)
    versions.splice(0, versions.length, { ...versions[0]!, ...known })
  }

  function fillFrom(record: DealerCertificationRequest): void {
    const { enterpriseName, contactName, contactPhone } = record
    fill({ enterpriseName, contactName, contactPhone })
  }

  const account = useRecordLoader(() => quietly(fetchAuthMe), {
    needs: 'session',
    untilAnswered: true,
  })
  // Who signs in is most likely the contact, too.
  watch(account.record, (person) => {
    if (!person) return
    if (!contactPhone.value) fill({ contactPhone: person.phone })
    // Whoever has not chosen a name is called by the number.
    if (!contactName.value && /\p{L}/u.test(person.nickname)) fill({ contactName: person.nickname })
  })

  /** What is to be sent; false when something is missing, which the user has been told. */
  function checkedForm(licenseImg: string): DealerCertificationRequest | false {
    const form = {
      enterpriseName: enterpriseName.value.trim(),
      contactName: contactName.value.trim(),
      contactPhone: contactPhone.value.trim(),
      licenseImg,
    }
    const { refuse } = problems
    if (!form.enterpriseName) return refuse('merchantCertification.errEnterpriseName')
    if (!form.contactName) return refuse('merchantCertification.errContactName')
    if (!isDigitsOfLength(form.contactPhone, PHONE_LENGTH))
      return refuse('merchantCertification.errPhone')
    return licenseImg ? form : refuse('merchantCertification.errLicense')
  }

  return {
    enterpriseName,
    contactName,
    contactPhone,
    problems,
    fillFrom,
    prefillFromAccount: account.load,
    checkedForm,
    isUnsaved: () => isUnsaved(fields, versions),
    sendForm: (send: () => Promise<unknown>) => sendVersion({ ...fields }, versions, send),
  }
}

export type CertForm = ReturnType<typeof useCertForm>
