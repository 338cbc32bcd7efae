/*
 * Turns a shop record into the texts and lists that its form edits, and turns edited fields back
 * into a partial update. `readStoreValues` fills the form once; `buildShopUpdate` then takes the
 * values together with the names of the changed fields and sends those, along with the fields that
 * are saved as one with them. Figures stay as typed text in between, so that a half-typed or wrong
 * one can be shown, found by `wrongFigure` or stepped by `stepCoord`. Company addresses and
 * opening hours are read and written by their own modules.
 */
import type { Region } from '@/api/dictionaries'
import { isSameFile } from '@/api/object-address'
import type {
  DealerScope,
  DealerService,
  DealerShop,
  DealerShopUpdate,
  DealerTradeMode,
} from '@/api/shop'
import { clamp } from '@/utils/clamp'
import { isWrongFigure, parseAmountText, parseDecimalText } from '@/utils/typed-number'
import {
  companyAddressText,
  companyRegionCodes,
  readCompanyAddress,
  type CompanyAddress,
} from './company-address'
import { buildBusinessHours, DEFAULT_TIMEZONE, readWeek, type DayHours } from './opening-hours'

export interface StoreImage {
  /** Object key or address, "" until it is uploaded. */
  key: string
  /** The picked file, "" for an image that the shop has already. */
  localPath: string
}

/**
 * Two keys are compared as files, so a signed address can match its bare key. If either key is
 * missing, the local paths decide, and two empty paths do not count as the same photo.
 */
export const isSamePhoto = (one: StoreImage, other: StoreImage): boolean =>
  one.key && other.key
    ? isSameFile(one.key, other.key)
    : one.localPath !== '' && one.localPath === other.localPath

/** Where the shop shows images, in the order in which they are uploaded. */
export const STORE_SLOT_KEYS = ['logo', 'listImage', 'banner', 'doorPhoto', 'venuePhotos'] as const
export type ImageSlot = (typeof STORE_SLOT_KEYS)[number]
export const MAX_VENUE_PHOTOS = 8

/**
 * The order matters to `wrongFigure`, which names the first wrong field it meets.
 */
export const SCALE_FIELDS = ['showroomArea', 'stockVehicles', 'employees', 'yearlyVolume'] as const
export type ScaleField = (typeof SCALE_FIELDS)[number]

/** What can be edited of a shop, each field as its control has it. Values are replaced, never changed in place. */
export interface StoreValues
  extends Record<ImageSlot, readonly StoreImage[]>, Record<ScaleField, string> {
  companyIntro: string
  notice: string
  companyAddress: CompanyAddress
  shopCity: string
  shopAddress: string
  /**
   * Text as typed, which may have a decimal comma or signs around the number. It is parsed when it
   * is checked, stepped or saved.
   */
  latitude: string
  longitude: string
  timezone: string
  /**
   * Saved in one object with `timezone`, so a change to either sends both.
   */
  week: readonly DayHours[]
  scopeTags: readonly DealerScope[]
  serviceTags: readonly DealerService[]
  tradeModes: readonly DealerTradeMode[]
  /** Country codes. */
  exportMarkets: readonly string[]
  /** Brand ids. */
  mainBrands: readonly string[]
}

/**
 * A stored 0 is shown as "0"; null and undefined alone become the empty text.
 */
const textOf = (figure: number | null | undefined) => String(figure ?? '')
/**
 * Empty keys are left out, so a shop without a logo has an empty list instead of an image that
 * shows nothing.
 */
const imagesOf = (...keys: readonly string[]): StoreImage[] =>
  keys.filter(Boolean).map((key) => ({ key, localPath: '' }))

/**
 * The region has to carry names in the language of the stored company address, or
 * `readCompanyAddress` keeps that address as one whole text.
 */
export function readStoreValues(shop: DealerShop, region: Region): StoreValues {
  const { storefrontImages, bizHours, scale } = shop
  // Without a main image the door is "", which `imagesOf` turns into an empty slot.
  const [door = ''] = storefrontImages.filter(({ isMain }) => isMain).map(({ url }) => url)
  const venue = storefrontImages.filter(({ isMain }) => !isMain).map(({ url }) => url)
  return {
    logo: imagesOf(shop.logo),
    listImage: imagesOf(shop.listImage),
    banner: imagesOf(shop.banner),
    doorPhoto: imagesOf(door),
    venuePhotos: imagesOf(...venue),
    companyIntro: shop.companyIntro,
    notice: shop.notice,
    companyAddress: readCompanyAddress(shop.companyAddress, region),
    shopCity: shop.shopCity,
    shopAddress: shop.shopAddress,
    latitude: textOf(shop.latitude),
    longitude: textOf(shop.longitude),
    timezone: bizHours?.timezone || DEFAULT_TIMEZONE,
    week: readWeek(bizHours),
    scopeTags: shop.scopeTags,
    serviceTags: shop.serviceTags,
    tradeModes: shop.tradeModes,
    exportMarkets: shop.exportMarkets,
    mainBrands: shop.mainBrands.map(String),
    showroomArea: textOf(scale?.showroomArea),
    stockVehicles: textOf(scale?.stockVehicles),
    employees: textOf(scale?.employees),
    yearlyVolume: textOf(scale?.yearlyVolume),
  }
}

