import type { ProgressStep } from '@/components/progress-steps/progress-steps.vue'
import { translate } from '@/locale/locale'

/** Where a dealer's certification stands; "approved" only until the merchant's side has opened. */
export type CertState = 'guest' | 'forbidden' | 'none' | 'pending' | 'rejected' | 'approved'

/** The road to a shop of one's own, as far as the dealer has come. */
export function certSteps(state: CertState): ProgressStep[] {
  const isSent = state === 'pending' || state === 'approved'
  const isRejected = state === 'rejected'
  return [
    { text: translate('merchantCertification.stepLogin'), badge: '', state: 'done' },
    {
      text: translate(
        isRejected ? 'merchantCertification.stepResubmit' : 'merchantCertification.stepSubmit',
      ),
      badge: isSent ? '' : isRejected ? '!' : '2',
      state: isSent ? 'done' : 'active',
    },
    {
      text: translate('merchantCertification.stepAudit'),
      badge: '3',
      state: isSent ? 'active' : 'wait',
    },
    { text: translate('merchantCertification.stepStart'), badge: '4', state: 'wait' },
  ]
}
