import { currentLocale, type Locale } from './locale'

/** Names of buttons that show an icon alone: the tables of messages hold what is read on the screen. */
const NAMES = {
  share: { zh: '分享', en: 'Share', ru: 'Поделиться' },
  showPassword: { zh: '显示密码', en: 'Show password', ru: 'Показать пароль' },
} satisfies Record<string, Record<Locale, string>>

/** What a screen reader says for an icon, in the user's language. */
export const spokenName = (icon: keyof typeof NAMES): string => NAMES[icon][currentLocale.value]
