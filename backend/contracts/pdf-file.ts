import type { Backend } from '../core/backend'
import { chineseDayOf } from '../core/clock'
import { fill, sameInAll, texts, type Lang, type Texts } from '../core/texts'
import { orderAddress } from '../address-book/addresses'
import { orderLines, type Order } from '../orders/order'
import { payeeAccount, PLATFORM } from '../payments/bank-accounts'
import type { MadeFile } from '../files/store'
import { DOCUMENTS, LABELS } from './document-texts'
import { documentNo, type OrderDocument, type SecondLang } from './documents'
import { earlierClauses, type Facts, type Party } from './facts'
import { createWriter, FAINT, TEXT_WIDTH, type Writer } from './page-writer'
import { asTyped } from './text-runs'

const LABEL_WIDTH = 170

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
    const parts = [...regions, address.address && asTyped(address.address)].filter(Boolean)
    return parts.join(lang === 'zh' ? '，' : ', ')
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
  const { priceCny } = facts
  // The dealer has no part in the freight.
  const lines = orderLines(backend, order.id)
    .filter(({ itemType }) => type !== 'DEALER_CONTRACT' || itemType !== 'LOGISTICS')
    .map((line) => (priceCny ? { ...line, unitPrice: priceCny } : line))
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
  const totalSum = `${inGroups(sum, lang)} ${priceCny ? 'CNY' : order.currency}`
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

/** What a party has put below a document. */
interface Marks {
  /** The handwriting as a PNG, in base64. */
  signature?: string
  /** The name of the firm whose seal it is. */
  sealOf?: string
  /** When it handed in a copy that was signed on paper, which holds its signature and seal instead. */
  copyAt?: string
}

type BothMarks = [seller: Marks, buyer: Marks]

/** Our own seal, and what the other party has signed in the app. Until we seal it, the original is there to be signed. */
function marksOf({ contractSignedAt }: Order, document: OrderDocument): BothMarks {
  const { signature, type, uploadedAt } = document
  const ours = contractSignedAt ? { sealOf: PLATFORM.name.zh } : {}
  const theirs = signature ? { signature } : { copyAt: contractSignedAt && uploadedAt }
  return type === 'DEALER_CONTRACT' ? [theirs, ours] : [ours, theirs]
}

function writeSignatures(
  writer: Writer,
  [seller, buyer]: [Party, Party],
  lang: SecondLang,
  marks: BothMarks,
): void {
  writer.row(
    { text: inBoth(LABELS.seller, lang), weight: 'Bold' },
    { text: inBoth(LABELS.buyer, lang), weight: 'Bold' },
  )
  writer.row({ text: seller.name.zh }, { text: buyer.name.zh })
  marks.forEach(({ sealOf, signature }, index) => {
    const left = (index * TEXT_WIDTH) / 2
    if (signature) writer.image(Buffer.from(signature, 'base64'), left, 150)
    if (sealOf) writer.stamp(sealOf, left + 130)
  })
  writer.space(56)
  const lines = marks.map(({ copyAt }) => ({
    text: copyAt
      ? inBoth(fill(LABELS.signedCopy, chineseDayOf(copyAt)), lang, '\n')
      : `${inBoth(LABELS.signature, lang)}: _______________`,
    size: 9,
    colour: FAINT,
  }))
  writer.row(...lines)
}

/** One of an order's documents as a PDF, with the signatures and seals that it has by now. */
export function pdfFile(
  backend: Backend,
  order: Order,
  document: OrderDocument,
  marks = marksOf(order, document),
): MadeFile {
  const { facts, lang, type } = document
  const { title } = DOCUMENTS[type]
  const clauses = facts.clauses ?? earlierClauses(order, type)
  const number = documentNo(order, document)
  const writer = createWriter(inBoth(title, lang), number)
  const { row, space, together } = writer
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
  clauses.forEach((text, index) =>
    together(() => {
      row({ text: `${index + 1}.`, width: 22 }, { text: text.zh })
      row({ text: '', width: 22 }, { text: text[lang], size: 9, colour: FAINT })
      space(3)
      // Nobody signs a page on which nothing else stands.
      if (index < clauses.length - 1) return
      space(10)
      writeSignatures(writer, parties, lang, marks)
    }),
  )

  return {
    name: `${number}.pdf`,
    type: 'application/pdf',
    bytes: writer.end(),
  }
}
