/*
 * Takes a car order from its first status to the contract. confirmVehicle tests the request, then
 * sets the price, adds the freight and stores the papers, and only then has the documents drawn
 * up, as these are to show the final order. The planned event at the end plays a dealer who does
 * the same: it works out a request and sends it through the ordinary route, so that it meets the
 * same tests.
 */
import type { VehicleConfirmRequest } from '../../src/api/orders'
import type { Backend } from '../core/backend'
import { callAs } from '../accounts/call-as'
import { malformed, refusal } from '../core/failures'
import type { LaterEvent } from '../core/later'
import { spread } from '../core/lists'
import type { Call } from '../core/route'
import { inLines, texts } from '../core/texts'
import type { User } from '../core/who'
import { drawUpDocuments } from '../contracts/signing'
import { paperKey } from '../pictures'
import { dictPorts } from '../regions/ports'
import { DEPARTURE_PORTS, ORIGINS, wayTo } from '../tracking/places'
import { priceIn } from './money'
import { tellBuyer } from './news'
import { addLine, findOrder, isVehicleOrder, moveOrder, soldOrder, type Order } from './order'
import { handOver } from '../files/own-file'
import { dealersTurn } from './players'
import { newPriceText, setUnitPrice } from './price'

const FREIGHT = texts('平台物流运费', 'Platform freight', 'Доставка платформой')

/** For the way from a dealer to the Chinese coast or border, in CNY. */
const FREIGHT_IN_CHINA = 4000

/**
 * What the platform takes for the whole way to the buyer's port, in CNY: the middle of what he has read at the checkout.
 * 0 when it sends none there.
 */
function freightTo({ address }: Order): number {
  const port = dictPorts('zh').find(({ portCode }) => portCode === address?.portCode)
  // Here price is the upper end of the range. With a minPrice of 6000 and a price of 8000 it makes
  // 4000 + 7000 = 11000. A port without a price gives 0, like an unknown one.
  return port?.price ? FREIGHT_IN_CHINA + (port.minPrice + port.price) / 2 : 0
}

export function addFreight(backend: Backend, order: Order): void {
  const unitPrice = priceIn(order.currency, freightTo(order))
  addLine(backend, {
    orderId: order.id,
    itemType: 'LOGISTICS',
    itemId: 0,
    title: FREIGHT,
    unitPrice,
    quantity: 1,
  })
}

/** The dealer vouches for the car, and the documents of its order are drawn up. */
export function confirmVehicle(call: Call<User>, id: number, request: VehicleConfirmRequest): void {
  const order = soldOrder(call, id)
  const { departurePort, offline, itemId, unitPrice } = request
  // A confirmed order has moved on to PENDING_CONTRACT, so a second confirmation ends here and
  // cannot add the freight twice.
  if (!isVehicleOrder(order) || order.status !== 'PENDING_PAYMENT')
    throw refusal(
      '该订单当前不能确认车辆',
      'The vehicle of this order cannot be confirmed now',
      'Сейчас подтвердить автомобиль нельзя',
    )
  // Object.hasOwn accepts only the listed ports; the operator “in” would also let inherited names
  // such as toString pass.
  if (!offline && !Object.hasOwn(DEPARTURE_PORTS, departurePort))
    throw malformed('departurePort: a port of departure is expected')
  // Tested before anything is written, so that a refusal leaves price and lines as they were.
  if (!offline && !freightTo(order))
    throw refusal(
      '平台暂无到该目的港的运价，请选择“线下物流”',
      'The platform has no freight price to this port. Please choose “Offline logistics”',
      'У платформы нет тарифа до этого порта. Выберите «Логистика вне платформы»',
    )
  // A 0 in either field leaves the price as it is.
  if (itemId && unitPrice) setUnitPrice(call, order, itemId, unitPrice)
  // Read between the new price and the freight: the buyer is told of a price that the dealer has
  // changed, not of the freight added below.
  const repriced = findOrder(call, id)!
  const news = repriced.amount === order.amount ? undefined : newPriceText(repriced)
  if (!offline) addFreight(call, order)
  call.db.update('orders', id, {
    logisticsMode: offline ? 'offline' : 'platform',
    departurePort: offline ? '' : departurePort,
    regCertKey: handOver(call, request.regCertKey),
    drivingLicenceKey: handOver(call, request.drivingLicenceKey),
  })
  // From here on contractSentAt is set, by which cancelOrder knows that the buyer may have read
  // the account. The documents need the order as it is now, so it is read once more, while “order”
  // still holds the old amount.
  moveOrder(call, order, 'PENDING_CONTRACT', 'contractSentAt')
  const lastDay = drawUpDocuments(call, findOrder(call, id)!)
  tellBuyer(call, order, 'order_contract', news ? inLines(news, lastDay) : lastDay)
}

export const dealerConfirmsVehicle: LaterEvent<{ orderId: number }> = {
  name: 'dealer confirms vehicle',
  run(backend, { orderId }) {
    const turn = dealersTurn(backend, orderId, 'PENDING_PAYMENT', dealerConfirmsVehicle)
    if (!turn) return
    const { order, userId } = turn
    // Ports are chosen to suit the way to the buyer; where no way is known, those for the sea
    // serve.
    const ports = ORIGINS[wayTo(order.address?.portCode ?? '')?.route.by ?? 'SEA']
    // Without a freight price the route would refuse platform logistics, so the simulated dealer
    // goes offline then.
    const offline = !freightTo(order)
    callAs(backend, userId, 'POST /user/dealer/v2/orders/:id/vehicle/confirm', {
      params: { id: orderId },
      body: {
        departurePort: offline ? '' : ports[spread(order.dealerId, ports.length)]!,
        offline,
        itemId: 0,
        unitPrice: 0,
        regCertKey: paperKey('licence', order.vehicleId),
        drivingLicenceKey: paperKey('licence', order.vehicleId + 1),
      },
    })
  },
}
