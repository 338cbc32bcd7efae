import { nameCertifiedDealers } from './accounts/sign-in'
import { awaitForgottenContracts } from './contracts/deadline'
import type { Backend } from './core/backend'
import { nameToldComments } from './notices/taken-comments'
import { awaitSilentBuyers } from './orders/delivery'
import { awaitForgottenPayments, keepDeadlines } from './payments/deadline'
import { renewSearchTexts } from './renew-search'

/**
 * Gives a kept state what earlier versions did not write. Each call says which states need it, and can go once nobody has
 * such a state; the last one stays, as it also follows every new rule of spelling.
 */
export function mendEarlierStates(backend: Backend): void {
  // Dealers certified before the certificate named them go by their masked phone number.
  nameCertifiedDealers(backend)
  // Payments had their last day only in what was planned for them. First of all, as others get a new one below.
  keepDeadlines(backend)
  // Services waited for their payment for ever, and cars for their contract.
  backend.db.transaction(() => {
    awaitForgottenPayments(backend)
    awaitForgottenContracts(backend)
  })
  // Orders that their buyer never confirmed stayed open, some were called delivered though nobody had brought anything,
  // and a complaint took the last day of others.
  backend.db.transaction(() => awaitSilentBuyers(backend))
  // Notices did not say of which comment they tell, and so outlived it.
  nameToldComments(backend)
  // Search texts follow the rules of the version that wrote them.
  renewSearchTexts(backend)
}
