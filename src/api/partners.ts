import type { Region } from './dictionaries'
import { endpoint } from './endpoints'
import type { CursorPage } from './paging'

export interface ForeignPartnerListItem extends Region {
  id: number
  enterpriseName: string
  logo: string
  banner: string
  companyAddress: string
  /** 0 when not given. */
  latitude: number
  longitude: number
  companyIntro: string
  /** Codes of the service types. */
  serviceTypes: string[]
  createdAt: string
  updatedAt: string
}

export interface ForeignPartner extends ForeignPartnerListItem {
  contactName: string
  contactPhone: string
  contactEmail: string
  contactWhatsapp: string
  contactTelegram: string
  contactInstagram: string
}

export interface ForeignPartnerDetailResponse {
  partner?: ForeignPartner | null
}

export interface ForeignPartnerQuery {
  countryCode?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
  serviceTypes?: string[]
  keyword?: string
  cursor?: number
  limit?: number
}

export interface PartnerEndpoints {
  'GET /common/foreign-partner/list': {
    query: ForeignPartnerQuery
    reply: CursorPage<ForeignPartnerListItem>
  }
  /** Fails with code 65 when there is no such partner. */
  'GET /common/foreign-partner/:id': { reply: ForeignPartnerDetailResponse }
}

export const fetchForeignPartners = endpoint('GET /common/foreign-partner/list')
export const fetchForeignPartner = endpoint('GET /common/foreign-partner/:id')
