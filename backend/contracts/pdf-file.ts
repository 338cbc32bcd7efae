import type { Backend } from '../core/backend'
import { orderAddress } from '../address-book/addresses'
import { orderLines, type Order } from '../orders/order'
import { payeeAccount, PLATFORM } from '../payments/bank-accounts'
import type { MadeFile } from '../files/store'
import { portTexts } from '../regions/ports'
import { DOCUMENTS, LABELS, SHIPMENT, type Pair } from './document-texts'
import { documentNo, type OrderDocument } from './documents'
import { createWriter, FAINT, TEXT_WIDTH, type Writer } from './page-writer'

interface Party {
  name: Pair
  address: Pair
  contact: string
}

const same = (text: string): Pair => ({ zh: text, en: text })

const fillPair = ({ zh, en }: Pair, ...values: Pair[]): Pair => ({
  zh: zh.replace(/\{(\d)\}/g, (_, index) => values[index]!.zh),
  en: en.replace(/\{(\d)\}/g, (_, index) => values[index]!.en),
})

const platform: Party = { ...PLATFORM, contact: '' }

function dealerParty({ db }: Backend, dealerId: number): Party {
  const dealer = db.one<{ name: string; address: string; contact: string }>(
    `select enterpriseName as name, companyAddress as address, contactName || ' ' || contactPhone as contact
     from dealers where id = :dealerId`,
    { dealerId },
  )!
  return {
    name: JSON.parse(dealer.name),
    address: JSON.parse(dealer.address),
    contact: dealer.contact,
  }
}

function buyerParty({ address }: Order): Party {
  if (!address) return { name: same(''), address: same(''), contact: '' }
  const place = (lang: 'zh' | 'en') => {
    const { countryName, cityName } = orderAddress(address, lang)
    return [countryName, cityName, address.address].filter(Boolean).join(', ')
  }
  return {
    name: same([address.companyName, address.consignee].filter(Boolean).join(', ')),
    address: { zh: place('zh'), en: place('en') },
    contact: `${address.phone} ${address.email}`,
  }
}

function writeParty({ row, space }: Writer, label: Pair, { name, address, contact }: Party): void {
  const labelled = (each: Pair, text: Pair) => {
    if (!text.zh) return
    const isSame = text.zh === text.en
    row(
      { text: `${each.zh} ${each.en}`, width: 150, size: 9, colour: FAINT },
      { text: isSame ? text.zh : `${text.zh}\n${text.en}` },
    )
  }
  labelled(label, name)
  labelled(LABELS.address, address)
  labelled(LABELS.contact, same(contact))
  space(8)
}

const inGroups = (amount: number) => amount.toLocaleString('en-US')

/** What tells this car from others. */
function vehicleFacts({ db }: Backend, { vehicleId }: Order): Pair {
  const vehicle = db.one<{ vin: string; year: number; mileage: number }>(
    'select vin, year, mileage from vehicles where id = :vehicleId',
    { vehicleId },
  )
  if (!vehicle) return same('')
  const kilometres = inGroups(Math.round(vehicle.mileage * 10_000))
  return fillPair(LABELS.vehicle, ...[vehicle.vin, String(vehicle.year), kilometres].map(same))
}

function writeGoods(
  backend: Backend,
  { row, rule, space }: Writer,
  order: Order,
  type: string,
): void {
  const columns = (item: string, unitPrice: string, quantity: string, amount: string, more = {}) =>
    row(
      { text: item, ...more },
      { text: unitPrice, width: 95, align: 'right', ...more },
      { text: quantity, width: 55, align: 'right', ...more },
      { text: amount, width: 105, align: 'right', ...more },
    )
  const head = ({ zh, en }: Pair) => `${zh} ${en}`
  const { item, unitPrice, quantity, amount, total } = LABELS
  columns(head(item), head(unitPrice), head(quantity), head(amount), { size: 9, colour: FAINT })
  rule()
  const facts = vehicleFacts(backend, order)
  // The dealer has no part in the freight.
  const lines = orderLines(backend, order.id).filter(
    ({ itemType }) => type !== 'DEALER_CONTRACT' || itemType !== 'LOGISTICS',
  )
  for (const line of lines) {
    const sum = line.unitPrice * line.quantity
    columns(
      `${line.title.zh}\n${line.title.en}`,
      inGroups(line.unitPrice),
      String(line.quantity),
      inGroups(sum),
    )
    if (line.itemType !== 'LOGISTICS' && facts.zh)
      row({ text: `${facts.zh}\n${facts.en}`, size: 9, colour: FAINT })
    space(4)
  }
  rule()
  const sum = lines.reduce((rest, line) => rest + line.unitPrice * line.quantity, 0)
  columns(head(total), '', '', `${inGroups(sum)} ${order.currency}`, { weight: 'Bold', size: 11 })
  space(14)
}

