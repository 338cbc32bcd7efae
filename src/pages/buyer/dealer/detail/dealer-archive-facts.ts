/*
 * Turns a dealer's profile into labelled rows for a spec table, and country codes into names. Each
 * builder drops what is unknown instead of showing a placeholder, so a result may be empty and the
 * caller has to cope with that. The tag rows are filtered while their values are still lists of
 * words, and joined into one text afterwards.
 */
import type { Dealer } from '@/api/dealers'
import type { CountryOption } from '@/api/dictionaries'
import type { SpecRow } from '@/components/spec-table/spec-groups'
import { DEALER_SCOPES, DEALER_TRADE_MODES, dealerWords } from '@/composables/texts/dealer-words'
import { translate } from '@/locale/locale'
import { joinWithDots } from '@/utils/text'

// What a shop's profile tells, in the user's language.

export const buildBaseRows = ({
  scopeTags,
  tradeModes,
}: Pick<Dealer, 'scopeTags' | 'tradeModes'>): SpecRow[] =>
  [
    { label: translate('common.shopScope'), value: dealerWords(DEALER_SCOPES, scopeTags) },
    {
      label: translate('buyerDealerDetail.archiveTrade'),
      value: dealerWords(DEALER_TRADE_MODES, tradeModes),
    },
  ]
    .filter(({ value }) => value.length > 0)
    .map(({ label, value }) => ({ label, value: joinWithDots(value) }))

/** The names of the countries that are known, in the order of the codes. */
export const countryNamesOf = (
  codes: readonly string[],
  countries: readonly CountryOption[],
): string[] =>
  codes.flatMap((code) => countries.find((known) => known.code === code && known.name)?.name ?? [])

/**
 * A missing scale, an absent figure and a 0 all count as unknown, so "undefined" never reaches the
 * page as text. The rows keep the order of this table.
 */
export const buildScaleRows = ({ scale }: Pick<Dealer, 'scale'>): SpecRow[] =>
  (
    [
      ['buyerDealerDetail.scaleArea', scale?.showroomArea],
      ['buyerDealerDetail.scaleStock', scale?.stockVehicles],
      ['buyerDealerDetail.scaleStaff', scale?.employees],
      ['buyerDealerDetail.scaleVolume', scale?.yearlyVolume],
    ] as const
  )
    .filter(([, figure]) => (figure ?? 0) > 0)
    .map(([labelKey, figure]) => ({ label: translate(labelKey), value: String(figure) }))
