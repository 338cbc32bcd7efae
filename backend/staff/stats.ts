/*
 * Builds the statistics of a shop with one row for each person, the main account first and the
 * staff after it. The people are gathered and cut to MOST_ROWS before reply speed and active
 * conversations are worked out for each of them, once for 7 and once for 30 days.
 */
import type { SubAccountStats } from '../../src/api/dealer-stats'
import { staffOf } from '../accounts/staff'
import { dealerMembers, USER_ACTIVE } from '../accounts/users'
import { MOST_ROWS } from '../core/paging'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { activeConversations } from '../messaging/activity'
import { replySpeed } from '../messaging/reply-speed'

/** The main account and all staff, those included that are switched off. */
function everybody(call: Call<User>) {
  const { dealerId } = call.user
  // Staff come from staffOf below, so only the account of type 'dealer' is kept here.
  const main = dealerMembers(call, dealerId).filter(({ type }) => type === 'dealer')
  return [
    ...main.map((person) => ({ ...person, role: 'main' as const, status: USER_ACTIVE })),
    ...staffOf(call, dealerId).map((person) => ({ ...person, role: 'sub' as const })),
  ]
}

/** How everybody in the shop serves buyers, over a week and over a month. */
export const memberStats = (call: Call<User>): SubAccountStats[] =>
  everybody(call)
    .slice(0, MOST_ROWS)
    .map(({ id, role, status, nickname, position }) => {
      // With too few samples the average becomes null and not 0, which would read as an instant
      // answer. The sample count is passed on either way.
      const [week, month] = [replySpeed(call, [id], 7), replySpeed(call, [id], 30)]
      return {
        memberUserId: id,
        role,
        status,
        nickname,
        position,
        avg7: week.dataSufficient ? week.seconds : null,
        avg30: month.dataSufficient ? month.seconds : null,
        sample7: week.sampleCount,
        sample30: month.sampleCount,
        activeConversations7: activeConversations(call, id, 7),
        activeConversations30: activeConversations(call, id, 30),
      }
    })
