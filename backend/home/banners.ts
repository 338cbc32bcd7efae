/*
 * Holds a fixed list of advertising banners and hands out those of one slot in the caller's
 * language. Each entry carries its texts in three languages and a description of its picture. A
 * request narrows the list to its slot, takes one language from each text and turns the picture's
 * description into an address. No database is read here, so a banner changes only with the code.
 */
import type { Banner, BannerSlot } from '../../src/api/home'
import type { Call } from '../core/route'
import { texts, type Texts } from '../core/texts'
import { pictureAddress } from '../files/keys'
import { bannerKey, type CarLook } from '../pictures'

/**
 * A banner before the request is known: its texts still hold all three languages and its picture
 * is only described, so an entry has to pass through bannersOf before it can be sent.
 */
interface BannerSeed {
  id: number
  slot: BannerSlot
  label: Texts
  title: Texts
  detail: Texts
  /**
   * No image is named here: bannerKey makes the picture's key from these values, and
   * pictureAddress makes the address from that key.
   */
  look: CarLook
  linkUrl: string
}

/**
 * Nothing sorts these later, so their order here is the order of display within a slot. The ids
 * are written by hand, so a new entry needs one that is not taken yet.
 */
const BANNERS: BannerSeed[] = [
  {
    id: 1,
    slot: 'app_home_recommend',
    label: texts('海运特惠', 'Sea freight deal', 'Выгодная доставка морем'),
    title: texts(
      '符拉迪沃斯托克 7,200 元起',
      'Vladivostok from ¥7,200',
      'Владивосток от ¥7\u00a0200',
    ),
    detail: texts('滚装船，每周两班', 'Ro-Ro, two sailings a week', 'Паром, два рейса в неделю'),
    look: { body: 'suv', colour: '767c86', seed: 11 },
    linkUrl: '/pages/buyer/logistics/logistics',
  },
  {
    id: 2,
    slot: 'app_home_recommend',
    label: texts('平台自营', 'Sold by Velmor', 'Продаёт Velmor'),
    title: texts('整车 168 项检测', 'Full inspection', 'Полная проверка'),
    detail: texts('报告支持中英俄三语', 'Report in your language', 'Отчёт на вашем языке'),
    look: { body: 'sedan', colour: '2f5fb3', seed: 12 },
    linkUrl: '/pages/buyer/service/detail/detail?id=6',
  },
  {
    id: 3,
    slot: 'app_home_recommend',
    label: texts('今日降价', 'Today’s price drops', 'Скидки дня'),
    title: texts(
      '比新车省一半',
      'Half the price of\u00a0a\u00a0new\u00a0one',
      'Вдвое дешевле новых',
    ),
    detail: texts('二手车性价比专区', 'Best value used cars', 'Выгодные авто с\u00a0пробегом'),
    look: { body: 'hatchback', colour: 'd9731f', seed: 13 },
    linkUrl: '/pages/buyer/vehicle/deals/deals',
  },
  {
    id: 4,
    slot: 'app_new_car_top',
    label: texts('2026 款', 'Model year 2026', 'Модельный год 2026'),
    title: texts('坦克 300 Hi4-T 现车', 'Tank 300 Hi4-T in stock', 'Tank 300 Hi4-T в наличии'),
    detail: texts('15 天内发运', 'Ships within 15 days', 'Отправим в течение 15 дней'),
    look: { body: 'suv', colour: '45604d', seed: 150 },
    linkUrl: '/pages/buyer/vehicle/detail/detail?id=15012&seriesId=1501',
  },
  {
    id: 5,
    slot: 'app_used_car_top',
    label: texts('全国车源', 'All of China', 'Весь Китай'),
    title: texts('二十余家认证车商', 'Over 20 certified dealers', 'Более 20 проверенных дилеров'),
    detail: texts('一站式采购整车', 'One place to source cars', 'Все автомобили в одном месте'),
    look: { body: 'suv', colour: '2f5fb3', seed: 14 },
    linkUrl: '/pages/buyer/dealer/list/list',
  },
  {
    id: 6,
    slot: 'app_used_car_top',
    label: texts('新能源', 'Electric', 'Электро'),
    title: texts('二手纯电动车', 'Used electric cars', 'Электромобили с\u00a0пробегом'),
    detail: texts('可视频看车', 'See them by video call', 'Осмотр по видеосвязи'),
    look: { body: 'coupe', colour: 'b9bfc8', seed: 15 },
    linkUrl: '/pages/buyer/vehicle/list-used/list-used?keyword=EV',
  },
]

/**
 * A slot without entries gives an empty list, not an error.
 */
export function bannersOf(call: Call, slot: BannerSlot): Banner[] {
  const { lang } = call
  const address = pictureAddress(call)
  // The slot is filtered first, so that the index counts within it: banners 5 and 6 are the two of
  // the used car slot and get sort 1 and 2.
  return BANNERS.filter((banner) => banner.slot === slot).map((banner, index) => ({
    id: banner.id,
    type: slot,
    title: banner.title[lang],
    label: banner.label[lang],
    detail: banner.detail[lang],
    imageUrl: address(bannerKey(banner.look)),
    linkUrl: banner.linkUrl,
    sort: index + 1,
  }))
}
