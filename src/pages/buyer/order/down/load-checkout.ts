import { fetchPartnerAddresses, type PartnerAddress } from '@/api/addresses'
import type { CartLine } from '@/api/cart'
import { fetchPorts, type DictPort } from '@/api/dictionaries'
import { ORDER_TYPE_SERVICE, ORDER_TYPE_USED_CAR } from '@/api/order-status'
import { fetchServiceProduct } from '@/api/service-products'
import { fetchUsedVehicle, type UsedCarDetail } from '@/api/used-cars'
import type { AmountRange } from '@/components/landed-estimate/landed-cost'

/** Something that is to be ordered, as its seller offers it. */
export interface CheckoutGood extends CartLine {
  title: string
  coverImage: string
  /** CNY a unit. */
  price: number
  /** Of a used car only. */
  car?: UsedCarDetail
}

export interface CheckoutAddressView extends PartnerAddress {
  /** The port is one that is served. */
  hasPort: boolean
  /** What bringing a car to its port costs in CNY, as far as that is known. */
  freight?: AmountRange
}

export interface Checkout {
  goods: readonly CheckoutGood[]
  /** Missing when the buyer has none. */
  address?: CheckoutAddressView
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

/** The port is looked for in its country first, then anywhere. Without an answer it counts as unknown. */
async function findPort({ portCode, countryCode }: PartnerAddress): Promise<DictPort | undefined> {
  if (!portCode) return undefined
  const isWanted = (port: DictPort) => port.portCode === portCode
  try {
    return (
      (await fetchPorts({ countryCode })).list.find(isWanted) ??
      (await fetchPorts()).list.find(isWanted)
    )
  } catch {
    return undefined
  }
}

/** One price stands for both ends. */
function freightTo({ minPrice, price }: DictPort): AmountRange | undefined {
  const max = Math.max(minPrice, price)
  return max > 0 ? { min: minPrice > 0 ? minPrice : max, max } : undefined
}

/** The buyer's default address, else the first. */
export async function loadCheckoutAddress(): Promise<CheckoutAddressView | undefined> {
  const { list } = await fetchPartnerAddresses()
  const address = list.find(({ isDefault }) => isDefault) ?? list[0]
  if (!address) return undefined
  const port = await findPort(address)
  if (!port) return { ...address, hasPort: false }
  return {
    ...address,
    portName: port.portName || port.portCode,
    hasPort: true,
    freight: freightTo(port),
  }
}

export async function loadCheckout(units: readonly CartLine[]): Promise<Checkout> {
  const [address, ...goods] = await Promise.all([loadCheckoutAddress(), ...units.map(loadGood)])
  return { address, goods: goods.filter((good) => good !== undefined) }
}
