import type { OrderDocumentType } from '../../src/api/contracts'

/** Documents are written in Chinese with English beside it, whatever language their readers use in the app. */
export interface Pair {
  zh: string
  en: string
}

const pair = (zh: string, en: string): Pair => ({ zh, en })

export const LABELS = {
  number: pair('编号', 'No.'),
  date: pair('日期', 'Date'),
  seller: pair('甲方（卖方）', 'Party A (seller)'),
  buyer: pair('乙方（买方）', 'Party B (buyer)'),
  address: pair('地址', 'Address'),
  contact: pair('联系方式', 'Contact'),
  item: pair('货物', 'Goods'),
  unitPrice: pair('单价', 'Unit price'),
  quantity: pair('数量', 'Qty'),
  amount: pair('金额', 'Amount'),
  total: pair('合计', 'Total'),
  vehicle: pair('车架号 {0}，{1} 年，行驶 {2} 公里', 'VIN {0}, year {1}, {2} km'),
  signature: pair('签字盖章', 'Signature and seal'),
  payee: pair('收款账户', 'Pay to'),
}

/** What the seller does once the money is there. */
export const SHIPMENT = {
  platform: pair(
    '安排发运，启运地：{0}，目的港：{1}',
    'ships the vehicle from {0} to the port of {1}',
  ),
  offline: pair(
    '备妥车辆，运输由双方自行安排',
    'has the vehicle ready; the parties arrange its transport themselves',
  ),
}

export const DOCUMENTS: Record<OrderDocumentType, { title: Pair; clauses: Pair[] }> = {
  CONTRACT: {
    title: pair('汽车出口销售合同', 'Vehicle Export Sales Contract'),
    clauses: [
      pair(
        '甲方向乙方出售上列车辆，并保证车辆权属清晰、无抵押、无未处理事故。',
        'Party A sells the vehicle above to Party B and warrants clear title, free of liens and undisclosed accidents.',
      ),
      pair(
        '本合同生效后 5 个工作日内，乙方将全部款项汇入应用内所示的甲方账户，并注明付款单号。',
        'Within 5 working days of this contract taking effect, Party B transfers the full amount to the account of Party A shown in the app, quoting the payment number.',
      ),
      pair(
        '甲方收到全部款项后 15 日内{0}。',
        'Within 15 days of receiving the full amount, Party A {0}.',
      ),
      pair(
        '乙方应在车辆送达后 7 日内验收。与约定不符的，可在应用内申请售后，由平台在 3 个工作日内答复。',
        'Party B inspects the vehicle within 7 days of delivery. Defects can be reported in the app, and the platform answers within 3 working days.',
      ),
      pair(
        '因本合同产生的争议，双方协商解决；协商不成的，提交杭州仲裁委员会仲裁。',
        'Disputes are settled amicably, failing which they are submitted to the Hangzhou Arbitration Commission.',
      ),
      pair(
        '本合同经双方签字、甲方盖章后生效。中英文不一致时，以中文为准。',
        'This contract takes effect once signed by both parties and sealed by Party A. The Chinese text prevails.',
      ),
    ],
  },
  INVOICE: {
    title: pair('形式发票', 'Proforma Invoice'),
    clauses: [
      pair(
        '本发票供乙方付汇及办理进口手续使用，不作为增值税发票。',
        'This invoice serves payment abroad and import formalities; it is no VAT invoice.',
      ),
      pair(
        '请通过银行转账付款，手续费由汇款方承担。',
        'Please pay by bank transfer. Charges are borne by the payer.',
      ),
    ],
  },
  DEALER_CONTRACT: {
    title: pair('车辆采购合同', 'Vehicle Purchase Contract'),
    clauses: [
      pair(
        '甲方按上列价格向乙方供应车辆，并保证车辆登记证书、行驶证真实有效。',
        'Party A supplies the vehicle at the price above and warrants that its registration certificate and licence are genuine and valid.',
      ),
      pair(
        '合同签署后，甲方不得将该车辆另行出售、出租或抵押。',
        'Once this contract is signed, Party A does not sell, rent out or pledge the vehicle elsewhere.',
      ),
      pair(
        '乙方确认收到买家款项后通知甲方交车，并在车辆装运后 5 个工作日内付款。',
        'Party B calls for the vehicle once its customer has paid, and pays within 5 working days of loading.',
      ),
      pair(
        '车辆与描述不符的，甲方承担退换及由此产生的运输费用。',
        'If the vehicle differs from its description, Party A bears its return or replacement and the transport that this causes.',
      ),
      pair(
        '本合同经双方签字盖章后生效。中英文不一致时，以中文为准。',
        'This contract takes effect once signed and sealed by both parties. The Chinese text prevails.',
      ),
    ],
  },
}
