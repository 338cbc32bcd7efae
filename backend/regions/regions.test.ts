/*
 * Checks the places that the region seeds and the official Chinese list make together, mostly
 * through the functions that the API's forms would read. Some tests walk the seeds themselves,
 * others ask the finished map of places by code. Many gather the offenders into a list and compare
 * it with an empty one, so a failure names the places at fault.
 */
import { areaList } from '@vant/area-data'
import { expect, test } from 'vitest'
import type { Lang } from '../core/texts'
import { CHINA, COUNTRIES } from './countries'
import { dictPorts } from './ports'
import type { RegionSeed } from './region-seed'
import { childrenOf, countryOptions, regionCodes, regionTexts } from './regions'

/**
 * Levels count from the country as 1, so a province is 2 and a district 4.
 */
const CITY = 3

test('every country leads to a city and a port, without which no address can be saved', () => {
  // Climbs down until some level holds a city, so regions may be nested to different depths.
  const hasCity = (code: string): boolean =>
    childrenOf(code, 'en').some((region) => region.type === CITY || hasCity(region.code))
  const provinces = countryOptions('en').flatMap(({ code }) => childrenOf(code, 'en'))
  // Children of a country that are cities already need no city below them, hence the check of the
  // type.
  const leadNowhere = [
    ...countryOptions('en').filter(({ code }) => !hasCity(code) || !dictPorts('en', code).length),
    ...provinces.filter(({ code, type }) => type < CITY && !hasCity(code)),
  ]
  expect(leadNowhere).toEqual([])
})

/**
 * Walks the seeds, not the map of places: there a second place with the same code would replace
 * the first and go unseen.
 */
const withAllBelow = (place: RegionSeed): RegionSeed[] => [
  place,
  ...place.children.flatMap(withAllBelow),
]

test('no place has the code of another one, and each bears that of the region around it', () => {
  const codes = COUNTRIES.flatMap(withAllBelow).map(({ code }) => code)
  // indexOf finds the first use, so only repeats remain: A, B, A leaves the last A.
  expect(codes.filter((code, at) => codes.indexOf(code) !== at)).toEqual([])
  // Countries are left out as parents, since CN-ZJ does not begin with CHN000000.
  const regions = COUNTRIES.flatMap(({ children }) => children).flatMap(withAllBelow)
  const misplaced = regions.flatMap(({ code, children }) =>
    children.filter((child) => !child.code.startsWith(`${code}-`)),
  )
  expect(misplaced).toEqual([])
})

test('abroad, every region is there, and every place is written as its reader writes it', () => {
  const abroad = COUNTRIES.filter((country) => country !== CHINA)
  // As many as ISO 3166-2 lists, but for Kyrgyzstan, whose towns stand alone.
  const counts = abroad.map(({ names, children }) => [names.en, children.length])
  // Equality is exact, so a country added or a region lost fails here until the count is changed
  // too.
  expect(Object.fromEntries(counts)).toEqual({
    ...{ Russia: 83, Kazakhstan: 20, Kyrgyzstan: 12, Uzbekistan: 14, Belarus: 7, Georgia: 12 },
    ...{ 'United Arab Emirates': 7, 'Saudi Arabia': 13, Azerbaijan: 70, Mongolia: 22 },
    ...{ Egypt: 27, Mexico: 32 },
  })
  // The countries' own names are checked too, as withAllBelow begins with the place itself.
  const odd = abroad
    .flatMap(withAllBelow)
    .map(({ names }) => names)
    .filter(
      ({ zh, en, ru }) =>
        !/^[\p{Script=Han}（）-]+$/u.test(zh) ||
        !/^\p{Lu}[\p{Script=Latin} ()–-]+$/u.test(en) ||
        !/^\p{Lu}[\p{Script=Cyrillic} ()—-]+$/u.test(ru),
    )
  expect(odd).toEqual([])
})

test('who lives in a large town finds it, by the alphabet of his language', () => {
  const townsOf = (region: string, lang: Lang) => childrenOf(region, lang).map(({ name }) => name)
  expect(townsOf('RU-TA', 'en')).toContain('Kazan')
  expect(townsOf('RU-IRK', 'ru')).toEqual(['Ангарск', 'Братск', 'Иркутск'])
  // Chinese names are sorted by their sound: kǎ comes before tiě.
  expect(townsOf('KZ-35', 'zh')).toEqual(['卡拉干达', '铁米尔套'])
  expect(townsOf('KZ-79', 'en')).toEqual(['Shymkent'])
  expect(townsOf('KAZ000000', 'ru').slice(0, 3)).toEqual([
    'Абайская область',
    'Акмолинская область',
    'Актюбинская область',
  ])
  // China is read in its own order.
  expect(townsOf('CHN000000', 'ru').slice(0, 2)).toEqual(['Пекин', 'Тяньцзинь'])
})

