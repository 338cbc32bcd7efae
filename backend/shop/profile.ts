/*
 * Reads and changes the shop of the dealer to whom the signed-in user belongs. Reading joins the
 * record that buyers get with a few columns for the shop's own people. Writing merges the sent
 * fields with the stored ones, where texts are kept as JSON with one entry per language and only
 * the caller's language is rewritten.
 */
import type { DealerShop, DealerShopUpdate } from '../../src/api/shop'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { rewritten, searchText, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { dealerRecord, selectDealers, type DealerRow } from '../dealers/records'
import { pictureAddress } from '../files/keys'
import { cityCalled } from '../regions/regions'

/** The shop as buyers read it, with what only its people see. */
export function readShop(call: Call<User>): DealerShop {
  const { db, lang, user } = call
  const id = user.dealerId
  // The route lets only merchants in, so a dealer record is taken for granted here and below.
  const row = db.one<DealerRow>(`${selectDealers} and id = :id`, { id, lang })!
  const more = db.one<
    Pick<DealerShop, 'licenseImg' | 'auditStatus' | 'creditCode' | 'legalRep' | 'feishuWebhook'>
  >(
    'select licenseImg, auditStatus, creditCode, legalRep, feishuWebhook from dealers where id = :id',
    { id },
  )!
  const shop = dealerRecord(call, row)
  const licenseImg = pictureAddress(call)(more.licenseImg)
  // The order matters: licenseImg comes last to replace the stored key from `more` with an address
  // that can be opened.
  return { ...shop, ...more, licenseImg, mainBrands: shop.mainBrandIds }
}

/**
 * The columns that hold a text per language, while a request brings a plain string in one
 * language.
 */
type WrittenText = 'companyIntro' | 'companyAddress' | 'shopCity' | 'shopAddress' | 'notice'

/** Writes what was sent and leaves the rest as it is. */
export function changeShop(call: Call<User>, changes: DealerShopUpdate): void {
  const { db, lang, user } = call
  // A missing or null coordinate counts as 0 and passes. The limits themselves are allowed:
  // latitude 90 is accepted, 91 is refused.
  const { latitude, longitude, logo } = changes
  if (Math.abs(latitude ?? 0) > 90 || Math.abs(longitude ?? 0) > 180)
    throw refusal(
      '展厅坐标超出范围',
      'The coordinates of the showroom are out of range',
      'Координаты шоурума вне допустимых пределов',
    )
  const stored = db.one<Record<WrittenText | 'enterpriseName', string>>(
    `select enterpriseName, companyIntro, companyAddress, shopCity, shopAddress, notice
     from dealers where id = :id`,
    { id: user.dealerId },
  )!
  // A field that wasn't sent falls back to its stored text in the caller's language, so nothing
  // changes. An empty string was sent and does replace the text.
  const textsOf = (name: WrittenText): Texts => {
    const before: Texts = JSON.parse(stored[name])
    return rewritten(before, lang, changes[name] ?? before[lang])
  }
  // Buyers abroad read where the shop is, and where their car sets out.
  const shopCity = cityCalled(changes.shopCity ?? '', lang) ?? textsOf('shopCity')
  const shopAddress = textsOf('shopAddress')
  // The texts must follow the spread, or the plain strings of the request would overwrite the
  // other languages. The search text is built anew from name, city and address, so that buyers
  // find the shop by its current place.
  db.update('dealers', user.dealerId, {
    ...changes,
    companyIntro: textsOf('companyIntro'),
    companyAddress: textsOf('companyAddress'),
    shopCity,
    shopAddress,
    notice: textsOf('notice'),
    // The logo also stands beside what the shop writes.
    ...(logo !== undefined && { avatar: logo }),
    search: searchText(JSON.parse(stored.enterpriseName), shopCity, shopAddress),
  })
}
