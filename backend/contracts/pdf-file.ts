import type { OrderDocumentType } from '../../src/api/contracts'
import type { Backend } from '../core/backend'
import { chineseDayOf } from '../core/clock'
import { fill, sameInAll, texts, type Lang, type Texts } from '../core/texts'
import { orderAddress } from '../address-book/addresses'
import { orderLines, type Order } from '../orders/order'
import { payeeAccount, PLATFORM } from '../payments/bank-accounts'
import type { MadeFile } from '../files/store'
import { portTexts } from '../regions/ports'
import { DOCUMENTS, LABELS, SHIPMENT } from './document-texts'
import { documentNo, type OrderDocument, type SecondLang } from './documents'
import type { Facts, Party } from './facts'
import { createWriter, FAINT, TEXT_WIDTH, type Writer } from './page-writer'
import { asTyped } from './text-runs'

const LABEL_WIDTH = 170
const SIGNATURES_HEIGHT = 110
/** One line of Chinese, with one of English or two of Russian below it. */
const LAST_CLAUSE_HEIGHT: Record<SecondLang, number> = { en: 41, ru: 54 }

/** The Chinese with the other language behind it, or below it; once where both are the same. */
const inBoth = (text: Texts, lang: SecondLang, between = ' '): string =>
  text.zh === text[lang] ? text.zh : text.zh + between + text[lang]

const platform: Party = { ...PLATFORM, contact: '' }

function buyerParty({ address }: Order): Party {
  if (!address) return { name: sameInAll(''), address: sameInAll(''), contact: '' }
  const place = (lang: Lang) => {
    const { countryName, provinceName, cityName, districtName } = orderAddress(address, lang)
    // A city that is a province of its own is named once.
    const regions = new Set([countryName, provinceName, cityName, districtName])
    return [...regions, address.address && asTyped(address.address)].filter(Boolean).join(', ')
  }
  return {
    name: sameInAll(
      [address.companyName, address.consignee].filter(Boolean).map(asTyped).join(', '),
    ),
    address: texts(place('zh'), place('en'), place('ru')),
    contact: `${address.phone} ${address.email}`,
  }
}

function writeParty(
  { row, space }: Writer,
  lang: SecondLang,
  label: Texts,
  { name, address, contact }: Party,
): void {
  const labelled = (each: Texts, text: Texts) => {
    if (!text.zh) return
    row(
      { text: inBoth(each, lang), width: LABEL_WIDTH, size: 9, colour: FAINT },
      { text: inBoth(text, lang, '\n') },
    )
  }
  labelled(label, name)
  labelled(LABELS.address, address)
  labelled(LABELS.contact, sameInAll(contact))
  space(8)
}

/** Groups stand apart as the reader expects it: to Russians a comma begins the decimals. */
const inGroups = (amount: number, lang: SecondLang) =>
  amount.toLocaleString(lang === 'ru' ? 'ru-RU' : 'en-US')

function vehicleText({ vin, year, mileage }: Facts['vehicle'], lang: SecondLang): string {
  const kilometres = inGroups(Math.round(mileage * 10_000), lang)
  return inBoth(fill(LABELS.vehicle, vin, year, kilometres), lang, '\n')
}

function writeGoods(
  backend: Backend,
  { row, rule, space }: Writer,
  order: Order,
  { facts, lang, type }: OrderDocument,
): void {
  const columns = (item: string, unitPrice: string, quantity: string, amount: string, more = {}) =>
    row(
      { text: item, ...more },
      { text: unitPrice, width: 95, align: 'right', ...more },
      { text: quantity, width: 75, align: 'right', ...more },
      { text: amount, width: 105, align: 'right', ...more },
    )
  const { item, unitPrice, quantity, amount, total } = LABELS
  const [first, ...others] = [item, unitPrice, quantity, amount].map((each) => inBoth(each, lang))
  columns(first!, others[0]!, others[1]!, others[2]!, { size: 9, colour: FAINT })
  rule()
  const vehicle = vehicleText(facts.vehicle, lang)
  // The dealer has no part in the freight.
  const lines = orderLines(backend, order.id).filter(
    ({ itemType }) => type !== 'DEALER_CONTRACT' || itemType !== 'LOGISTICS',
  )
  for (const line of lines) {
    const sum = line.unitPrice * line.quantity
    columns(
      inBoth(line.title, lang, '\n'),
      inGroups(line.unitPrice, lang),
      String(line.quantity),
      inGroups(sum, lang),
    )
    if (line.itemType !== 'LOGISTICS') row({ text: vehicle, size: 9, colour: FAINT })
    space(4)
  }
  rule()
  const sum = lines.reduce((rest, line) => rest + line.unitPrice * line.quantity, 0)
  const totalSum = `${inGroups(sum, lang)} ${order.currency}`
  columns(inBoth(total, lang), '', '', totalSum, { weight: 'Bold', size: 11 })
  space(14)
}

