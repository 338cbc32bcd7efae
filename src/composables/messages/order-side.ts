import { isNotFoundError } from '@/api/api-error'
import { quietly } from '@/api/error-toast'
import { hasPermission, knownUserId, PERMISSION_ORDER_MANAGE } from '@/stores/session'

/**
 * Asks about an order as the side of it that the user is on: whoever looks after a shop's orders may also have bought
 * from another one. The user is not told of failures.
 */
export async function askOrderSide<Reply>(
  asMerchant: () => Promise<Reply>,
  asBuyer: () => Promise<Reply>,
): Promise<Reply> {
  await knownUserId()
  if (hasPermission(PERMISSION_ORDER_MANAGE)) {
    try {
      return await quietly(asMerchant)
    } catch (error) {
      if (!isNotFoundError(error)) throw error
    }
  }
  return quietly(asBuyer)
}
