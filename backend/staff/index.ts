/*
 * Declares the routes by which a dealer's main account lists, adds, changes and removes the people
 * of its shop and reads their figures. Each one is closed to other accounts by mainAccount.
 * Whether the :id belongs to the caller's shop is checked in members.ts.
 */
import { phoneNumber } from '../accounts/sign-in'
import type { Domain } from '../core/backend'
import { list, nullable, oneOf } from '../core/readers'
import { route } from '../core/route'
import { ALL_PERMISSIONS, mainAccount } from '../core/who'
import { addMember, changeMember, listMembers, removeMember } from './members'
import { memberStats } from './stats'

/**
 * Accepts known permissions only. The list replaces the stored one, so a change must send all that
 * should remain.
 */
const permissions = list(oneOf(...ALL_PERMISSIONS))

/** The people of a shop, as its own account manages them. */
export const staff: Domain = {
  routes: [
    route('GET /user/dealer/sub-accounts', mainAccount, (call) => ({ list: listMembers(call) })),
    route(
      'POST /user/dealer/sub-accounts',
      mainAccount,
      { phone: phoneNumber, permissions },
      (call) => addMember(call, call.body),
    ),
    route(
      'PUT /user/dealer/sub-accounts/:id',
      mainAccount,
      { permissions, status: nullable(oneOf(0, 1)) },
      (call) => changeMember(call, call.params.id, call.body),
    ),
    route('DELETE /user/dealer/sub-accounts/:id', mainAccount, (call) =>
      removeMember(call, call.params.id),
    ),
    route('GET /user/dealer/shop/stats', mainAccount, (call) => ({ rows: memberStats(call) })),
  ],
}
