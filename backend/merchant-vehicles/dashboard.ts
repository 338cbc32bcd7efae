/*
 * Counts a shop's listings, both to refuse a new one beyond the daily limit and to show the dealer
 * his figures. The two take today's number from the same query, so what the dashboard shows is
 * what the refusal goes by. A day begins at midnight in China.
 */
import type { DealerDashboard } from '../../src/api/dealer-stats'
import { dayInChina, timeFromNow, timeText } from '../core/clock'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import type { User } from '../core/who'

/** How many listings a dealer may publish a day. */
const DAILY_LIMIT = 20

/** What was published today, deleted listings included. */
const publishedToday = (call: Call<User>): number =>
  call.db.one<{ count: number }>(
    `select count(*) as count from vehicles
     where publisherId in (select id from users where dealerId = :dealerId)
       and createdAt between :midnight and :now`,
    {
      now: timeFromNow(call),
      dealerId: call.user.dealerId,
      midnight: timeText(Date.parse(`${dayInChina(call)}T00:00:00+08:00`)),
    },
  )!.count

/**
 * With 19 listings published today one more passes, with 20 it is refused.
 */
export function checkQuota(call: Call<User>): void {
  if (publishedToday(call) >= DAILY_LIMIT)
    throw refusal(
      `今日发布数量已达上限（${DAILY_LIMIT}）`,
      `You have reached today's limit of ${DAILY_LIMIT} listings`,
      `Дневной лимит объявлений исчерпан: ${DAILY_LIMIT}`,
    )
}

/** The shop's cars in figures. */
export function dashboard(call: Call<User>): DealerDashboard {
  // SQLite gives 1 or 0 for a comparison, so a sum of comparisons counts the rows that match. The
  // sum over no rows is null, which coalesce turns into 0 for a shop without cars.
  const figures = call.db.one<Omit<DealerDashboard, 'dailyLimit' | 'dailyUsed'>>(
    `select
       coalesce(sum(status = 1 and auditStatus = 1), 0) as onSaleCount,
       coalesce(sum(auditStatus = 0), 0) as pendingCount,
       coalesce(sum(auditStatus = -1), 0) as rejectedCount,
       coalesce(sum((select count from vehicleViews where vehicleId = vehicles.id and day = :today)), 0) as todayViews,
       coalesce(sum((select count(*) from favorites where vehicleId = vehicles.id)), 0) as totalFavorites
     from vehicles where dealerId = :dealerId`,
    { dealerId: call.user.dealerId, today: dayInChina(call) },
  )!
  // Today's number goes by who published a listing, the other figures by whose car it is.
  return { ...figures, dailyLimit: DAILY_LIMIT, dailyUsed: publishedToday(call) }
}
