/*
 * Runs the staff accounts of a shop end to end through the API: what a member may do, what
 * switching off changes, and what removal does to open orders, unfinished purchases and unanswered
 * buyers. Each test starts a world of its own, so changes made in one do not reach the next.
 * Requests go through clients made by signIn, while backend.db.run writes states straight into the
 * database. The steps within a test build on one another and cannot be reordered freely.
 */
import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

const MAIN = '13800000001'
const NEW = '13900000002'
const DENIED = { code: 403 }

test('a member acts within the one permission that was given', async () => {
  const { signIn } = await startWorld()
  const main = signIn(MAIN)
  // Reads the list anew at each call, so a check after a change sees what is stored by then.
  const members = async () => (await main('GET /user/dealer/sub-accounts')).list
  const add = (phone: string) =>
    main('POST /user/dealer/sub-accounts', { phone, permissions: ['shop'] })

  // The first number has the letter o where a zero belongs, the second already belongs to an
  // account. Both fail with the same code.
  await expect(add('139000000o2')).rejects.toMatchObject({ code: 409 })
  await expect(add('13800000002')).rejects.toMatchObject({ code: 409 })
  await add(NEW)
  // Relies on the newest account being last in the list. The id is split off because the later
  // changes and the deletion need it.
  const { id, ...added } = (await members()).at(-1)!
  expect(added).toMatchObject({ phone: NEW, permissions: ['shop'], status: 1, replySampleCount: 0 })

  const member = signIn(NEW)
  await member('PUT /user/dealer/shop', { notice: 'Open' })
  expect((await member('GET /user/dealer/vehicles')).total).toBeGreaterThan(0)
  await member('GET /user/dealer/v2/service-products')
  // Functions and not promises: each request starts only when the loop reaches it, so no rejection
  // is left unhandled while another one is awaited.
  const refused = [
    () => member('DELETE /user/dealer/vehicles/:id', { id: 1001 }),
    () => member('POST /user/dealer/vehicles/:id/status', { id: 1001 }, { status: 0 }),
    () => member('POST /user/dealer/v2/service-products/:id/status', { id: 1 }, { status: 0 }),
    () => member('GET /user/dealer/vin/index', { vin: '' }),
    () => member('GET /user/dealer/v2/orders'),
    () => member('GET /user/dealer/sub-accounts'),
    () => member('GET /user/dealer/shop/stats'),
  ]
  for (const call of refused) await expect(call()).rejects.toMatchObject(DENIED)

  // The permissions sent replace the earlier ones: after ['edit'] the shop can no longer be
  // changed. A status left out goes as null, which keeps the present one, so the member can still
  // act after the first change.
  const change = (permissions: 'edit'[], status?: 0 | 1) =>
    main('PUT /user/dealer/sub-accounts/:id', { id }, { permissions, status: status ?? null })
  await change(['edit'])
  // The same request was refused above. The client still has its old token, so new permissions
  // count without a new sign-in.
  await member('POST /user/dealer/vehicles/:id/status', { id: 1001 }, { status: 0 })
  await expect(member('PUT /user/dealer/shop', { notice: '' })).rejects.toMatchObject(DENIED)

  await change(['edit'], 0)
  // The reason comes from the x-auth-reason header, which the test client adds to what it throws.
  await expect(member('GET /user/dealer/shop')).rejects.toMatchObject({ reason: 'frozen' })
  expect((await members()).at(-1)).toMatchObject({ status: 0 })
  // A switched-off account still holds its number. The refusal depends on who asks: another shop
  // reads that only the owner can delete it, the owner that it has to do so first.
  await expect(
    signIn('13800000002')('POST /user/dealer/sub-accounts', { phone: NEW, permissions: [] }),
  ).rejects.toMatchObject({ message: expect.stringContaining('Only that shop can delete it') })
  await expect(add(NEW)).rejects.toMatchObject({
    message: expect.stringContaining('delete that account first'),
  })
  await change(['edit'], 1)
  await signIn(NEW)('GET /user/dealer/shop')

  const stranger = signIn('13800000002')
  const theirs = await stranger('GET /user/dealer/sub-accounts')
  expect(theirs.list.map((own) => own.id)).not.toContain(id)
  // The id exists but belongs to another shop. The account has to survive both calls, because its
  // own shop deletes it right after.
  for (const call of [
    () => stranger('PUT /user/dealer/sub-accounts/:id', { id }, { permissions: [], status: null }),
    () => stranger('DELETE /user/dealer/sub-accounts/:id', { id }),
  ])
    await expect(call()).rejects.toMatchObject({ code: 65 })
  await main('DELETE /user/dealer/sub-accounts/:id', { id })
  // Works only because the deletion freed the number; the same call was refused while the account
  // existed.
  await add(NEW)
})

