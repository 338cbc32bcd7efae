import type { RegionCodes } from './dictionaries'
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
export interface DealerContact {
  contactName: string
  contactPhone: string
  contactWechat: string
  contactWhatsapp: string
  contactTelegram: string
  contactInstagram: string
  contactEmail: string
  companyAddress: string
}

/** What a merchant tells of the shop and buyers read of it. */
export interface ShopProfile extends DealerContact, RegionCodes {
  logo: string
  banner: string
  companyRegDate: string
  companyIntro: string
  /** Cover of the shop's card in the list of dealers. */
  listImage: string
  storefrontImages: ShopImage[]
  introVideos: IntroVideo[]
  bizHours?: BusinessHours | null
  shopCity: string
  shopAddress: string
  latitude?: number | null
  longitude?: number | null
  notice: string
  scopeTags: DealerScope[]
  serviceTags: DealerService[]
  tradeModes: DealerTradeMode[]
  /** Country codes. */
  exportMarkets: string[]
  scale?: DealerScale | null
  socialLinks: SocialLink[]
}

interface EditableShop extends ShopProfile {
  creditCode: string
  legalRep: string
  feishuWebhook: string
  /** Brand ids. */
  mainBrands: number[]
}

/** A field that is left out keeps its value; null empties a number. */
export type DealerShopUpdate = Partial<EditableShop>

export interface DealerShop extends EditableShop {
  id: number
  enterpriseName: string
  licenseImg: string
  auditStatus: AuditStatus
  dealerType: DealerType
  tier: DealerTier | ''
  avatar: string
}

export interface ShopImage {
  url: string
  /** The photo of the storefront. */
  isMain: boolean
  /** From 1. */
  sort: number
}

export interface IntroVideo {
  title: string
  category: string
  url: string
  cover: string
  /** Seconds. */
  duration: number
  sort: number
  enabled: boolean
}

export interface BusinessHours {
  timezone: string
  days: BusinessDay[]
}

export interface BusinessDay {
  /** 1 Monday to 7 Sunday. */
  day: number
  /** Closed when empty. */
  periods: BusinessPeriod[]
}

/** Times of the day, as 09:00. */
export interface BusinessPeriod {
  open: string
  close: string
}

export interface DealerScale {
  /** Square metres. */
  showroomArea?: number | null
  stockVehicles?: number | null
  employees?: number | null
  /** Vehicles sold a year. */
  yearlyVolume?: number | null
}

export interface SocialLink {
  type: string
  url: string
}

export interface ShopEndpoints {
  'GET /user/dealer/shop': { reply: DealerShop }
  'PUT /user/dealer/shop': { body: DealerShopUpdate }
}

export const fetchDealerShop = endpoint('GET /user/dealer/shop')
export const updateDealerShop = endpoint('PUT /user/dealer/shop')
