import { usePage } from '@/platform/pages/page-hooks'
import { readText, writeText } from '@/platform/storage'
import { sessionUserId } from '@/stores/session'
import { readJsonRecord } from '@/utils/json-record'
import type { CheckoutOutcome } from './submit-checkout'

const STORAGE_KEY_PLACED_ORDERS = 'velmor.placedOrders'

interface PlacedOrders {
  /** The page, as the browser's history knows it, and its user. */
  owner: string
  outcome: CheckoutOutcome
}

/**
 * What the page has ordered already, for as long as it is open. Phones close the browser behind the app of a bank: the
 * page that it opens again must not order a second time.
 */
export function usePlacedOrders() {
  const page = usePage()
  const owner = () => `${page?.entry?.key} ${sessionUserId.value}`

  return {
    read(): CheckoutOutcome | undefined {
      const stored = readJsonRecord<PlacedOrders>(readText(STORAGE_KEY_PLACED_ORDERS))
      return stored?.owner === owner() ? stored.outcome : undefined
    },
    keep(outcome: CheckoutOutcome): void {
      writeText(STORAGE_KEY_PLACED_ORDERS, JSON.stringify({ owner: owner(), outcome }))
    },
  }
}
