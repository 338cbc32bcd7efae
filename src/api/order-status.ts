/**
 * Names the roles, statuses and types of orders as string constants and derives the union types
 * from them. Without an annotation each constant keeps its literal type, so `typeof` yields the
 * exact text and the compiler rejects a misspelt one. `isVehicleOrderType` separates orders of
 * cars from those of services.
 */
export const ORDER_ROLE_BUYER = 'buyer'
export const ORDER_ROLE_MERCHANT = 'merchant'

export type OrderRole = typeof ORDER_ROLE_BUYER | typeof ORDER_ROLE_MERCHANT

/** Placed: a vehicle waits for the merchant to confirm it, a service for its payment. */
export const ORDER_STATUS_PENDING_PAYMENT = 'PENDING_PAYMENT'
export const ORDER_STATUS_PENDING_CONTRACT = 'PENDING_CONTRACT'
export const ORDER_STATUS_PENDING_CONTRACT_REVIEW = 'PENDING_CONTRACT_REVIEW'
export const ORDER_STATUS_PAYMENT_REVIEW = 'PAYMENT_REVIEW'
/** Waits for its shipment. */
export const ORDER_STATUS_PAID = 'PAID'
/** Waits for the vehicle's dispatch. */
export const ORDER_STATUS_PAID_OUT = 'PAID_OUT'
export const ORDER_STATUS_SHIPPED = 'SHIPPED'
export const ORDER_STATUS_DELIVERED = 'DELIVERED'
export const ORDER_STATUS_COMPLETED = 'COMPLETED'
export const ORDER_STATUS_CANCELLED = 'CANCELLED'
/** A refund or after-sales case is open. */
export const ORDER_STATUS_DISPUTED = 'DISPUTED'

/**
 * A new status needs its constant and a line here; without the line, code typed with `OrderStatus`
 * does not accept it.
 */
export type OrderStatus =
  | typeof ORDER_STATUS_PENDING_PAYMENT
  | typeof ORDER_STATUS_PENDING_CONTRACT
  | typeof ORDER_STATUS_PENDING_CONTRACT_REVIEW
  | typeof ORDER_STATUS_PAYMENT_REVIEW
  | typeof ORDER_STATUS_PAID
  | typeof ORDER_STATUS_PAID_OUT
  | typeof ORDER_STATUS_SHIPPED
  | typeof ORDER_STATUS_DELIVERED
  | typeof ORDER_STATUS_COMPLETED
  | typeof ORDER_STATUS_CANCELLED
  | typeof ORDER_STATUS_DISPUTED

export const ORDER_TYPE_USED_CAR = 'used_car'
export const ORDER_TYPE_NEW_CAR = 'new_car'
export const ORDER_TYPE_SERVICE = 'service'

export type OrderType =
  typeof ORDER_TYPE_USED_CAR | typeof ORDER_TYPE_NEW_CAR | typeof ORDER_TYPE_SERVICE

/**
 * Typed as plain strings so that `includes` accepts any string; with the literal types, the call
 * below would not compile.
 */
export const VEHICLE_ORDER_TYPES: readonly string[] = [ORDER_TYPE_USED_CAR, ORDER_TYPE_NEW_CAR]

/**
 * The match is exact: 'new_car' gives true, while 'service', '' and the 'LOGISTICS' of a freight
 * line give false.
 */
export function isVehicleOrderType(orderType: string): boolean {
  return VEHICLE_ORDER_TYPES.includes(orderType)
}
