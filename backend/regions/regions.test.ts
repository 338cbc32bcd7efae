import { areaList } from '@vant/area-data'
import { expect, test } from 'vitest'
import type { Lang } from '../core/texts'
import { dictPorts } from './ports'
import { childrenOf, countryOptions, regionCodes, regionTexts } from './regions'

const CITY = 3

test('every country leads to a city and a port, without which no address can be saved', () => {
  const hasCity = (code: string): boolean =>
    childrenOf(code, 'en').some((region) => region.type === CITY || hasCity(region.code))
  const provinces = countryOptions('en').flatMap(({ code }) => childrenOf(code, 'en'))
  const leadNowhere = [
    ...countryOptions('en').filter(({ code }) => !hasCity(code) || !dictPorts('en', code).length),
    ...provinces.filter(({ code, type }) => type < CITY && !hasCity(code)),
  ]
  expect(leadNowhere).toEqual([])
})

test('every city of China can be told, in letters that its reader knows', () => {
  const provinces = childrenOf('CHN000000', 'zh')
  expect(provinces).toHaveLength(Object.keys(areaList.province_list).length)
  const cities = provinces.flatMap(({ code }) => childrenOf(code, 'zh'))
  expect(cities.length).toBeGreaterThan(350)
  const namesOf = (name: string) => regionTexts(cities.find((city) => city.name === name)!.code)
  const odd = cities
    .map(({ name }) => namesOf(name))
    .filter(
      ({ en, ru }) =>
        !/^[A-Z][a-zü’]+( [A-Z][a-z]+)*$/.test(en) || !/^[А-Я][а-я]+([- ][А-Я][а-я]+)?$/.test(ru),
    )
  expect(odd).toEqual([])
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
  expect(names('zh')).toEqual(expect.arrayContaining(['龙泉驿区', '武侯区', '都江堰市', '高新区']))
  expect(names('en')).toEqual(expect.arrayContaining(['Longquanyi', 'Wuhou', 'Xindu']))
  expect(new Set(names('ru')).size).toBe(21)
  expect(childrenOf('CN-SH-SH', 'zh')).toHaveLength(16)
})

test('places that are stored keep their codes', () => {
  expect(regionCodes('CN-ZJ-HZ-YH')).toEqual({
    ...{ countryCode: 'CHN000000', provinceCode: 'CN-ZJ' },
    ...{ cityCode: 'CN-ZJ-HZ', districtCode: 'CN-ZJ-HZ-YH' },
  })
  expect(regionCodes('CN-ZJ-YW')).toMatchObject({ provinceCode: 'CN-ZJ', cityCode: 'CN-ZJ-YW' })
})
