import type { DealerScale, DealerShop } from '@/api/shop'
import { clamp } from '@/utils/clamp'

/** What buyers look for in a shop's profile, in the order in which it is asked for. */
export const PROFILE_ITEMS = [
  'name',
  'logo',
  'city',
  'intro',
  'address',
  'brands',
  'scope',
  'service',
  'scale',
] as const
export type ProfileItem = (typeof PROFILE_ITEMS)[number]
export const PROFILE_ITEM_TOTAL = PROFILE_ITEMS.length

export type ShopProfileSource = Pick<
  DealerShop,
  | 'enterpriseName'
  | 'logo'
  | 'shopCity'
  | 'companyIntro'
  | 'companyAddress'
  | 'mainBrands'
  | 'scopeTags'
  | 'serviceTags'
  | 'scale'
>

/** Whether any of its figures is known. */
export const isScaleFilled = (scale?: DealerScale | null): boolean =>
  Object.values(scale ?? {}).some((figure) => (figure ?? 0) > 0)

/** Which items the shop has filled in. */
export const shopProfileFlags = (shop: ShopProfileSource): Record<ProfileItem, boolean> => ({
  name: shop.enterpriseName !== '',
  logo: shop.logo !== '',
  city: shop.shopCity !== '',
  intro: shop.companyIntro !== '',
  address: shop.companyAddress !== '',
  brands: shop.mainBrands.length > 0,
  scope: shop.scopeTags.length > 0,
  service: shop.serviceTags.length > 0,
  scale: isScaleFilled(shop.scale),
})

export const countProfileItems = (shop: ShopProfileSource): number =>
  Object.values(shopProfileFlags(shop)).filter(Boolean).length

/** The share of the filled items, in whole per cent. */
export const profileCompletionPercent = (filled: number): number =>
  clamp(Math.round((100 * filled) / PROFILE_ITEM_TOTAL), 0, 100)
