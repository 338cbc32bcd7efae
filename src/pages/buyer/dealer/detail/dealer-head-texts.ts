/*
 * Words a dealer's reply speed, and joins it with today's hours and the number of cars on sale
 * into one line.
 */
import type { Dealer, ReplyAggregate } from '@/api/dealers'
import { translate } from '@/locale/locale'
import { joinWithDots } from '@/utils/text'

/** How fast a shop or one of its people answers. */
export function replySpeedText({
  seconds,
  dataSufficient,
}: Pick<ReplyAggregate, 'seconds' | 'dataSufficient'>): string {
  // Compared with null and not by truthiness, since 0 seconds is a real answer and counts as
  // within a minute.
  if (!dataSufficient || seconds == null) return translate('buyerDealerDetail.replyInsufficient')
  if (seconds < 60) return translate('buyerDealerDetail.replyWithinMinute')
  // From 60 seconds on, so the rounded figure is at least 1.
  return translate('buyerDealerDetail.replyAvgMinutes', [Math.round(seconds / 60)])
}

/** The line under a shop's name. */
export const dealerMetaText = (
  { replyAgg }: Pick<Dealer, 'replyAgg'>,
  todayText: string,
  onSaleCount: number,
): string =>
  joinWithDots([
    todayText,
    translate('buyerDealerDetail.statOnSale', [onSaleCount]),
    replyAgg ? replySpeedText(replyAgg) : '',
  ])
