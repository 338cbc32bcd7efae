/*
 * Answers anybody who asks about certified dealers: the list, the counts, one dealer with its
 * cars, and its people. Rows come from `selectDealers` and leave through `publicDealer`, which
 * takes out what buyers should not see. The list and the counts leave out frozen shops and go
 * through kept replies tied to `SALE_TABLES`; a dealer asked for by id is read without `isOpen`.
 */
import type {
  DealerDetailResponse,
  DealerListQuery,
  DealerMember,
  DealerStats,
} from '../../src/api/dealers'
import type { PageQuery } from '../../src/api/paging'
import { frozenDealers } from '../accounts/freeze'
import { dealerMembers } from '../accounts/users'
import type { Domain } from '../core/backend'
import { remember, shareReply } from '../core/keep'
import { fitsGiven, MOST_ROWS, selectPage } from '../core/paging'
import { filter, keyword, paging, text } from '../core/readers'
import { route, type Call } from '../core/route'
import { isFound, textQuery } from '../core/text-index'
import { wordsOf } from '../core/spelling'
import { anyone } from '../core/who'
import { pictureAddress } from '../files/keys'
import { memberReplySpeed, replySpeed } from '../messaging/reply-speed'
import { listUsedCars } from '../used-cars/lists'
import { isOnSale, SALE_TABLES } from '../used-cars/records'
import { publicDealer, selectDealers, type DealerRow } from './records'
import { sampleDealers } from './sample'
import { dealersSchema } from './schema'

/** What lists show of the certified ones: who still has an order or a chat there finds the others. */
const isOpen = `dealers.id not in ${frozenDealers}`

/**
 * Any tier but gold and silver ranks last. The id settles ties, so that dealers with equal tier
 * and count keep their order from page to page.
 */
const BY_TIER =
  "case tier when 'gold' then 0 when 'silver' then 1 else 2 end, vehicleCount desc, id"

/**
 * Each key is also the name of the parameter in its condition, so the two have to change together.
 */
const conditions = {
  dealerType: 'dealerType = :dealerType',
  countryCode: 'countryCode = :countryCode',
  provinceCode: 'provinceCode = :provinceCode',
  cityCode: 'cityCode = :cityCode',
  districtCode: 'districtCode = :districtCode',
  found: isFound('dealers'),
}

export function listDealers(call: Call, { keyword, ...query }: DealerListQuery) {
  // The keyword itself never reaches the SQL, only the match expression made of it. Without words
  // `found` is undefined.
  const wanted = { ...query, found: textQuery(call, 'dealers', wordsOf(keyword)) }
  // `selectDealers` ends within its where clause, so further conditions can follow with `and`. It
  // also needs `lang`, which is no filter and therefore stands beside `wanted`.
  const page = selectPage<DealerRow>(
    call,
    `${selectDealers} and ${isOpen} ${fitsGiven(conditions, wanted)} order by ${BY_TIER}`,
    { ...wanted, lang: call.lang },
    query,
  )
  return { ...page, list: page.list.map((row) => publicDealer(call, row)) }
}

function dealerDetail(call: Call, id: number, query: PageQuery): DealerDetailResponse {
  // Frozen shops are found here too, as somebody with an order there has to reach them.
  const row = call.db.one<DealerRow>(`${selectDealers} and id = :id`, { id, lang: call.lang })
  // An unknown dealer and one that is not certified get the same reply, without `dealer`.
  if (!row) return { vehicleList: [], total: 0 }
  // Paging and `total` are about the cars, not about dealers.
  const { list, total } = listUsedCars(call, { ...query, dealerId: id })
  const members = dealerMembers(call, id).map((member) => member.id)
  // The speed is reckoned over all members together, and only for this page: list rows go without
  // `replyAgg`.
  const dealer = { ...publicDealer(call, row), replyAgg: replySpeed(call, members) }
  return { dealer, vehicleList: list, total }
}

/** Whom buyers can write to at a dealer. */
function listMembers(call: Call, dealerId: number): DealerMember[] {
  const isCertified = call.db.one(
    'select 1 from dealers where id = :dealerId and auditStatus = 1',
    {
      dealerId,
    },
  )
  const address = pictureAddress(call)
  const members = isCertified ? dealerMembers(call, dealerId) : []
  // This route takes no paging, so the cut bounds the reply, and with it the reply speeds, which
  // are asked for one member at a time.
  return members.slice(0, MOST_ROWS).map((member) => ({
    userId: member.id,
    nickname: member.nickname,
    avatar: address(member.avatar),
    role: member.type === 'dealer' ? 'main' : 'sub',
    position: member.position,
    ...memberReplySpeed(call, member.id),
  }))
}

/** The dealers as buyers find them. */
export const dealers: Domain = {
  schema: dealersSchema,
  sample: sampleDealers,
  // The shop closes with the dealer's own account; what it has traded stays.
  forgetUser({ db }, userId) {
    // For staff and buyers this gives no row, so the comparisons below match nothing and both
    // updates change nothing. The user's row must still have its type and `dealerId` at this
    // point.
    const closed = "(select dealerId from users where id = :userId and type = 'dealer')"
    // The row stays, but `selectDealers` takes only status 1, so the dealer leaves the list and
    // its page.
    db.run(`update dealers set auditStatus = -1 where id = ${closed}`, { userId })
    // Cars in any status but 1 and 3 keep the one they have.
    db.run(`update vehicles set status = 0 where dealerId = ${closed} and status in (1, 3)`, {
      userId,
    })
  },
  routes: [
    route(
      'GET /common/dealers',
      anyone,
      {
        ...paging,
        keyword: filter(keyword),
        dealerType: filter(text),
        sort: filter(text),
        countryCode: filter(text),
        provinceCode: filter(text),
        cityCode: filter(text),
        districtCode: filter(text),
      },
      (call) =>
        shareReply(call, SALE_TABLES, ['dealers', call.query], () => listDealers(call, call.query)),
    ),
    route('GET /common/dealers/stats', anyone, ({ db }) =>
      remember(db, SALE_TABLES, 'dealer stats', () =>
        db.one<DealerStats>(
          `select (select count(*) from dealers where auditStatus = 1 and ${isOpen}) as dealerCount,
               (select count(*) from vehicles where ${isOnSale}) as vehicleCount`,
        )!,
      ),
    ),
    route('GET /common/dealers/:id', anyone, paging, (call) =>
      dealerDetail(call, call.params.id, call.query),
    ),
    route('GET /common/dealers/:id/members', anyone, (call) => ({
      list: listMembers(call, call.params.id),
    })),
  ],
}
