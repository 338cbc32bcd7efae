/*
 * Fills the database with example dealers and the user accounts that go with them. The seeds
 * supply names, places and terms, while ids, clips, pictures and figures are worked out from a
 * seed's position or from its texts. For each seed the region is resolved to codes first, then to
 * addresses, and one dealer row and one user are written under the same id. Staff accounts follow
 * once the dealers are in.
 */
import type { RegionCodes } from '../../src/api/dictionaries'
import type { BusinessHours, DealerService, IntroVideo } from '../../src/api/shop'
import { createUser } from '../accounts/users'
import { CLIP_SECONDS, clipCover, clipKey, CLIPS } from '../clips'
import type { Backend } from '../core/backend'
import { timeFromNow, DAY } from '../core/clock'
import { spread } from '../core/lists'
import { searchText, texts, type Lang, type Texts } from '../core/texts'
import { avatarKey, bannerKey, carKey, paperKey, type CarLook } from '../pictures'
import { regionCodes, regionTexts } from '../regions/regions'
import { DEALERS, mainPhone, STAFF, type DealerSeed } from './sample-data'

/** Far in the west the day begins late and has a long break, but no day off. */
const hoursIn = (region: string): BusinessHours => ({
  timezone: 'Asia/Shanghai',
  days: [1, 2, 3, 4, 5, 6, 7].map((day) => ({
    day,
    periods: region.startsWith('CN-XJ')
      ? [
          { open: '10:00', close: '14:00' },
          { open: '15:30', close: '19:30' },
        ]
      : day === 7
        ? []
        : [{ open: '09:00', close: '18:00' }],
  })),
})

/**
 * The order matters, since a shop gets the first 2 + id % 4 of these: dealer 4 has the first two,
 * dealer 3 has all five. A sixth entry would reach no shop unless that sum grows too.
 */
const SERVICES: DealerService[] = ['inspection', 'warranty', 'transfer', 'test_drive', 'delivery']

/** What a shop says of itself, from what is known of it. */
const introOf = ({ name, since }: DealerSeed, volume: number): Texts =>
  texts(
    `${name.zh}成立于 ${since} 年，专注汽车出口，每年发运约 ${volume} 台。每台车都可以视频看车，也欢迎第三方检测。`,
    `${name.en} has exported cars since ${since}, about ${volume} a year. We show every car by video call, and independent inspections are welcome.`,
    `${name.ru} экспортирует автомобили с ${since} года, около ${volume} в год. Любой автомобиль покажем по видеосвязи, возможна независимая проверка.`,
  )

/** Two clips, of which the older one is switched off. */
const introVideos = (dealerId: number): IntroVideo[] =>
  [0, 1].map((index) => {
    // The remainder wraps past the end of the list, so two dealers in a row share a clip: dealer 1
    // takes positions 1 and 2, dealer 2 takes 2 and 3, if the list is that long. CLIPS must not be
    // empty, as the `!` hides an undefined from the compiler.
    const clip = CLIPS[(dealerId + index) % CLIPS.length]!
    return {
      title: '',
      category: 'showroom',
      url: clipKey(clip),
      cover: clipCover(clip),
      duration: CLIP_SECONDS,
      sort: index + 1,
      enabled: index === 0,
    }
  })

/**
 * Also used for a seed without a notice. Several fields share this one object, so it must not be
 * changed in place.
 */
const NOTHING = texts('', '', '')

/** What a shop has told nothing about is empty. */
const SILENT = {
  companyIntro: NOTHING,
  companyAddress: NOTHING,
  shopCity: NOTHING,
  shopAddress: NOTHING,
  latitude: null,
  longitude: null,
  introVideos: [],
  bizHours: null,
}

/**
 * Runs from the largest region down to the street, in all three languages.
 */
function regionFirst({ street }: DealerSeed, codes: RegionCodes): Texts {
  const { countryCode, provinceCode, cityCode, districtCode } = codes
  // `map` also hands `regionTexts` the index and the array, so a second parameter added there
  // would receive them.
  const regions = [countryCode, provinceCode, cityCode, districtCode].map(regionTexts)
  // Dropping empty names keeps double blanks out of the joined English and Russian texts.
  const inOrder = (lang: Lang) => [...regions, street].map((part) => part[lang]).filter(Boolean)
  return texts(inOrder('zh').join(''), inOrder('en').join(' '), inOrder('ru').join(' '))
}

/**
 * Chinese goes from city to street, English and Russian from street to city. Country and province
 * are left out, unlike in `regionFirst`. An empty district vanishes by itself in Chinese, but has
 * to be filtered out before the commas are set.
 */