/**
 * An emptied figure parses to NaN and is sent as null, which tells it apart from a real 0.
 */
const orNull = (figure: number) => (Number.isNaN(figure) ? null : figure)

/** The body that saves the changed fields; what belongs together goes together. Images are uploaded by then. */
export function buildShopUpdate(
  values: StoreValues,
  changed: readonly (keyof StoreValues)[],
): DealerShopUpdate {
  const has = (...fields: (keyof StoreValues)[]) => fields.some((field) => changed.includes(field))
  const { companyIntro, notice, companyAddress, shopCity, shopAddress, timezone, week } = values
  // A slot that was emptied gives "", so that removing the logo is sent as `logo: ''` instead of
  // being left out.
  const keyOf = (slot: ImageSlot) => values[slot][0]?.key ?? ''
  const count = (field: ScaleField) => orNull(parseAmountText(values[field]))

  // Spreading `false` adds nothing, so a field that did not change is absent from the body rather
  // than sent with its old value. The photos are one list with the door first: one door and two
  // venue photos get `sort` 1, 2 and 3, and `isMain` is true for the first. With no door photo,
  // none is main.
  return {
    ...(has('shopCity', 'shopAddress') && { shopCity, shopAddress }),
    ...(has('companyIntro') && { companyIntro }),
    ...(has('notice') && { notice }),
    ...(has('latitude') && { latitude: orNull(parseDecimalText(values.latitude)) }),
    ...(has('longitude') && { longitude: orNull(parseDecimalText(values.longitude)) }),
    ...(has('companyAddress') && {
      companyAddress: companyAddressText(companyAddress),
      ...companyRegionCodes(companyAddress),
    }),
    ...(has('scopeTags') && { scopeTags: [...values.scopeTags] }),
    ...(has('serviceTags') && { serviceTags: [...values.serviceTags] }),
    ...(has('tradeModes') && { tradeModes: [...values.tradeModes] }),
    ...(has('exportMarkets') && { exportMarkets: [...values.exportMarkets] }),
    ...(has('mainBrands') && { mainBrands: values.mainBrands.map(Number) }),
    ...(has(...SCALE_FIELDS) && {
      scale: {
        showroomArea: count('showroomArea'),
        stockVehicles: count('stockVehicles'),
        employees: count('employees'),
        yearlyVolume: count('yearlyVolume'),
      },
    }),
    ...(has('timezone', 'week') && { bizHours: buildBusinessHours(timezone, week) }),
    ...(has('logo') && { logo: keyOf('logo') }),
    ...(has('listImage') && { listImage: keyOf('listImage') }),
    ...(has('banner') && { banner: keyOf('banner') }),
    ...(has('doorPhoto', 'venuePhotos') && {
      storefrontImages: [...values.doorPhoto, ...values.venuePhotos].map(({ key }, index) => ({
        url: key,
        isMain: index < values.doorPhoto.length,
        sort: index + 1,
      })),
    }),
  }
}

/**
 * The distance of one step, in degrees.
 */
const COORDINATE_STEP = 0.0001
const COORDINATE_LIMITS = { latitude: 90, longitude: 180 }
export type Coordinate = keyof typeof COORDINATE_LIMITS

/** The field that holds something else than the figure that it is for. */
export const wrongFigure = (values: StoreValues): Coordinate | ScaleField | undefined =>
  (['latitude', 'longitude'] as const).find((field) =>
    isWrongFigure(values[field], parseDecimalText),
  ) ?? SCALE_FIELDS.find((field) => isWrongFigure(values[field], parseAmountText))

/** A typed coordinate so many steps further, within its limits; what is none stays to be seen. */
export function stepCoord(field: Coordinate, typed: string, steps: number): string {
  // Checked before parsing, because the parser may still draw a number out of a wrong text, and
  // stepping would then overwrite what was typed.
  if (isWrongFigure(typed, parseDecimalText)) return typed
  const limit = COORDINATE_LIMITS[field]
  // An empty field parses to NaN, which `|| 0` turns into a start at 0.
  const moved = (parseDecimalText(typed) || 0) + COORDINATE_STEP * steps
  // Clamping comes first, then rounding to six decimals removes the residue of binary fractions,
  // and `Number` drops the trailing zeros: "30,3" one step on is "30.300100" and ends as
  // "30.3001".
  return String(Number(clamp(moved, -limit, limit).toFixed(6)))
}
