import { translate } from '@/locale/locale'

/** How long somebody takes to answer: 45s, 2m 5s. */
export function formatReplyDuration(seconds: number): string {
  if (seconds < 60) return translate('merchantSubAccounts.replySeconds', [seconds])
  return translate('merchantSubAccounts.replyMinutes', [Math.floor(seconds / 60), seconds % 60])
}
