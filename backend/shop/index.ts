/*
 * Declares the HTTP routes for a dealer's certification and shop, with the checks on what they
 * accept. A route joins an access rule, a reader for the body where there is one, and a handler
 * from certification.ts or profile.ts. The access rules differ on purpose: certification is open
 * to a dealer account that hasn't passed yet, while the shop needs a merchant, and changing it
 * needs the permission 'shop'. The domain also hands over the review event, which
 * applyForCertification plans.
 */
import type {
  BusinessHours,
  DealerScale,
  DealerShopUpdate,
  IntroVideo,
  ShopImage,
  SocialLink,
} from '../../src/api/shop'
import { personName, phoneNumber } from '../accounts/sign-in'
import type { Domain } from '../core/backend'
import {
  flag,
  list,
  nullable,
  number,
  oneOf,
  optional,
  record,
  textUpTo,
  whole,
  type Fields,
} from '../core/readers'
import { route } from '../core/route'
import { dealerAccount, may, merchant } from '../core/who'
import { fileOf } from '../files/keys'
import { applyForCertification, companyIsReviewed, readCertification } from './certification'
import { changeShop, readShop } from './profile'

const line = textUpTo(255)
/**
 * For web addresses, which can outgrow the 255 characters of a line.
 */
const address = textUpTo(1000)

/**
 * At most seven days with at most two periods each, so a shop can close at noon: 09:00 to 12:00
 * and 13:30 to 18:00. Five characters are just enough for such a time.
 */
const bizHours = record<BusinessHours>({
  timezone: line,
  days: list(
    record({
      day: oneOf(1, 2, 3, 4, 5, 6, 7),
      periods: list(record({ open: textUpTo(5), close: textUpTo(5) }), 2),
    }),
    7,
  ),
})
/**
 * Null stands for a figure that the dealer doesn't give. The shop test sends employees as 12 and
 * showroomArea as null.
 */
const scale = record<DealerScale>({
  showroomArea: nullable(number),
  stockVehicles: nullable(number),
  employees: nullable(number),
  yearlyVolume: nullable(number),
})

/**
 * The fields a shop may change. What is left out stays as it is, so a page can send just its own
 * part. Latitude and longitude may also be null, which takes the stored value away. The company
 * name and the licence picture are absent because they change only through certification. A key
 * that isn't listed here has no reader, so a new field of the shop must be added here too.
 */
const changes: Fields<DealerShopUpdate> = {
  logo: optional(fileOf),
  banner: optional(fileOf),
  listImage: optional(fileOf),
  storefrontImages: optional(
    list(record<ShopImage>({ url: fileOf, isMain: flag, sort: whole }), 20),
  ),
  introVideos: optional(
    list(
      record<IntroVideo>({
        title: line,
        category: line,
        url: fileOf,
        cover: fileOf,
        duration: number,
        sort: whole,
        enabled: flag,
      }),
      20,
    ),
  ),
  companyRegDate: optional(line),
  companyIntro: optional(textUpTo(2000)),
  companyAddress: optional(textUpTo(500)),
  creditCode: optional(line),
  legalRep: optional(line),
  countryCode: optional(line),
  provinceCode: optional(line),
  cityCode: optional(line),
  districtCode: optional(line),
  contactName: optional(line),
  contactPhone: optional(line),
  contactWechat: optional(line),
  contactWhatsapp: optional(line),
  contactTelegram: optional(line),
  contactInstagram: optional(line),
  contactEmail: optional(line),
  feishuWebhook: optional(address),
  bizHours: optional(bizHours),
  shopCity: optional(line),
  shopAddress: optional(textUpTo(500)),
  latitude: nullable(number),
  longitude: nullable(number),
  notice: optional(textUpTo(2000)),
  mainBrands: optional(list(whole)),
  scopeTags: optional(list(oneOf('new_car', 'used_car', 'parts', 'parallel_import'))),
  serviceTags: optional(
    list(oneOf('inspection', 'warranty', 'installment', 'transfer', 'test_drive', 'delivery')),
  ),
  tradeModes: optional(list(oneOf('stock', 'consignment', 'made_to_order'))),
  exportMarkets: optional(list(line)),
  scale: optional(scale),
  socialLinks: optional(list(record<SocialLink>({ type: line, url: address }), 20)),
}

/** How a dealer is certified, and what the certified one tells buyers of the shop. */
export const shop: Domain = {
  events: [companyIsReviewed],
  routes: [
    route('GET /user/dealer/certification', dealerAccount, readCertification),
    route(
      'POST /user/dealer/certification',
      dealerAccount,
      {
        enterpriseName: line,
        licenseImg: fileOf,
        contactName: personName,
        contactPhone: phoneNumber,
      },
      (call) => applyForCertification(call, call.body),
    ),
    route('GET /user/dealer/shop', merchant, readShop),
    route('PUT /user/dealer/shop', may('shop'), changes, (call) => changeShop(call, call.body)),
  ],
}
