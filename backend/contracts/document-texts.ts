/*
 * Holds the wording of the order documents: labels, titles, clauses, and phrases that are put into
 * clauses. Nothing is worked out here; `texts` takes Chinese, English and Russian in this order,
 * and gaps such as {0} wait for values, so a gap needs the same number in each language. SHIPMENT
 * completes a clause of the buyer's contract, and PAID_AFTER one of the dealer's. Texts for the
 * dealer repeat the English where Russian would stand, so a lookup in any language finds words.
 * EARLIER_CLAUSES points into the clause lists by index and depends on their order.
 */
import type { OrderDocumentType } from '../../src/api/contracts'
import { texts, type Texts } from '../core/texts'

// Documents are written in Chinese, with English or Russian beside it.

export const LABELS = {
  number: texts('编号', 'No.', '№'),
  date: texts('日期', 'Date', 'Дата'),
  seller: texts('甲方（卖方）', 'Party A (seller)', 'Сторона А (продавец)'),
  buyer: texts('乙方（买方）', 'Party B (buyer)', 'Сторона Б (покупатель)'),
  address: texts('地址', 'Address', 'Адрес'),
  contact: texts('联系方式', 'Contact', 'Контакты'),
  item: texts('货物', 'Goods', 'Товар'),
  unitPrice: texts('单价', 'Unit price', 'Цена'),
  quantity: texts('数量', 'Qty', 'Кол-во'),
  amount: texts('金额', 'Amount', 'Сумма'),
  total: texts('合计', 'Total', 'Итого'),
  vehicle: texts(
    '车架号 {0}，{1} 年款，行驶 {2} 公里',
    'VIN {0}, model year {1}, {2} km',
    'VIN {0}, модельный год {1}, пробег {2} км',
  ),
  signature: texts('签字盖章', 'Signature and seal', 'Подпись и печать'),
  signedCopy: texts(
    '签字盖章件已于 {0} 提交',
    'Signed copy handed in on {0}',
    'Подписанный экземпляр передан {0}',
  ),
  payee: texts('收款账户', 'Pay to', 'Реквизиты для оплаты'),
}

/** What the seller shall do once the money is there. */
export const SHIPMENT = {
  fromCity: texts(
    '安排发运，启运地：{0}，途经：{1}，目的地：{2}',
    'ship the vehicle from {0} via {1} to {2}',
    'отправляет автомобиль по маршруту {0} — {1} — {2}',
  ),
  fromPort: texts(
    '安排发运，启运地：{0}，目的地：{1}',
    'ship the vehicle from {0} to {1}',
    'отправляет автомобиль по маршруту {0} — {1}',
  ),
  offline: texts(
    '备妥车辆，运输由双方自行安排',
    'have the vehicle ready; the parties arrange its transport themselves',
    'готовит автомобиль к передаче, перевозку стороны организуют сами',
  ),
}

/** For the dealer's own contract, beside whose Chinese always stands English. */
const dealerText = (zh: string, en: string): Texts => texts(zh, en, en)

/** After what the dealer is paid. */
export const PAID_AFTER = {
  platform: dealerText('装运', 'loading'),
  offline: dealerText('交车', 'the handover'),
}

/**
 * The place of a clause matters: EARLIER_CLAUSES counts from 0, so its 5 means the sixth clause,
 * and one inserted before it would shift the match. In the buyer's contract, {0} takes a phrase
 * from SHIPMENT: with Hangzhou, Ningbo and Vladivostok it reads "Party A shall ship the vehicle
 * from Hangzhou via Ningbo to Vladivostok". In the dealer's, {1} takes one from PAID_AFTER, as in
 * "within 5 working days of loading". The numbers differ, so one list of values can fill both. A
 * new wording reaches documents drawn up from then on; those that keep their clauses stay as they
 * are.
 */
