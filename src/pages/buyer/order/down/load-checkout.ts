import type { PartnerAddress } from '@/api/addresses'
import type { CartLine } from '@/api/cart'
import { quietly } from '@/api/error-toast'
import { fetchPorts, type DictPort } from '@/api/dictionaries'
import { ORDER_TYPE_SERVICE, ORDER_TYPE_USED_CAR } from '@/api/order-status'
import { fetchServiceProduct } from '@/api/service-products'
import { fetchUsedVehicle, type UsedCarDetail } from '@/api/used-cars'
import type { AmountRange } from '@/components/landed-estimate/landed-cost'
import { loadCheckoutAddress } from '@/stores/arrival'

/** Something that is to be ordered, as its seller offers it. */
export interface CheckoutGood extends CartLine {
  title: string
  coverImage: string
  /** CNY a unit. */
  price: number
  /** Of a used car only. */
  car?: UsedCarDetail
}

/** A port that is served. */
export interface CheckoutPortFreight {
  portName: string
  /** What bringing a car there costs in CNY, as far as that is known. */
  freight?: AmountRange
}

export interface CheckoutAddressView extends PartnerAddress {
  /** Null for one that is not served, undefined while that is unknown. */
  port: CheckoutPortFreight | null | undefined
}

export interface Checkout {
  goods: readonly CheckoutGood[]
  /** Missing when the buyer has none. */
  address?: PartnerAddress
}

/** Nothing for what is no longer offered, or is of a kind that is not sold here. */
async function loadGood(unit: CartLine): Promise<CheckoutGood | undefined> {
  if (unit.itemType === ORDER_TYPE_USED_CAR) {
    const car = await fetchUsedVehicle(unit.itemId)
    return car
      ? { ...unit, title: car.title, coverImage: car.coverImage, price: car.price, car }
      : undefined
  }
  if (unit.itemType !== ORDER_TYPE_SERVICE) return undefined
  const { item } = await fetchServiceProduct(unit.itemId)
  return item
    ? { ...unit, title: item.title, coverImage: item.coverImage, price: item.price }
    : undefined
}

/** One price stands for both ends. */
function freightTo({ minPrice, price }: DictPort): AmountRange | undefined {
  const max = Math.max(minPrice, price)
  return max > 0 ? { min: minPrice > 0 ? minPrice : max, max } : undefined
}

/** The port of an address, looked for in its country first, then anywhere; nothing for one that is not served. */
export async function loadPortFreight({
  portCode,
  countryCode,
}: PartnerAddress): Promise<CheckoutPortFreight | undefined> {
  if (!portCode) return undefined
  const isWanted = (port: DictPort) => port.portCode === portCode
  const port =
    (await fetchPorts({ countryCode })).list.find(isWanted) ??
    (await quietly(fetchPorts)).list.find(isWanted)
  return port && { portName: port.portName || portCode, freight: freightTo(port) }
}

export async function loadCheckout(units: readonly CartLine[]): Promise<Checkout> {
  const [address, ...goods] = await Promise.all([loadCheckoutAddress(), ...units.map(loadGood)])
  return { address, goods: goods.filter((good) => good !== undefined) }
}
