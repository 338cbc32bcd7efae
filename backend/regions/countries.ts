import { AZERBAIJAN } from './abroad/azerbaijan'
import { BELARUS } from './abroad/belarus'
import { EGYPT } from './abroad/egypt'
import { EMIRATES } from './abroad/emirates'
import { GEORGIA } from './abroad/georgia'
import { KAZAKHSTAN } from './abroad/kazakhstan'
import { KYRGYZSTAN } from './abroad/kyrgyzstan'
import { MEXICO } from './abroad/mexico'
import { MONGOLIA } from './abroad/mongolia'
import { RUSSIA } from './abroad/russia'
import { SAUDI_ARABIA } from './abroad/saudi-arabia'
import { UZBEKISTAN } from './abroad/uzbekistan'
import { CHINESE_PROVINCES } from './china'
import { region, type RegionSeed } from './region-seed'

export const CHINA = region('CHN000000', '中国', 'China', 'Китай', ...CHINESE_PROVINCES)

/**
 * The countries that cars go to or come from. Abroad, all regions of ISO 3166-2 are there, and of their towns the larger
 * ones: the form of an address has "Another town" for the rest.
 */
export const COUNTRIES: readonly RegionSeed[] = [
  CHINA,
  RUSSIA,
  KAZAKHSTAN,
  KYRGYZSTAN,
  UZBEKISTAN,
  BELARUS,
  GEORGIA,
  EMIRATES,
  SAUDI_ARABIA,
  AZERBAIJAN,
  MONGOLIA,
  EGYPT,
  MEXICO,
]
