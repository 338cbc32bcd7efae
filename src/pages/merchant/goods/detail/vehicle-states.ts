import type { MessageKey } from '@/locale/locale'

/** How much a state stands out: on sale, settled, waiting for something, sent back, or locked by an order. */
export type GoodsStateTone = 'on' | 'muted' | 'strong' | 'reject' | 'lock'

export interface GoodsStatusTagDef {
  code: number
  labelKey: MessageKey
  tone: GoodsStateTone
}

/** Whether a merchant's car can be bought. */
export const VEHICLE_STATUS_TAGS: readonly GoodsStatusTagDef[] = [
  { code: 1, labelKey: 'merchantGoods.onSale', tone: 'on' },
  { code: 2, labelKey: 'merchantGoods.statusSold', tone: 'muted' },
  { code: 0, labelKey: 'merchantGoods.statOffline', tone: 'muted' },
  { code: 3, labelKey: 'merchantGoods.statusAudit', tone: 'strong' },
]

/** What the platform says to it. */
export const VEHICLE_AUDIT_TAGS: readonly GoodsStatusTagDef[] = [
  { code: 1, labelKey: 'merchantGoods.auditPassed', tone: 'muted' },
  { code: 0, labelKey: 'merchantGoods.statusAudit', tone: 'strong' },
  { code: -1, labelKey: 'merchantGoods.auditRejected', tone: 'reject' },
]

export const findVehicleStatusTag = (status: number) =>
  VEHICLE_STATUS_TAGS.find(({ code }) => code === status)