test('who leaves passes the open orders on', async () => {
  const { backend, signIn } = await startWorld()
  const main = signIn(MAIN)
  // The blockers of closing the main account serve as a count of its open orders: zero once a
  // member holds them, and the old number again when he is gone.
  const ordersOf = async () => (await main('GET /user/account/cancel-check')).blockers.length
  const { list } = await main('GET /user/dealer/sub-accounts')
  const { id } = list[0]!
  const open = await ordersOf()
  expect(open).toBeGreaterThan(0)
  backend.db.run("update orders set sellerId = :id where dealerId = 1 and status <> 'COMPLETED'", {
    id,
  })
  expect(await ordersOf()).toBe(0)
  await main('DELETE /user/dealer/sub-accounts/:id', { id })
  expect(await ordersOf()).toBe(open)
})

test('who still buys something stays until that is finished', async () => {
  const { backend, signIn } = await startWorld()
  const main = signIn(MAIN)
  const { id } = (await main('GET /user/dealer/sub-accounts')).list[0]!
  const remove = () => main('DELETE /user/dealer/sub-accounts/:id', { id })
  // Makes order 1 a purchase of the member. Between the two calls only the status differs, so that
  // alone decides whether he can be removed.
  const buy = (status: string) =>
    backend.db.run('update orders set buyerId = :id, status = :status where id = 1', { id, status })
  // However much he sells himself.
  backend.db.run(
    `insert into orders (orderType, buyerId, dealerId, sellerId, title, exchangeRate, status, createdAt)
     select 'service', 1, 1, :id, '{}', 1, 'PAID', '' from json_each(:orders)`,
    { id, orders: Array(300).fill(0) },
  )
  // By now he also sells 300 paid orders. The refusal must still name him as a buyer, so the one
  // purchase may not get lost among the sales.
  buy('PAYMENT_REVIEW')
  await expect(remove()).rejects.toMatchObject({
    code: 409,
    message: expect.stringContaining('as a buyer'),
  })
  buy('COMPLETED')
  await remove()
})

test('the shop’s own account sees how its people answer', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn(MAIN)
  const { id, permissions } = (await dealer('GET /user/dealer/sub-accounts')).list[0]!
  // Switches off the first of two members, who must keep his row in the figures with status 0.
  await dealer('PUT /user/dealer/sub-accounts/:id', { id }, { permissions, status: 0 })
  const { rows } = await dealer('GET /user/dealer/shop/stats')
  expect(rows.map(({ role, status }) => [role, status])).toEqual([
    ['main', 1],
    ['sub', 0],
    ['sub', 1],
  ])
  const [main] = rows
  expect(main!.activeConversations30).toBeGreaterThan(0)
  expect(main!.activeConversations30).toBeGreaterThanOrEqual(main!.activeConversations7)
})

test('buyers who wait for an answer of somebody who leaves learn whom to ask, once', async () => {
  const { backend, signIn } = await startWorld()
  // Nobody answers by himself.
  backend.db.run('update users set isSample = 0')
  const main = signIn(MAIN)
  const buyer = signIn('omar@example.com')
  const [asked, other] = (await main('GET /user/dealer/sub-accounts')).list
  // The buyer opens the conversation even when somebody else writes, so that a seller's answer
  // lands in the one he has with that buyer.
  async function say(dealerUserId: number, content: string, who = buyer) {
    const chat = { vehicleId: 1001, dealerUserId }
    const { conversationId: id } = await buyer('POST /common/im/conversation/init', chat)
    const message = { content, msgType: 'text' as const, fileUrl: '', fileName: '', fileSize: 0 }
    await who('POST /user/conversations/:id/messages', { id }, message)
  }
  await say(asked!.userId, 'Is it still there?')
  await say(other!.userId, 'And the other one?')
  await say(other!.userId, '在的', signIn(other!.phone))

  const { id, permissions } = asked!
  // Switching off and then deleting are two occasions to tell the buyer, yet one notice is
  // expected. The other member has answered, so his removal adds none. The array pattern below
  // also fixes the length, so a second notice would fail the test.
  await main('PUT /user/dealer/sub-accounts/:id', { id }, { permissions, status: 0 })
  await main('DELETE /user/dealer/sub-accounts/:id', { id })
  await main('DELETE /user/dealer/sub-accounts/:id', { id: other!.id })
  const { list } = await buyer('GET /user/notifications', { cat: 'sys' })
  expect(list.filter(({ type }) => type === 'sys_unanswered')).toMatchObject([
    {
      content: expect.stringContaining(`${asked!.nickname} no longer answers messages`),
      refId: 1001,
    },
  ])
})