function addressOf({ street }: DealerSeed, { cityCode, districtCode }: RegionCodes): Texts {
  const city = regionTexts(cityCode)
  const district = regionTexts(districtCode)
  return texts(
    `${city.zh}${district.zh}${street.zh}`,
    [street.en, district.en, city.en].filter(Boolean).join(', '),
    [street.ru, district.ru, city.ru].filter(Boolean).join(', '),
  )
}

function addDealer(backend: Backend, seed: DealerSeed, index: number): void {
  // Ids come from the position in DEALERS, so moving a seed changes its id and with it the phone,
  // pictures, services and clips.
  const id = index + 1
  // `since` is a year. The registration date adds the month 1 + id % 9, which stays a single digit
  // behind the written 0: id 8 gives 09, id 9 gives 01.
  const { name, street, region, at, since, tier, brands, scope, markets, contact } = seed
  const codes = regionCodes(region)
  const city = regionTexts(codes.cityCode)
  const address = addressOf(seed, codes)
  // Banner, list image and first storefront picture share this look, so a shop keeps one car and
  // colour throughout. The second storefront picture changes the seed to id + 40.
  const look: CarLook = {
    body: 'suv',
    colour: ['2f5fb3', 'a81e2b', '45604d', '767c86'][id % 4]!,
    seed: id,
  }
  const logo = avatarKey(name.zh)
  // Worked out once, because the intro text and `scale.yearlyVolume` both state it and have to
  // agree. A spread of 12 gives 440.
  const volume = 200 + spread(name.en, 90) * 20
  const phone = mainPhone(id)
  // Key order counts here: the SILENT fields come after the ones they blank out, and for other
  // seeds the spread of a falsy value adds nothing. Creation dates go back 120 days plus the id,
  // so dealer 1 is the newest at 121 days.
  backend.db.insert('dealers', {
    id,
    enterpriseName: name,
    companyIntro: introOf(seed, volume),
    companyAddress: seed.isRegionFirst ? regionFirst(seed, codes) : address,
    shopCity: city,
    shopAddress: address,
    notice: seed.notice ?? NOTHING,
    auditStatus: 1,
    licenseImg: paperKey('licence', id),
    dealerType: seed.isOwn ? 'self' : 'partner',
    tier,
    logo,
    avatar: logo,
    banner: bannerKey(look),
    listImage: carKey(look, 'front34', 'street'),
    companyRegDate: `${since}-0${1 + (id % 9)}-15`,
    creditCode: `91330100MA2${String(10000000 + spread(name.en, 89999999))}`.slice(0, 18),
    legalRep: contact,
    ...codes,
    contactName: contact,
    contactPhone: phone,
    contactWechat: `velmor-${id}`,
    contactWhatsapp: `+86 ${phone}`,
    contactTelegram: id % 3 ? `@velmor_dealer_${id}` : '',
    contactEmail: `sales${id}@example.com`,
    latitude: at[0],
    longitude: at[1],
    storefrontImages: [
      { url: carKey(look, 'side', 'street'), isMain: true, sort: 1 },
      { url: carKey({ ...look, seed: id + 40 }, 'front34', 'port'), isMain: false, sort: 2 },
    ],
    introVideos: tier === 'advanced' ? [] : introVideos(id),
    bizHours: hoursIn(region),
    mainBrands: brands,
    scopeTags: scope,
    serviceTags: SERVICES.slice(0, 2 + (id % 4)),
    tradeModes: id % 2 ? ['stock', 'made_to_order'] : ['stock', 'consignment'],
    exportMarkets: markets,
    scale: {
      showroomArea: 400 + spread(name.zh, 30) * 100,
      stockVehicles: 40 + spread(name.ru, 120),
      employees: 8 + spread(region, 50),
      yearlyVolume: volume,
    },
    search: searchText(name, city, street),
    ...(seed.isSilent && SILENT),
    createdAt: timeFromNow(backend, -(120 + id) * DAY),
  })
  // The account is tied to the shop through `dealerId` and shares its phone with the contact
  // fields above.
  createUser(backend, {
    type: 'dealer',
    isSample: true,
    phone,
    nickname: contact,
    avatar: avatarKey(contact),
    position: 'sales',
    dealerId: id,
  })
}

export function sampleDealers(backend: Backend): void {
  DEALERS.forEach((seed, index) => addDealer(backend, seed, index))
  // The staff record is spread first, so the type, sample mark and avatar set here win over the
  // same keys in it.
  for (const staff of STAFF)
    createUser(backend, {
      ...staff,
      type: 'sub_account',
      isSample: true,
      avatar: avatarKey(staff.nickname),
    })
}
