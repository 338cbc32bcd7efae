import type { SubAccountStats } from '../../src/api/dealer-stats'
import { dealerMembers, USER_ACTIVE } from '../accounts/users'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { activeConversations } from '../messaging/activity'
import { replySpeed } from '../messaging/reply-speed'

/** How everybody in the shop serves buyers, over a week and over a month. */
export const memberStats = (call: Call<User>): SubAccountStats[] =>
  dealerMembers(call, call.user.dealerId).map(({ id, nickname, position, type }) => {
    const [week, month] = [replySpeed(call, [id], 7), replySpeed(call, [id], 30)]
    return {
      memberUserId: id,
      role: type === 'dealer' ? 'main' : 'sub',
      status: USER_ACTIVE,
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
