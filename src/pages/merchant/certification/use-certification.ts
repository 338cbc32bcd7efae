import { computed, watch } from 'vue'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import {
  fetchDealerCertification,
  submitDealerCertification,
  DealerCertification,
} from '@/api/certification'
import { quietly } from '@/api/error-toast'
import { getAccessToken } from '@/api/tokens'
import { useActions } from '@/composables/actions/use-actions'
import { useFormExit } from '@/composables/forms/use-form-exit'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { switchToMerchantSide } from '@/composables/navigation/open-shell-tab'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useInSight } from '@/platform/pages/use-in-sight'
import {
  isDealerAccount,
  isMerchant,
  loadSession,
  sessionDealerAuditStatus,
  sessionHasToken,
  sessionUserType,
} from '@/stores/session'
import type { CertState } from './cert-steps'
import { useCertForm } from './use-cert-form'
import { useCertLicence } from './use-cert-licence'
import { useCertPolling } from './use-cert-polling'

const AUDIT_PASSED = 1
const AUDIT_REJECTED = -1

interface Certification {
  state: CertState
  /** What was sent in; none before that. */
  details?: DealerCertification
}

async function readSession(): Promise<void> {
  await loadSession()
  // The store keeps the failure to itself.
  if (!sessionUserType.value) throw new ApiError(NETWORK_ERROR_CODE, '')
}

/** The state that the record tells. The merchant's side opens to the session alone, which has to know of it, too. */
async function certificationOf(details: DealerCertification): Promise<Certification> {
  if (details.auditStatus === AUDIT_REJECTED) return { state: 'rejected', details }
  if (details.auditStatus === AUDIT_PASSED) await readSession()
  return { state: isMerchant.value ? 'approved' : 'pending', details }
}

async function readCertification(): Promise<Certification> {
  if (!getAccessToken()) return { state: 'guest' }
  await readSession()
  if (!isDealerAccount.value) return { state: 'forbidden' }
  if (isMerchant.value) return { state: 'approved' }
  if (sessionDealerAuditStatus.value === null) return { state: 'none' }
  return certificationOf(await fetchDealerCertification())
}

/** Leads a dealer from the form over the review to the merchant's side. */
export function useCertification() {
  const certification = useRecordLoader(readCertification, {
    reloadOn: [currentLocale, sessionHasToken],
  })
  const state = computed(() => certification.record.value?.state)
  const form = useCertForm()
  const licence = useCertLicence()
  const inSight = useInSight()

  /** What the form was last filled for. Whoever reads it anew, or only had to sign in again, goes on with it. */
  let filledFor: CertState | undefined
  watch(state, () => {
    if (!state.value || state.value === 'guest' || state.value === filledFor) return
    filledFor = state.value
    const details = certification.record.value?.details
    if (state.value === 'none') void form.prefillFromAccount()
    if (!details) return
    form.fillFrom(details)
    licence.setExisting(details.licenseImg)
  })

  onNextUser(() => {
    filledFor = undefined
    form.fillFrom(DealerCertification)
    licence.clear()
    licence.setExisting('')
  })
  useFormExit(() => form.isUnsaved() || licence.isUnsaved())

  // Whoever has gone on meanwhile is left where he is.
  watch([state, inSight], () => {
    if (state.value === 'approved' && inSight.value) switchToMerchantSide()
  })

  const polling = useCertPolling(
    async (isAsked) => {
      const details = await (isAsked
        ? fetchDealerCertification()
        : quietly(fetchDealerCertification))
      const found = await certificationOf(details)
      certification.update(() => found)
    },
    () => state.value === 'pending' && inSight.value,
  )

  const { busy: submitting, submit } = useActions({
    async submit() {
      if (licence.uploading.value) return form.problems.refuse('merchantPublish.errImagesUploading')
      const details = form.checkedForm(licence.licenseKey.value)
      if (!details) return false
      await form.sendForm(() => submitDealerCertification(details))
      showToast(translate('merchantCertification.submitSuccess'))
      certification.update(() => ({
        state: 'pending',
        details: { ...details, id: 0, avatar: '', auditStatus: 0, rejectReason: '' },
      }))
      // Other pages tell from the session how the certification stands.
      void loadSession()
    },
  })

  return { certification, state, form, licence, polling, submitting, submit }
}
