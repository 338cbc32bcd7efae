/*
 * Describes foreign partners and the two calls that read them. A list comes in stretches by cursor
 * and carries rows without contact data; the call for a single partner adds the contacts. Each
 * shape is written once as an empty value, from which its type is derived and which is also handed
 * to `endpoint`.
 */
import { optional } from '@/utils/record'
import { Region } from './dictionaries'
import { endpoint } from './endpoints'
import { CursorPage } from './paging'

export const ForeignPartnerListItem = {
  ...Region,
  id: 0,
  enterpriseName: '',
  logo: '',
  banner: '',
  companyAddress: '',
  /** 0 when not given. */
  latitude: 0,
  longitude: 0,
  companyIntro: '',
  /** Codes of the service types. */
  serviceTypes: [''],
  createdAt: '',
  updatedAt: '',
}
export type ForeignPartnerListItem = typeof ForeignPartnerListItem

export const ForeignPartner = {
  ...ForeignPartnerListItem,
  contactName: '',
  contactPhone: '',
  contactEmail: '',
  contactWhatsapp: '',
  contactTelegram: '',
  contactInstagram: '',
}
export type ForeignPartner = typeof ForeignPartner

/**
 * `partner` is optional in the type, so a caller has to check for it even after a successful
 * reply.
 */
export const ForeignPartnerDetailResponse = {
  ...optional({ partner: ForeignPartner }),
}
export type ForeignPartnerDetailResponse = typeof ForeignPartnerDetailResponse

/**
 * `cursor` is 0 or left out at first, then the `nextCursor` of the stretch before.
 */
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

export const fetchForeignPartners = endpoint(
  'GET /common/foreign-partner/list',
  CursorPage(ForeignPartnerListItem),
)
export const fetchForeignPartner = endpoint(
  'GET /common/foreign-partner/:id',
  ForeignPartnerDetailResponse,
)
