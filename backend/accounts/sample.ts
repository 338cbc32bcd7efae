/*
 * Fills the users table with made-up buyers and lists the accounts a tester can use. The buyers
 * come in two groups: a few with an email and a password, and many with neither. All are marked
 * isSample, which the functions in played.ts look for before the simulated world may act for a
 * user.
 */
import type { Backend } from '../core/backend'
import type { Lang } from '../core/texts'
import { mainPhone, STAFF } from '../dealers/sample-data'
import { avatarKey } from '../pictures'
import { hashSamplePassword } from './passwords'
import { createUser } from './users'

const PASSWORD = 'velmor2026'

/**
 * The order matters: sampleAccounts picks the entries at 0 and 2, so moving them changes which
 * buyers a tester is shown.
 */
const BUYERS = [
  { email: 'alexey@example.com', nickname: 'Alexey Sokolov', lang: 'ru' },
  { email: 'marina@example.com', nickname: 'Марина Ким', lang: 'ru' },
  { email: 'timur@example.com', nickname: 'Timur Akhmetov', lang: 'en' },
  { email: 'omar@example.com', nickname: 'Omar Haddad', lang: 'en' },
  { email: 'liwei@example.com', nickname: '李伟', lang: 'zh' },
] as const

/** Buyers as whom nobody can sign in: they write in the forum and to dealers of their own accord. */
const EXTRAS: [nickname: string, lang: Lang][] = [
  ['Daniyar K.', 'ru'],
  ['Timur B.', 'ru'],
  ['Сергей Власов', 'ru'],
  ['Ольга Титова', 'ru'],
  ['Азамат Рустамов', 'ru'],
  ['Иван Кравец', 'ru'],
  ['Екатерина Лунина', 'ru'],
  ['Павел Дорохов', 'ru'],
  ['Nino G.', 'en'],
  ['Giorgi M.', 'en'],
  ['Khalid Al Mansoori', 'en'],
  ['Fatima Noor', 'en'],
  ['Carlos Rivera', 'en'],
  ['Mehmet Aydin', 'en'],
  ['Batbayar D.', 'en'],
  ['Rashid Aliyev', 'en'],
  ['张悦', 'zh'],
  ['赵明远', 'zh'],
  ['陈思雨', 'zh'],
  ['王海涛', 'zh'],
]

/**
 * The dealer and the staff member are listed by phone number, and signing in by phone takes a
 * code, not a password.
 */
const BY_CODE = 'code from the outbox'

/** What a tester needs to sign in. */
export const sampleAccounts = [
  { who: 'Buyer', account: BUYERS[0].email, 'sign in with': PASSWORD },
  { who: 'Another buyer', account: BUYERS[2].email, 'sign in with': PASSWORD },
  { who: 'Dealer', account: mainPhone(1), 'sign in with': BY_CODE },
  { who: 'Staff of that dealer', account: STAFF[0]!.phone, 'sign in with': BY_CODE },
]

export function sampleBuyers(backend: Backend): void {
  // The buyers share one password, so hashSamplePassword runs scrypt for the first and returns the
  // same hash for the others.
  for (const buyer of BUYERS)
    createUser(backend, {
      ...buyer,
      type: 'foreign_buyer',
      isSample: true,
      password: hashSamplePassword(PASSWORD),
      avatar: avatarKey(buyer.nickname),
    })
  // No email or phone is given: isExtra tells these buyers from the ones above by both being
  // empty.
  for (const [nickname, lang] of EXTRAS)
    createUser(backend, {
      type: 'foreign_buyer',
      isSample: true,
      nickname,
      avatar: avatarKey(nickname),
      lang,
    })
}