test('every city of China can be told, in letters that its reader knows', () => {
  const provinces = childrenOf('CHN000000', 'zh')
  expect(provinces).toHaveLength(Object.keys(areaList.province_list).length)
  const cities = provinces.flatMap(({ code }) => childrenOf(code, 'zh'))
  // A lower bound, so that an empty list cannot pass the checks of spelling below.
  expect(cities.length).toBeGreaterThan(350)
  const namesOf = (name: string) => regionTexts(cities.find((city) => city.name === name)!.code)
  // A syllable that the Cyrillic tables lack keeps its Latin letters, and the Russian pattern
  // catches it.
  const odd = cities
    .map(({ name }) => namesOf(name))
    .filter(
      ({ en, ru }) =>
        !/^[A-Z][a-zü’]+( [A-Z][a-z]+)*$/.test(en) || !/^[А-Я][а-я]+([- ][А-Я][а-я]+)?$/.test(ru),
    )
  expect(odd).toEqual([])
  // Each name takes another way: 武 is a whole syllable in the table, 延边 loses its long ending, 喀什
  // has a known name, 仙桃 comes from the counties without a city, 吕 needs the ü, and 龙岩 gets a ъ
  // between н and я.
  expect(['武汉', '延边', '西双版纳', '喀什', '仙桃', '吕梁', '龙岩'].map(namesOf)).toEqual([
    { zh: '武汉', en: 'Wuhan', ru: 'Ухань' },
    { zh: '延边', en: 'Yanbian', ru: 'Яньбянь' },
    { zh: '西双版纳', en: 'Xishuangbanna', ru: 'Сишуанбаньна' },
    { zh: '喀什', en: 'Kashgar', ru: 'Кашгар' },
    { zh: '仙桃', en: 'Xiantao', ru: 'Сяньтао' },
    { zh: '吕梁', en: 'Lüliang', ru: 'Люйлян' },
    { zh: '龙岩', en: 'Longyan', ru: 'Лунъянь' },
  ])
})

test('a city that lists districts lists all of them, once', () => {
  const names = (lang: Lang) => childrenOf('CN-SC-CD', lang).map(({ name }) => name)
  // One stored district and three from the official list, whose Chinese names keep their 区 or 市.
  expect(names('zh')).toEqual(expect.arrayContaining(['龙泉驿区', '武侯区', '都江堰市', '高新区']))
  expect(names('en')).toEqual(expect.arrayContaining(['Longquanyi', 'Wuhou', 'Xindu']))
  // Two districts spelled alike in Russian would count once and bring the number down.
  expect(new Set(names('ru')).size).toBe(21)
  // The two stored districts must not come again from the official list: 2 and 14 others make 16.
  expect(childrenOf('CN-SH-SH', 'zh')).toHaveLength(16)
})

test('places that are stored keep their codes', () => {
  expect(regionCodes('CN-ZJ-HZ-YH')).toEqual({
    ...{ countryCode: 'CHN000000', provinceCode: 'CN-ZJ' },
    ...{ cityCode: 'CN-ZJ-HZ', districtCode: 'CN-ZJ-HZ-YH' },
  })
  // Yiwu stands beside Hangzhou as a city, not below one.
  expect(regionCodes('CN-ZJ-YW')).toMatchObject({ provinceCode: 'CN-ZJ', cityCode: 'CN-ZJ-YW' })
  // A code that is lost gives empty names instead of throwing, so the comparison is what fails.
  for (const [code, name] of [
    ['KZ-ALA', 'Almaty'],
    ['KZ-ALA-ALA-M', 'Medeu'],
    ['KZ-AST', 'Astana'],
    ['KG-OSS', 'Osh'],
    ['RU-SVE-SVX-V', 'Verkh-Isetsky'],
    ['AE-DU-DXB-J', 'Jebel Ali'],
  ] as const)
    expect(regionTexts(code).en).toBe(name)
})
