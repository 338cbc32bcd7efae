/*
 * Runs certification and the shop's profile through the real routes in a simulated world, where
 * pass() moves the time on and signIn() gives a client for one account. The tests follow a
 * newcomer from a rejected application to a shop that buyers find, compare names with the legal
 * forms, and check that a partial change leaves the rest alone.
 */
import { expect, test } from 'vitest'
import { maskPhone } from '../accounts/sign-in'
import { createUser } from '../accounts/users'
import { createBackend } from '../server'
import { startWorld } from '../testing/world'
import { isFullName } from './certification'

/**
 * The name has spaces around it and no legal form, so it is stored trimmed and then rejected.
 */
const application = {
  enterpriseName: ' 青岛远航 ',
  licenseImg: 'licence.jpg',
  contactName: '刘洋',
  contactPhone: '13900000001',
}

test('a newcomer is certified at the second try, and buyers find the shop', async () => {
  const { backend, guest, pass, signIn } = await startWorld()
  const phone = application.contactPhone
  createUser(backend, { type: 'dealer', phone, nickname: maskPhone(phone) })
  const newcomer = signIn(phone)
  // Only the name changes between the tries; the other details stay valid.
  const apply = (enterpriseName: string) =>
    newcomer('POST /user/dealer/certification', { ...application, enterpriseName })
  const read = () => newcomer('GET /user/dealer/certification')

  // There is no dealer record before the first application, and the shop stays closed until
  // certification.
  await expect(read()).rejects.toMatchObject({ code: 65 })
  await expect(newcomer('GET /user/dealer/shop')).rejects.toMatchObject({ code: 403 })
  await apply(application.enterpriseName)
  expect(await read()).toMatchObject({ enterpriseName: '青岛远航', auditStatus: 0 })
  // Longer than the 20 seconds of the review, so the decision has been made.
  pass(30)
  // "in full" comes from the English reason for a short name. The contact is still there: a
  // rejection keeps what was sent.
  expect(await read()).toMatchObject({
    auditStatus: -1,
    rejectReason: expect.stringContaining('in full'),
    contactName: '刘洋',
  })
  await expect(newcomer('GET /user/dealer/dashboard')).rejects.toMatchObject({ code: 403 })

  // Passes because it contains 公司.
  const name = '青岛远航汽车贸易有限公司'
  await apply(name)
  pass(30)
  expect(await read()).toMatchObject({ auditStatus: 1, rejectReason: '' })
  // The masked number, given as nickname at sign-up, has been replaced by the contact's name.
  expect(await newcomer('GET /common/auth/me')).toMatchObject({
    nickname: '刘洋',
    dealer: { auditStatus: 1 },
  })
  expect(await newcomer('GET /user/dealer/shop')).toMatchObject({
    enterpriseName: name,
    notice: '',
  })
  // The keyword is only a part of the name, so this goes through the search text written with the
  // application.
  expect((await guest('GET /common/dealers', { keyword: '远航' })).list).toMatchObject([
    { enterpriseName: name, companyIntro: '' },
  ])
  // The newest notice comes first, so the success stands before the earlier rejection.
  const { list: notices } = await newcomer('GET /user/notifications', { cat: 'sys' })
  expect(notices.map(({ title }) => title)).toEqual([
    'Your company is certified',
    'Your company was not certified',
  ])
  // A certified company can't apply again, and a buyer's account can't apply at all.
  await expect(apply(name)).rejects.toMatchObject({ code: 409 })
  await expect(
    signIn('alexey@example.com')('POST /user/dealer/certification', application),
  ).rejects.toMatchObject({ code: 403 })
})

// Some forms count only at the end of a name, such as 部, 店, 馆 and 社. 个体工商户 counts anywhere, which
// matters for the name that ends in a bracket. ИП has to stand at the beginning.
test.each([
  ['青岛远航汽车贸易有限公司', true],
  ['青岛市远航汽车经营部', true],
  ['青岛远航二手车销售店', true],
  ['青岛远航名车馆', true],
  ['青岛远航商行（个体工商户）', true],
  ['青岛远航汽车专业合作社', true],
  ['青岛远航汽车贸易（有限合伙）', true],
  ['Example Motors Company Limited', true],
  ['ИП Иванов', true],
  ['青岛远航', false],
  ['Foo', false],
])('%s is the full name on a licence: %s', (name, isFull) => {
  expect(isFullName(name)).toBe(isFull)
})

// Naming happens during the review as well; here it has to happen at the start, for an account
// whose certification lies in the past.
test('a dealer who was certified under a masked number is named when the backend starts', async () => {
  const { backend } = await startWorld()
  const dealer = { phone: '13800000001' }
  const nickname = maskPhone(dealer.phone)
  backend.db.run('update users set nickname = :nickname where phone = :phone', {
    ...dealer,
    nickname,
  })
  // The second backend gets the settings and the clock of the first.
  const { settings, clock } = backend
  const { backend: next, server } = await createBackend({ ...settings, clock })
  expect(next.db.one('select nickname from users where phone = :phone', dealer)).toEqual({
    nickname: '周琳',
  })
  // This server was started by the test itself, so the test closes it.
  await server.close()
})

test('a merchant changes parts of the shop, and the rest stays', async () => {
  const { guest, signIn } = await startWorld()
  // The same account in two languages, to see what a change in one does to the other.
  const [english, chinese] = [signIn('13800000001'), signIn('13800000001', 'zh')]
  const before = await english('GET /user/dealer/shop')
  // The signed address is sent as the logo, and the shop answers with an address for the same key.
  const logo = await signIn('13800000001')('GET /common/oss/sign-url', { key: 'new-logo.png' })
  await english('PUT /user/dealer/shop', {
    companyIntro: before.companyIntro,
    notice: 'Closed on Monday',
    longitude: null,
    scale: { employees: 12, showroomArea: null },
    logo: logo.url,
  })
  // The later keys override those from `before`; everything else must be unchanged. The avatar
  // wasn't sent but follows the logo.
  expect(await english('GET /user/dealer/shop')).toMatchObject({
    ...before,
    notice: 'Closed on Monday',
    longitude: null,
    scale: { employees: 12, showroomArea: null },
    logo: expect.stringContaining('/files/new-logo.png?'),
    avatar: expect.stringContaining('/files/new-logo.png?'),
  })
  // A text that was sent back as it was keeps its translations.
  expect((await chinese('GET /user/dealer/shop')).companyIntro).toContain('专注汽车出口')
  expect((await guest('GET /common/dealers/:id', { id: 1 })).dealer).toMatchObject({
    notice: 'Closed on Monday',
    latitude: before.latitude,
  })
  // One degree beyond the limit of 90.
  await expect(english('PUT /user/dealer/shop', { latitude: 91 })).rejects.toMatchObject({
    code: 409,
  })
  // A city has a name in each language.
  await chinese('PUT /user/dealer/shop', { shopCity: '成都市' })
  // The city was written in Chinese only, yet the English name changed with it.
  expect((await english('GET /user/dealer/shop')).shopCity).toBe('Chengdu')
  expect((await chinese('GET /user/dealer/shop')).shopCity).toBe('成都市')
})
