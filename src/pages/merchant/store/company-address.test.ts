/*
 * Feeds stored address texts to `readCompanyAddress`, changes regions with `withRegion` and reads
 * the result back through `companyAddressText`. The locale is set to English before each test
 * because the joining depends on it: parts are parted by a blank in English and by nothing in
 * Chinese.
 */
import { beforeEach, expect, test } from 'vitest'
import { Region } from '@/api/dictionaries'
import { setLocale } from '@/locale/locale'
import { companyAddressText, readCompanyAddress, withRegion } from './company-address'

/**
 * Both regions below share these codes and differ in their names alone, as one stored place does
 * when it is shown in two languages.
 */
const codes = { countryCode: 'CN', provinceCode: 'CN-ZJ', cityCode: 'CN-ZJ-HZ' }
const english = {
  ...{ ...Region, ...codes },
  ...{ countryName: 'China', provinceName: 'Zhejiang', cityName: 'Hangzhou' },
}
const chinese = {
  ...{ ...Region, ...codes },
  ...{ countryName: '中国', provinceName: '浙江', cityName: '杭州' },
}

beforeEach(() => setLocale('en'))

// Each row gives the stored text, the region, and the `detail` and `isWhole` expected of it. With
// an empty city name there are two names for three codes, so the text is kept whole although it
// begins with "China".
test.each([
  ['its regions first', 'China Zhejiang Hangzhou Road 5', english, 'Road 5', false],
  ['the same without blanks', 'ChinaZhejiangHangzhouRoad 5', english, 'Road 5', false],
  ['regions alone', 'China Zhejiang Hangzhou', english, '', false],
  ['another order', 'Road 5, China', english, 'Road 5, China', true],
  ['a part of its regions', 'China Road 5', english, 'China Road 5', true],
  ['the words of another language', 'China Road 5', chinese, 'China Road 5', true],
  ['no regions', 'Road 5, China', Region, 'Road 5, China', false],
  ['a region without a name', 'China Road 5', { ...english, cityName: '' }, 'China Road 5', true],
  ['nothing', '', english, '', false],
] as const)('an address with %s', (_, stored, region, detail, isWhole) => {
  const address = readCompanyAddress(stored, region)
  expect(address).toMatchObject({ detail, isWhole })
  // One more letter, and the regions are still there once.
  const text = companyAddressText({ ...address, detail: `${detail}0` })
  // If `isWhole` were wrongly false for the Chinese region, 中国 would be put before "China Road 5"
  // and this would count two.
  expect(text.match(/China|中国/g)).toHaveLength(1)
})

test('a region that is picked anew takes the ones within it away, and stands before the street', () => {
  const address = readCompanyAddress('China Zhejiang Hangzhou Road 5', english)
  // The very same object has to come back, since `useCompanyAddress` compares by identity to
  // decide whether to report a change.
  expect(withRegion(address, 'province', 'CN-ZJ', 'Zhejiang')).toBe(address)
  const moved = withRegion(address, 'province', 'CN-GD', 'Guangdong')
  expect(moved.region).toMatchObject({ countryCode: 'CN', cityCode: '', cityName: '' })
  expect(companyAddressText(moved)).toBe('China Guangdong Road 5')
  expect(companyAddressText({ ...moved, detail: ' Road 6 ' })).toBe('China Guangdong Road 6')
})

test('a street that was saved before its region was picked stays', () => {
  const address = readCompanyAddress('Road 5', Region)
  expect(companyAddressText(withRegion(address, 'country', 'CN', 'China'))).toBe('China Road 5')
})

test('a street that names its regions in another language goes with them', async () => {
  await setLocale('zh')
  const address = readCompanyAddress('China Zhejiang Hangzhou Road 5', chinese)
  expect(companyAddressText(address)).toBe('China Zhejiang Hangzhou Road 5')
  // The Chinese names do not begin the English text, so it was read as whole. Picking a city then
  // empties it; otherwise the old regions would stand behind the new ones.
  const moved = withRegion(address, 'city', 'CN-ZJ-NB', '宁波')
  expect(moved.detail).toBe('')
  expect(companyAddressText({ ...moved, detail: '人民路5号' })).toBe('中国浙江宁波人民路5号')
})
