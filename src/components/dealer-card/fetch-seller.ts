/*
 * Reads a dealer's record by id, and gives undefined without a request when the id is not
 * positive.
 */
import { fetchDealerDetail } from '@/api/dealers'
import type { Seller } from './dealer-card-view'

/** The shop that sells a thing. */
export async function fetchSeller(dealerId: number): Promise<Seller | undefined> {
  if (dealerId <= 0) return undefined
  const { dealer } = await fetchDealerDetail(dealerId, { page: 1, pageSize: 1 })
  return dealer ?? undefined
}