function writeAccount(writer: Writer, currency: string): void {
  const account = payeeAccount(currency)!
  writer.row(
    { text: `${LABELS.payee.zh} ${LABELS.payee.en}`, width: 150, size: 9, colour: FAINT },
    {
      text: `${account.beneficiaryNameEn}\n${account.bankNameEn}\n${account.accountNo}\nSWIFT ${account.swiftCode}`,
    },
  )
  writer.space(14)
}

function shipmentOf({ address, departurePort, logisticsMode }: Order): Pair {
  if (logisticsMode === 'offline') return SHIPMENT.offline
  const ports = [departurePort, address?.portCode ?? ''].map((code) => portTexts(code || '—'))
  return fillPair(SHIPMENT.platform, ...ports)
}

export interface Stamps {
  /** Stamped by the dealer, as on the copy that goes back to the platform. */
  isStamped?: boolean
}

function writeSignatures(
  writer: Writer,
  [seller, buyer]: [Party, Party],
  document: OrderDocument,
  isSealed: boolean,
  { isStamped = isSealed }: Stamps,
): void {
  const half = TEXT_WIDTH / 2
  const isDealers = document.type === 'DEALER_CONTRACT'
  writer.keepTogether(120)
  writer.row(
    { text: `${LABELS.seller.zh} ${LABELS.seller.en}`, weight: 'Bold' },
    { text: `${LABELS.buyer.zh} ${LABELS.buyer.en}`, weight: 'Bold' },
  )
  writer.row({ text: seller.name.zh }, { text: buyer.name.zh })
  if (isSealed) writer.stamp(PLATFORM.name.zh, isDealers ? half + 130 : 130)
  if (isDealers && isStamped) writer.stamp(seller.name.zh, 130)
  if (document.signature) writer.image(Buffer.from(document.signature, 'base64'), half, 150)
  writer.space(56)
  const line = `${LABELS.signature.zh} ${LABELS.signature.en}: ____________________`
  writer.row({ text: line, size: 9, colour: FAINT }, { text: line, size: 9, colour: FAINT })
}

/** One of an order's documents as a PDF, with the signatures and seals that it has by now. */
export function pdfFile(
  backend: Backend,
  order: Order,
  document: OrderDocument,
  stamps: Stamps = {},
): MadeFile {
  const { title, clauses } = DOCUMENTS[document.type]
  const number = documentNo(order, document)
  const writer = createWriter(`${title.zh} ${title.en}`, number)
  const { row, space } = writer
  const parties: [Party, Party] =
    document.type === 'DEALER_CONTRACT'
      ? [dealerParty(backend, order.dealerId), platform]
      : [platform, buyerParty(order)]

  row({ text: title.zh, size: 20, weight: 'Bold', align: 'center' })
  row({ text: title.en, size: 12, colour: FAINT, align: 'center' })
  space(10)
  row(
    { text: `${LABELS.number.zh} ${LABELS.number.en}  ${number}`, size: 9 },
    {
      text: `${LABELS.date.zh} ${LABELS.date.en}  ${order.contractSentAt.slice(0, 10)}`,
      size: 9,
      align: 'right',
    },
  )
  space(10)
  writeParty(writer, LABELS.seller, parties[0])
  writeParty(writer, LABELS.buyer, parties[1])
  space(6)
  writeGoods(backend, writer, order, document.type)
  if (document.type === 'INVOICE') writeAccount(writer, order.currency)
  clauses.forEach((clause, index) => {
    const { zh, en } = fillPair(clause, shipmentOf(order))
    row({ text: `${index + 1}.`, width: 22 }, { text: zh })
    row({ text: '', width: 22 }, { text: en, size: 9, colour: FAINT })
    space(3)
  })
  space(10)
  const isSealed = document.status === 'signed' && order.contractSignedAt !== ''
  writeSignatures(writer, parties, document, isSealed, stamps)

  return {
    name: `${number}.pdf`,
    type: 'application/pdf',
    bytes: writer.end(),
  }
}
