import { currentLocale } from '@/locale/locale'

/** The paints by their Chinese words, which colours are named with in every language. The first that fits counts. */
const COLOR_WORDS = [
  ['黑', '#1c1c1e'],
  ['白', '#f2f2f4'],
  ['银', '#c6cad2'],
  ['灰', '#a6a6ab'],
  ['金', '#ff9f0b'],
  ['黄', '#f2c200'],
  ['红', '#b3222f'],
  ['蓝', '#3b6fd4'],
  ['绿', '#2e9e4f'],
  ['棕', '#7a4a2b'],
  ['橙', '#f97316'],
  ['紫', '#6e4ba8'],
] as const

/** The paint that a value names; "" for what is no colour, or none that is known. */
export const colorOfValue = (value: string): string =>
  COLOR_WORDS.find(([word]) => value.includes(word))?.[1] ?? ''

/** The value for its reader: "Red 红" is "Red" to whoever does not read Chinese. */
export function skuValueText(value: string): string {
  if (currentLocale.value === 'zh') return value
  return value.replace(/[(（]?\p{Script=Han}+[)）]?/gu, '').trim() || value
}
