import type { LocalizedOption } from '../../src/api/dictionaries'

/** What partner firms abroad do. */
export const SERVICE_TYPES: LocalizedOption[] = [
  {
    code: 'customs',
    nameZh: '报关清关',
    nameEn: 'Customs clearance',
    nameRu: 'Таможенное оформление',
  },
  { code: 'logistics', nameZh: '物流运输', nameEn: 'Transport', nameRu: 'Перевозка' },
  {
    code: 'certification',
    nameZh: '认证上牌',
    nameEn: 'Certification and plates',
    nameRu: 'Сертификация и учёт',
  },
  {
    code: 'repair',
    nameZh: '维修保养',
    nameEn: 'Repair and service',
    nameRu: 'Ремонт и обслуживание',
  },
  { code: 'parts', nameZh: '配件供应', nameEn: 'Parts', nameRu: 'Запчасти' },
  { code: 'insurance', nameZh: '保险', nameEn: 'Insurance', nameRu: 'Страхование' },
]
