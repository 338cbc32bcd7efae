import { currentLocale, type Locale } from './locale'

/** Names of icons and of groups of choices: the tables of messages hold what is read on the screen. */
const NAMES = {
  attach: { zh: '添加', en: 'Attach', ru: 'Прикрепить' },
  carAge: { zh: '车龄', en: 'Age of the car', ru: 'Возраст автомобиля' },
  clear: { zh: '清除', en: 'Clear', ru: 'Очистить' },
  decrease: { zh: '减少一件', en: 'One fewer', ru: 'Убавить' },
  emoji: { zh: '表情', en: 'Emoji', ru: 'Эмодзи' },
  importer: { zh: '进口方', en: 'Importer', ru: 'Импортёр' },
  increase: { zh: '增加一件', en: 'One more', ru: 'Прибавить' },
  more: { zh: '更多', en: 'More', ru: 'Ещё' },
  photo: { zh: '图片', en: 'Photo', ru: 'Фото' },
  play: { zh: '播放', en: 'Play', ru: 'Смотреть' },
  share: { zh: '分享', en: 'Share', ru: 'Поделиться' },
  showPassword: { zh: '显示密码', en: 'Show password', ru: 'Показать пароль' },
} satisfies Record<string, Record<Locale, string>>

/** What a screen reader says where no text stands, in the user's language. */
export const spokenName = (name: keyof typeof NAMES): string => NAMES[name][currentLocale.value]
