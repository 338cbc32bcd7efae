import { shallowRef, type ShallowRef } from 'vue'
import { setAppLogEnabled } from '@/composables/app-log/use-app-log'
import { readText, writeText } from '@/platform/storage'
import { PAGE_PRIVACY_CONSENT } from '@/utils/page-paths'
import { createSingleDialog } from '@/utils/single-dialog'

/** An answer counts only for the version it was given for. */
export const PRIVACY_POLICY_VERSION = '2026-10'
export const STORAGE_KEY_PRIVACY_CONSENT = 'velmor.privacyConsent'
export const STORAGE_KEY_PRIVACY_CONSENT_VERSION = 'velmor.privacyConsentVersion'
export const CONSENT_AGREED = 'agreed'
export const CONSENT_DECLINED = 'declined'
/** What the policy says, with the two answers. */
export const CONSENT_VIEW_POLICY = 'policy'
/** Asks once more before a decline. */
export const CONSENT_VIEW_CONFIRM = 'confirm'

type Consent = typeof CONSENT_AGREED | typeof CONSENT_DECLINED
type ConsentView = typeof CONSENT_VIEW_POLICY | typeof CONSENT_VIEW_CONFIRM

const consentDialog = createSingleDialog(PAGE_PRIVACY_CONSENT, { retries: 4, retryMs: 700 })

const consent = shallowRef<Consent | ''>('')
const changes = shallowRef(0)

/** The user's answer to the current policy, "" while there is none. */
export const privacyConsent: Readonly<ShallowRef<Consent | ''>> = consent
/** Grows with every answer. */
export const consentChangeTick: Readonly<ShallowRef<number>> = changes
/** What the consent dialog shows. */
export const consentDialogView = shallowRef<ConsentView>(CONSENT_VIEW_POLICY)

let consentLoaded = false
/** What the consent was asked for. */
let pendingAction: (() => void) | undefined

const isStoredForCurrent = () =>
  readText(STORAGE_KEY_PRIVACY_CONSENT_VERSION) === PRIVACY_POLICY_VERSION

/** The answer that an earlier run has stored. */
export const storedConsent = () =>
  isStoredForCurrent() ? (readText(STORAGE_KEY_PRIVACY_CONSENT) as Consent | '') : ''

/** Reads the stored answer, once a run. The app log stays off until the current policy has an answer. */
export function loadPrivacyConsent(): void {
  if (consentLoaded) return
  consentLoaded = true
  consent.value = storedConsent()
  if (!isStoredForCurrent()) setAppLogEnabled(false)
}

function answer(given: Consent) {
  consent.value = given
  writeText(STORAGE_KEY_PRIVACY_CONSENT, given)
  writeText(STORAGE_KEY_PRIVACY_CONSENT_VERSION, PRIVACY_POLICY_VERSION)
  setAppLogEnabled(given === CONSENT_AGREED)
  changes.value++
  closeConsentDialog()
  const action = pendingAction
  pendingAction = undefined
  if (given === CONSENT_AGREED) action?.()
}

export const agreePrivacy = () => answer(CONSENT_AGREED)
export const declinePrivacy = () => answer(CONSENT_DECLINED)

/**
 * Shows the consent dialog over the current page, or another view of the one that is open. What it is asked for goes on
 * once the user agrees, there or below the policy itself.
 */
export function openConsentDialog(view: ConsentView, action?: () => void): void {
  pendingAction = action
  consentDialogView.value = view
  consentDialog.open()
}

export function closeConsentDialog(): void {
  consentDialogView.value = CONSENT_VIEW_POLICY
  consentDialog.close()
}
