/*
 * Puts together what a buyer needs for a transfer to the platform: payee, bank and account, in
 * Chinese, English and Russian. Names and addresses are the same for each currency, while ACCOUNTS
 * supplies the number and label that depend on it. payeeAccount spreads these texts over flat
 * fields, one per language, as PayeeBankAccount wants them.
 */
import type { PayeeBankAccount } from '../../src/api/payments'
import { texts, type Texts } from '../core/texts'
import type { CurrencyCode } from '../platform/currencies'

/** The platform's firm, which sells to buyers and receives their money. */
export const PLATFORM = {
  name: texts(
    '唯墨国际汽车贸易（杭州）有限公司',
    'Velmor International Auto Trade (Hangzhou) Co., Ltd.',
    'Velmor International Auto Trade (Hangzhou) Co., Ltd.',
  ),
  address: texts(
    '浙江省杭州市萧山区市心北路 99 号',
    '99 Shixin North Road, Xiaoshan, Hangzhou, Zhejiang, China',
    'Китай, Чжэцзян, Ханчжоу, Сяошань, Шисинь-Бэйлу, 99',
  ),
}

const BANK = texts(
  '唯墨样例银行杭州分行',
  'Velmor Sample Bank, Hangzhou Branch',
  'Velmor Sample Bank, филиал в Ханчжоу',
)
const BANK_ADDRESS = texts(
  '浙江省杭州市延安路 1 号',
  '1 Yan’an Road, Hangzhou, Zhejiang, China',
  'Китай, Чжэцзян, Ханчжоу, Яньань-Лу, 1',
)

/**
 * The Record type asks for an entry for each CurrencyCode, so payeeAccount can rely on finding
 * number and label together.
 */
const ACCOUNTS: Record<CurrencyCode, { accountNo: string; label: Texts }> = {
  CNY: {
    accountNo: '5710 0000 1866 0156',
    label: texts('人民币账户', 'CNY account', 'Счёт в юанях'),
  },
  USD: {
    accountNo: '5710 0000 1866 0840',
    label: texts('美元账户', 'USD account', 'Счёт в долларах'),
  },
  RUB: {
    accountNo: '5710 0000 1866 0643',
    label: texts('卢布账户', 'RUB account', 'Счёт в рублях'),
  },
  EUR: {
    accountNo: '5710 0000 1866 0978',
    label: texts('欧元账户', 'EUR account', 'Счёт в евро'),
  },
}

/** Where a buyer transfers to; null for a currency without an account. */
export function payeeAccount(currency = 'CNY'): PayeeBankAccount | null {
  // The currency can be any text from a query, so only own keys count: 'USD' finds its account,
  // while 'usd' or 'toString', which every plain object inherits, gives null. The default CNY
  // applies only when the argument is undefined.
  if (!Object.hasOwn(ACCOUNTS, currency)) return null
  const { accountNo, label } = ACCOUNTS[currency as CurrencyCode]
  return {
    companyNameZh: PLATFORM.name.zh,
    companyNameEn: PLATFORM.name.en,
    companyNameRu: PLATFORM.name.ru,
    companyAddressZh: PLATFORM.address.zh,
    companyAddressEn: PLATFORM.address.en,
    companyAddressRu: PLATFORM.address.ru,
    bankNameZh: BANK.zh,
    bankNameEn: BANK.en,
    bankNameRu: BANK.ru,
    bankAddressZh: BANK_ADDRESS.zh,
    bankAddressEn: BANK_ADDRESS.en,
    bankAddressRu: BANK_ADDRESS.ru,
    accountNo,
    currencyLabelZh: label.zh,
    currencyLabelEn: label.en,
    currencyLabelRu: label.ru,
    beneficiaryNameZh: PLATFORM.name.zh,
    beneficiaryNameEn: PLATFORM.name.en,
    beneficiaryNameRu: PLATFORM.name.ru,
    swiftCode: 'VLMRCNBHXXX',
    bankCode: '571000001866',
    correspondentBank: '',
    sealUrl: '',
  }
}
