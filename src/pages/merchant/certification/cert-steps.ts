import type { MessageKey } from '@/locale/locale'

/** Where a dealer's certification stands; "approved" only until the merchant's side has opened. */
export type CertState = 'guest' | 'forbidden' | 'none' | 'pending' | 'rejected' | 'approved'

export interface CertStep {
  key: 'login' | 'submit' | 'audit' | 'start'
  text: MessageKey
  /** What its dot holds; a done one holds a tick. */
  badge: string
  state: 'done' | 'active' | 'wait'
}

/** The road to a shop of one's own, as far as the dealer has come. */
export function certSteps(state: CertState): CertStep[] {
  const isSent = state === 'pending' || state === 'approved'
  const isRejected = state === 'rejected'
  return [
    { key: 'login', text: 'merchantCertification.stepLogin', badge: '', state: 'done' },
    {
      key: 'submit',
      text: isRejected ? 'merchantCertification.stepResubmit' : 'merchantCertification.stepSubmit',
      badge: isSent ? '' : isRejected ? '!' : '2',
      state: isSent ? 'done' : 'active',
    },
    {
      key: 'audit',
      text: 'merchantCertification.stepAudit',
      badge: '3',
      state: isSent ? 'active' : 'wait',
    },
    { key: 'start', text: 'merchantCertification.stepStart', badge: '4', state: 'wait' },
  ]
}
