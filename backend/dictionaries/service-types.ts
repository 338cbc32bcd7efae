/*
 * Lists the kinds of service with all three languages in each entry, so the route hands out the
 * same list whatever the language of the request.
 */
import type { LocalizedOption } from '../../src/api/dictionaries'

/**
 * All four parameters are strings, so the compiler won't notice names given in the wrong order.
 */
const type = (code: string, nameZh: string, nameEn: string, nameRu: string): LocalizedOption => ({
  code,
  nameZh,
  nameEn,
  nameRu,
})

/** What partner firms abroad do. */
export const SERVICE_TYPES: LocalizedOption[] = [
  type('repair', '维修', 'Repair', 'Ремонт'),
  type('maintenance', '保养', 'Servicing', 'Обслуживание'),
  type('body_paint', '钣金喷漆', 'Body and paint', 'Кузов и покраска'),
  type('inspection', '车辆检测', 'Inspection', 'Диагностика'),
  type('tire', '轮胎', 'Tires', 'Шины'),
  type('parts', '配件供应', 'Parts', 'Запчасти'),
  type('customs', '报关清关', 'Customs clearance', 'Таможенное оформление'),
  type('certification', '认证上牌', 'Certification and registration', 'Сертификация и учёт'),
  type('other', '其他', 'Other', 'Другое'),
]
