import type { DealerScope, DealerService, DealerTradeMode, DealerType } from '@/api/shop'
import type { MemberPosition } from '@/api/sub-accounts'
import { translate, type MessageKey } from '@/locale/locale'

// What the stored values of a dealer are called, in the order in which they are offered.

type Words<Value extends string> = ReadonlyMap<Value, MessageKey>

const words = <Value extends string>(keys: Record<Value, MessageKey>): Words<Value> =>
  new Map(Object.entries(keys) as [Value, MessageKey][])

export const DEALER_TYPES = words<DealerType>({
  self: 'enum.dealerShop.type.self',
  partner: 'enum.dealerShop.type.partner',
})

export const DEALER_SCOPES = words<DealerScope>({
  new_car: 'enum.dealerShop.scope.newCar',
  used_car: 'enum.dealerShop.scope.usedCar',
  parts: 'enum.dealerShop.scope.parts',
  parallel_import: 'enum.dealerShop.scope.parallelImport',
})

export const DEALER_SERVICES = words<DealerService>({
  inspection: 'enum.dealerShop.service.inspection',
  warranty: 'enum.dealerShop.service.warranty',
  installment: 'enum.dealerShop.service.installment',
  transfer: 'enum.dealerShop.service.transfer',
  test_drive: 'enum.dealerShop.service.testDrive',
  delivery: 'enum.dealerShop.service.delivery',
})

export const DEALER_TRADE_MODES = words<DealerTradeMode>({
  stock: 'enum.dealerShop.trade.stock',
  consignment: 'enum.dealerShop.trade.consignment',
  made_to_order: 'enum.dealerShop.trade.madeToOrder',
})

export const DEALER_MEMBER_POSITIONS = words<MemberPosition>({
  sales: 'enum.dealerShop.position.sales',
  aftersales: 'enum.dealerShop.position.aftersales',
  customer_service: 'enum.dealerShop.position.customerService',
  operations: 'enum.dealerShop.position.operations',
})

/** The word for a value in the user's language; "" for one that is not known. */
export const dealerWord = <Value extends string>(table: Words<Value>, value: Value | ''): string =>
  translate(table.get(value as Value) ?? '')

/** The words for several values; those that are not known are left out. */
export const dealerWords = <Value extends string>(
  table: Words<Value>,
  values: readonly Value[],
): string[] => values.map((value) => dealerWord(table, value)).filter(Boolean)
