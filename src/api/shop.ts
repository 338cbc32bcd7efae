import { optional } from '@/utils/record'
import { RegionCodes } from './dictionaries'
import { endpoint } from './endpoints'
import type { AuditStatus } from './vehicles'

/** Run by the platform, or a partner of it. */
export type DealerType = 'self' | 'partner'
export type DealerTier = 'gold' | 'silver' | 'advanced'
export type DealerScope = 'new_car' | 'used_car' | 'parts' | 'parallel_import'
export type DealerService =
  'inspection' | 'warranty' | 'installment' | 'transfer' | 'test_drive' | 'delivery'
export type DealerTradeMode = 'stock' | 'consignment' | 'made_to_order'

/** The channels to reach a dealer, '' when not given. */
export const DealerContact = {
  contactName: '',
  contactPhone: '',
  contactWechat: '',
  contactWhatsapp: '',
  contactTelegram: '',
  contactInstagram: '',
  contactEmail: '',
  companyAddress: '',
}
export type DealerContact = typeof DealerContact

export const ShopImage = {
  url: '',
  /** The photo of the storefront. */
  isMain: false,
  /** From 1. */
  sort: 0,
}
export type ShopImage = typeof ShopImage

export const IntroVideo = {
  title: '',
  category: '',
  url: '',
  cover: '',
  /** Seconds. */
  duration: 0,
  sort: 0,
  enabled: false,
}
export type IntroVideo = typeof IntroVideo

/** Times of the day, as 09:00. */
export const BusinessPeriod = {
  open: '',
  close: '',
}
export type BusinessPeriod = typeof BusinessPeriod

export const BusinessDay = {
  /** 1 Monday to 7 Sunday. */
  day: 0,
  /** Closed when empty. */
  periods: [BusinessPeriod],
}
export type BusinessDay = typeof BusinessDay

export const BusinessHours = {
  timezone: '',
  days: [BusinessDay],
}
export type BusinessHours = typeof BusinessHours

export const DealerScale = optional({
  /** Square metres. */
  showroomArea: 0,
  stockVehicles: 0,
  employees: 0,
  /** Vehicles sold a year. */
  yearlyVolume: 0,
})
export type DealerScale = typeof DealerScale

export const SocialLink = {
  type: '',
  url: '',
}
export type SocialLink = typeof SocialLink

/** What a merchant tells of the shop and buyers read of it. */
export const ShopProfile = {
  ...DealerContact,
  ...RegionCodes,
  logo: '',
  banner: '',
  companyRegDate: '',
  companyIntro: '',
  /** Cover of the shop's card in the list of dealers. */
  listImage: '',
  storefrontImages: [ShopImage],
  introVideos: [IntroVideo],
  shopCity: '',
  shopAddress: '',
  notice: '',
  scopeTags: ['' as DealerScope],
  serviceTags: ['' as DealerService],
  tradeModes: ['' as DealerTradeMode],
  /** Country codes. */
  exportMarkets: [''],
  socialLinks: [SocialLink],
  ...optional({
    bizHours: BusinessHours,
    latitude: 0,
    longitude: 0,
    scale: DealerScale,
  }),
}
export type ShopProfile = typeof ShopProfile

const EditableShop = {
  ...ShopProfile,
  creditCode: '',
  legalRep: '',
  feishuWebhook: '',
  /** Brand ids. */
  mainBrands: [0],
}
type EditableShop = typeof EditableShop

/** A field that is left out keeps its value; null empties a number. */
export type DealerShopUpdate = Partial<EditableShop>

export const DealerShop = {
  ...EditableShop,
  id: 0,
  enterpriseName: '',
  licenseImg: '',
  auditStatus: 0 as AuditStatus,
  dealerType: '' as DealerType,
  tier: '' as DealerTier | '',
  avatar: '',
}
export type DealerShop = typeof DealerShop

export interface ShopEndpoints {
  'GET /user/dealer/shop': { reply: DealerShop }
  'PUT /user/dealer/shop': { body: DealerShopUpdate }
}

export const fetchDealerShop = endpoint('GET /user/dealer/shop', DealerShop)
export const updateDealerShop = endpoint('PUT /user/dealer/shop')