/** In English for all, as banks abroad need it. */
function writeAccount(writer: Writer, lang: SecondLang, currency: string): void {
  const account = payeeAccount(currency)!
  writer.row(
    { text: inBoth(LABELS.payee, lang), width: LABEL_WIDTH, size: 9, colour: FAINT },
    {
      text: `${account.beneficiaryNameEn}\n${account.bankNameEn}\n${account.accountNo}\nSWIFT ${account.swiftCode}`,
    },
  )
  writer.space(14)
}

function shipmentOf({ address, departurePort, logisticsMode }: Order): Texts {
  if (logisticsMode === 'offline') return SHIPMENT.offline
  const ports = [departurePort, address?.portCode ?? ''].map((code) => portTexts(code || '—'))
  return fill(SHIPMENT.platform, ...ports)
}

/** As they are worded today. */
export const clausesOf = (order: Order, type: OrderDocumentType): Texts[] =>
  DOCUMENTS[type].clauses.map((clause) => fill(clause, shipmentOf(order)))

export interface Stamps {
  /** Stamped by the dealer, as on the copy that goes back to the platform. */
  isStamped?: boolean
}

function writeSignatures(
  writer: Writer,
  [seller, buyer]: [Party, Party],
  { lang, signature, type }: OrderDocument,
  isSealed: boolean,
  { isStamped = isSealed }: Stamps,
): void {
  const half = TEXT_WIDTH / 2
  const isDealers = type === 'DEALER_CONTRACT'
  writer.keepTogether(SIGNATURES_HEIGHT)
  writer.row(
    { text: inBoth(LABELS.seller, lang), weight: 'Bold' },
    { text: inBoth(LABELS.buyer, lang), weight: 'Bold' },
  )
  writer.row({ text: seller.name.zh }, { text: buyer.name.zh })
  if (isSealed) writer.stamp(PLATFORM.name.zh, isDealers ? half + 130 : 130)
  if (isDealers && isStamped) writer.stamp(seller.name.zh, 130)
  if (signature) writer.image(Buffer.from(signature, 'base64'), half, 150)
  writer.space(56)
  const line = `${inBoth(LABELS.signature, lang)}: _______________`
  writer.row({ text: line, size: 9, colour: FAINT }, { text: line, size: 9, colour: FAINT })
}

/** One of an order's documents as a PDF, with the signatures and seals that it has by now. */
export function pdfFile(
  backend: Backend,
  order: Order,
  document: OrderDocument,
  stamps: Stamps = {},
): MadeFile {
  const { facts, lang, type } = document
  const { title } = DOCUMENTS[type]
  const clauses = facts.clauses ?? clausesOf(order, type)
  const number = documentNo(order, document)
  const writer = createWriter(inBoth(title, lang), number)
  const { keepTogether, row, space } = writer
  const parties: [Party, Party] =
    type === 'DEALER_CONTRACT' ? [facts.dealer, platform] : [platform, buyerParty(order)]

  row({ text: title.zh, size: 20, weight: 'Bold', align: 'center' })
  row({ text: title[lang], size: 12, colour: FAINT, align: 'center' })
  space(10)
  const day = chineseDayOf(order.contractSentAt)
  row(
    { text: `${inBoth(LABELS.number, lang)}  ${number}`, size: 9 },
    { text: `${inBoth(LABELS.date, lang)}  ${day}`, size: 9, align: 'right' },
  )
  space(10)
  writeParty(writer, lang, LABELS.seller, parties[0])
  writeParty(writer, lang, LABELS.buyer, parties[1])
  space(6)
  writeGoods(backend, writer, order, document)
  if (type === 'INVOICE') writeAccount(writer, lang, order.currency)
  clauses.forEach((text, index) => {
    // Nobody signs a page on which nothing stands.
    if (index === clauses.length - 1) keepTogether(LAST_CLAUSE_HEIGHT[lang] + SIGNATURES_HEIGHT)
    row({ text: `${index + 1}.`, width: 22 }, { text: text.zh })
    row({ text: '', width: 22 }, { text: text[lang], size: 9, colour: FAINT })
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
