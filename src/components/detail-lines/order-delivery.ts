import type { BuyerOrderDetail } from '@/api/orders'
import { portNameOf } from '@/composables/texts/port-names'
import { translate } from '@/locale/locale'
import { formatMoney } from '@/utils/money-format'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { isolated, joinNonEmpty, placeText } from '@/utils/text'

const LOGISTICS_MODE_KEYS = {
  platform: 'buyerOrderDetail.logisticsPlatform',
  offline: 'buyerOrderDetail.logisticsOffline',
  none: 'buyerOrderDetail.logisticsNone',
} as const

/** Who gets an order, and how. Each side picks, names and orders what it shows of this; "" is left out. */
export function orderDeliveryValues(order: BuyerOrderDetail) {
  const { address, logisticsMode, logisticsFee, currency } = order
  const modeKey = LOGISTICS_MODE_KEYS[logisticsMode] ?? ''
  // Where the parties bring the car themselves is between them.
  const port = logisticsMode === 'offline' ? undefined : address
  const about = (name = '', more = '') => {
    // An Arabic name turns its line around, and with it the "+" of a number to its end.
    const isTurned = more !== '' && isolated(name) !== name
    return name && joinNonEmpty([name, isTurned ? `\u2066${more}\u2069` : more], ' · ')
  }
  return {
    // The dial code stays with its number.
    receiver: about(address?.consignee, address?.phone.replaceAll(' ', NO_BREAK_SPACE)),
    region: address
      ? placeText(address.countryName, address.provinceName, address.cityName, address.districtName)
      : '',
    address: address?.address ?? '',
    company: about(address?.companyName, address?.email),
    port: port ? port.portName || portNameOf(port.portCode) : '',
    mode: modeKey && translate(modeKey),
    from: portNameOf(order.departurePort),
    to: portNameOf(order.arrivalPort),
    fee: formatMoney(logisticsFee, currency),
  }
}
