import type { MessageKey } from '@/locale/locale'

export interface ChannelItem {
  key: string
  labelKey: MessageKey
}

/** The channels of the buyer's home, in the order of their pages. */
export const HOME_CHANNELS: readonly ChannelItem[] = [
  { key: 'forum', labelKey: 'common.forumEntry' },
  { key: 'recommend', labelKey: 'home.nav.recommend' },
  { key: 'new', labelKey: 'home.nav.new' },
  { key: 'used', labelKey: 'home.nav.used' },
  { key: 'news', labelKey: 'home.nav.news' },
]

export const HOME_CHANNEL_KEYS = HOME_CHANNELS.map(({ key }) => key)
