/*
 * Reads dealers from the database and turns them into what the API sends. `selectDealers` picks
 * the language of the texts in SQL and counts the cars; `dealerRecord` then parses the JSON
 * columns, turns stored pictures into addresses and names the brands. `publicDealer` goes through
 * `dealerRecord` and takes away what only the shop should see.
 */
import type { Dealer } from '../../src/api/dealers'
import { findBrand } from '../catalogue/catalogue'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { isOnSale } from '../used-cars/records'

/** Columns that hold lists and records. */
const JSON_COLUMNS = [
  'storefrontImages',
  'introVideos',
  'bizHours',
  'mainBrandIds',
  'scopeTags',
  'serviceTags',
  'tradeModes',
  'exportMarkets',
  'scale',
  'socialLinks',
] as const

/**
 * A row before parsing: JSON columns are still text or null, and the brand names and the reply
 * speed are not there, since no column holds them.
 */
export type DealerRow = Omit<Dealer, (typeof JSON_COLUMNS)[number] | 'mainBrands' | 'replyAgg'> &
  Record<(typeof JSON_COLUMNS)[number], string | null>

/** Certified dealers with the number of their cars on sale; takes :lang. */
export const selectDealers = `
  select id, enterpriseName ->> :lang as enterpriseName, logo, avatar, banner, dealerType, tier, companyRegDate,
    companyIntro ->> :lang as companyIntro, companyAddress ->> :lang as companyAddress, countryCode, provinceCode,
    cityCode, districtCode, contactName, contactPhone, contactWechat, contactWhatsapp, contactTelegram, contactInstagram,
    contactEmail, listImage, storefrontImages, introVideos, bizHours, shopCity ->> :lang as shopCity,
    shopAddress ->> :lang as shopAddress, latitude, longitude, notice ->> :lang as notice, mainBrands as mainBrandIds,
    scopeTags, serviceTags, scale, exportMarkets, tradeModes, socialLinks,
    (select count(*) from vehicles where dealerId = dealers.id and ${isOnSale}) as vehicleCount
  from dealers where auditStatus = 1`

/** A dealer with all that the shop has told. */
export function dealerRecord(call: Call, row: DealerRow): Dealer {
  const address = pictureAddress(call)
  // A null column becomes the text 'null' and so parses to null. The pictures, videos and brand
  // ids must hold lists, as they are walked through below.
  const lists = Object.fromEntries(
    JSON_COLUMNS.map((column) => [column, JSON.parse(row[column] ?? 'null')]),
  )
  // The parsed lists come second, so that they replace the texts of the same name.
  const dealer = { ...row, ...lists } as unknown as Dealer
  return {
    ...dealer,
    logo: address(dealer.logo),
    avatar: address(dealer.avatar),
    banner: address(dealer.banner),
    listImage: address(dealer.listImage),
    storefrontImages: dealer.storefrontImages.map((image) => ({
      ...image,
      url: address(image.url),
    })),
    introVideos: dealer.introVideos.map((video) => ({
      ...video,
      url: address(video.url),
      cover: address(video.cover),
    })),
    mainBrands: dealer.mainBrandIds.flatMap((id) => {
      // A brand that the catalogue does not know gets no name here, though its id stays in
      // `mainBrandIds`.
      const brand = findBrand(id)
      return brand ? { id, name: brand.name[call.lang] } : []
    }),
  }
}

/** A dealer as buyers read it: without the videos that the shop has switched off. */
export function publicDealer(call: Call, row: DealerRow): Dealer {
  const dealer = dealerRecord(call, row)
  return { ...dealer, introVideos: dealer.introVideos.filter((video) => video.enabled) }
}