export const DOCUMENTS: Record<OrderDocumentType, { title: Texts; clauses: Texts[] }> = {
  CONTRACT: {
    title: texts(
      '汽车出口销售合同',
      'Vehicle Export Sales Contract',
      'Договор купли-продажи автомобиля на экспорт',
    ),
    clauses: [
      texts(
        '甲方向乙方出售上列车辆，并保证车辆权属清晰，无抵押等权利负担，不存在未披露的事故。',
        'Party A sells the vehicle above to Party B and warrants clear title, free of liens and undisclosed accidents.',
        'Сторона А продаёт Стороне Б указанный выше автомобиль и гарантирует, что он свободен от прав третьих лиц, не находится в залоге и не попадал в аварии, о которых не сообщено.',
      ),
      texts(
        '本合同生效后 5 个工作日内，乙方应将全部款项汇入应用内所示的甲方账户，并注明付款单号。逾期未付款的，甲方可以解除本合同。',
        'Within 5 working days of this contract taking effect, Party B shall transfer the full amount to Party A’s account shown in the app, quoting the payment number. If it is not paid in time, Party A may cancel this contract.',
        'В течение 5 рабочих дней после вступления договора в силу Сторона Б перечисляет всю сумму на счёт Стороны А, приведённый в мобильном приложении VELMOR, с номером платежа в назначении. Если оплата не поступит в срок, Сторона А вправе расторгнуть договор.',
      ),
      texts(
        '甲方应在收到全部款项后 15 日内{0}。',
        'Within 15 days of receiving the full amount, Party A shall {0}.',
        'В течение 15 дней после полной оплаты Сторона А {0}.',
      ),
      texts(
        '乙方应在车辆送达后 7 日内先验收，再在应用内确认收货。与约定不符的，应在确认收货前在应用内申请售后，由平台在 3 个工作日内答复；确认收货后，应用内不再受理。',
        'Within 7 days of delivery, Party B shall first inspect the vehicle and then confirm receipt in the app. Defects shall be reported in the app before receipt is confirmed, and the platform shall answer within 3 working days. Once receipt is confirmed, the app takes no more reports.',
        'В течение 7 дней после доставки Сторона Б сначала осматривает автомобиль, а затем подтверждает получение в мобильном приложении VELMOR. О недостатках Сторона Б сообщает там же до подтверждения, платформа отвечает в течение 3 рабочих дней. После подтверждения обращения через мобильное приложение не принимаются.',
      ),
      texts(
        '因本合同产生的争议，双方协商解决；协商不成的，提交杭州仲裁委员会仲裁。',
        'Disputes are settled amicably, failing which they are submitted to the Hangzhou Arbitration Commission.',
        'Споры решаются путём переговоров, а если согласие не достигнуто, передаются в Ханчжоускую арбитражную комиссию.',
      ),
      texts(
        '本合同经乙方签字、甲方盖章后生效。两种文本不一致时，以中文为准。',
        'This contract takes effect once signed by Party B and sealed by Party A. The Chinese text prevails.',
        'Договор вступает в силу после подписания Стороной Б и проставления печати Стороны А. При расхождениях преимущественную силу имеет китайский текст.',
      ),
    ],
  },
  INVOICE: {
    title: texts('形式发票', 'Proforma Invoice', 'Проформа-инвойс'),
    clauses: [
      texts(
        '本发票供乙方付汇及办理进口手续使用，不作为增值税发票。',
        'This invoice is for payment and import clearance; it is not a VAT invoice.',
        'Инвойс служит для международного платежа и оформления ввоза и не является счётом-фактурой.',
      ),
      texts(
        '请通过银行转账付款，手续费由汇款方承担。',
        'Please pay by bank transfer. Charges are borne by the payer.',
        'Оплатите банковским переводом. Банковские комиссии — за счёт плательщика.',
      ),
    ],
  },
  DEALER_CONTRACT: {
    title: dealerText('车辆采购合同', 'Vehicle Purchase Contract'),
    clauses: [
      dealerText(
        '甲方按上列价格向乙方供应车辆，并保证机动车登记证书、行驶证真实有效。',
        'Party A supplies the vehicle at the price above and warrants that its registration certificate and licence are genuine and valid.',
      ),
      dealerText(
        '合同签署后，甲方不得将该车辆另行出售、出租或抵押。乙方的客户逾期未付款的，本合同终止。',
        'Once this contract is signed, Party A shall not sell, rent out or pledge the vehicle elsewhere. If Party B’s customer does not pay in time, this contract ends.',
      ),
      dealerText(
        '乙方收到其客户全部款项后，应通知甲方交车，并应在{1}后 5 个工作日内付款。',
        'Once its customer has paid in full, Party B shall ask Party A to hand over the vehicle, and pay within 5 working days of {1}.',
      ),
      dealerText(
        '车辆与描述不符的，甲方应负责退换，并承担由此产生的运输费用。',
        'If the vehicle differs from its description, Party A shall take it back or replace it, and bear the resulting transport costs.',
      ),
      dealerText(
        '本合同经甲方签字盖章、乙方盖章后生效。两种文本不一致时，以中文为准。',
        'This contract takes effect once signed and sealed by Party A and sealed by Party B. The Chinese text prevails.',
      ),
    ],
  },
}

/** Clauses by their place, as they were when documents kept their words only once somebody had opened them. */
export const EARLIER_CLAUSES: Partial<Record<OrderDocumentType, Record<number, Texts>>> = {
  CONTRACT: {
    5: texts(
      '本合同经双方签字、甲方盖章后生效。两种文本不一致时，以中文为准。',
      'This contract takes effect once signed by both parties and sealed by Party A. The Chinese text prevails.',
      'Договор вступает в силу после подписания обеими сторонами и проставления печати Стороны А. При расхождениях преимущественную силу имеет китайский текст.',
    ),
  },
  DEALER_CONTRACT: {
    2: dealerText(
      '乙方收到其客户全部款项后，应通知甲方交车，并应在装运后 5 个工作日内付款。',
      'Once its customer has paid in full, Party B shall call for the vehicle, and pay within 5 working days of loading.',
    ),
    4: dealerText(
      '本合同经双方签字盖章后生效。两种文本不一致时，以中文为准。',
      'This contract takes effect once signed and sealed by both parties. The Chinese text prevails.',
    ),
  },
}
