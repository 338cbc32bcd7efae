/*
 * Checks what becomes of an account that is deleted, frozen or blocked, and what others may still
 * see of it. The first tests go through the API with a code as an app would, while two later ones
 * call deleteUser directly to look at the database and the stored files. One test reads the tables
 * from the schema itself, so a new column that names a user is checked without any change here.
 */
import { expect, test } from 'vitest'
import { findFile, keepFile } from '../files/store'
import { CAPTCHA, startWorld, type World } from '../testing/world'
import { deleteUser } from './deletion'

const captcha = async ({ guest }: World) => ({
  ...CAPTCHA,
  captchaId: (await guest('GET /common/auth/captcha')).captchaId,
})

test('a buyer deletes the account with a mailed code, and the address is free again', async () => {
  const world = await startWorld()
  const email = 'timur@example.com'
  const buyer = world.signIn(email)
  await buyer('POST /common/vehicle-favorites', { vehicleId: 1002 })
  expect(await buyer('GET /user/account/cancel-check')).toMatchObject({
    canCancel: true,
    accountType: 'foreign_buyer',
    verifyChannel: 'email',
    maskedContact: 't***@example.com',
  })
  // Without a code the account must stay, even though none has been asked for yet.
  const wrong = { smsCode: '', emailCode: '' }
  await expect(buyer('POST /user/account/cancel', wrong)).rejects.toMatchObject({ code: 409 })

  const send = async (client: typeof buyer) =>
    client('POST /common/auth/send-email-code', {
      email,
      scene: 'cancel',
      ...(await captcha(world)),
    })
  // Somebody else who is signed in cannot have a deletion code sent to this address.
  await expect(send(world.signIn('omar@example.com'))).rejects.toMatchObject({ code: 403 })
  await send(buyer)
  await buyer('POST /user/account/cancel', { smsCode: '', emailCode: world.lastCode(email) })
  await expect(buyer('GET /common/auth/me')).rejects.toMatchObject({ code: 401, reason: 'cancel' })
  // A sign-up code for the same address now goes out. The code for the deletion does not delay it,
  // as each scene has its own row and its own wait.
  await world.guest('POST /common/auth/send-email-code', {
    email,
    scene: 'register',
    ...(await captcha(world)),
  })
})

test('a dealer’s staff goes with the main account, and the shop is no longer found', async () => {
  const world = await startWorld()
  const phone = '13800000002'
  const [dealer, staff] = [world.signIn(phone), world.signIn('13800000103')]
  // Asked for by a guest and without a scene, yet the deletion below accepts the code.
  await world.guest('POST /common/auth/send-sms-code', { phone, ...(await captcha(world)) })
  await dealer('POST /user/account/cancel', { smsCode: world.lastCode(phone), emailCode: '' })
  await expect(staff('GET /common/auth/me')).rejects.toMatchObject({ code: 401, reason: 'cancel' })
  expect((await world.guest('GET /common/dealers/:id', { id: 2 })).dealer).toBeUndefined()
  expect(await world.guest('GET /common/vehicles/:id', { id: 1011 })).toBeNull()
  // The list and the statistics have to agree on the number of cars once the shop is gone.
  const { total } = await world.guest('GET /common/vehicles')
  expect((await world.guest('GET /common/dealers/stats')).vehicleCount).toBe(total)
})

/**
 * Anchored at both ends, so only whole names match. A column that points to a new kind of thing
 * belongs here, or the test below takes it for a user.
 */
const THINGS =
  /^(brand|category|client|comment|conversation|dealer|device|event|item|model|order|parent|post|ref|root|series|vehicle)Id$/

/** Whatever has an id and is no thing is a user, in new tables too. */
const isSomebody = (column: string) => /(Id|By)$/.test(column) && !THINGS.test(column)

const TRADE = 'the other side needs its papers'
const CHAT = 'the other side still reads it'
const SHOP = 'the shop outlives its staff, and orders show its cars'

/** What stays of a deleted account, and why. */
const KEPT = {
  'blocks.targetUserId': 'it is the list of somebody else',
  'conversations.buyerUserId': CHAT,
  'conversations.dealerUserId': CHAT,
  'disputes.closedBy': TRADE,
  'disputes.openedBy': TRADE,
  'messages.senderUserId': CHAT,
  'orders.buyerId': TRADE,
  'orders.sellerId': TRADE,
  'sessions.userId': 'a phone that was away learns why it is signed out',
  'vehicles.lockedBy': TRADE,
  'vehicles.publisherId': SHOP,
}

test('staff can leave while the shop has open orders, with a code that says what it is for', async () => {
  const world = await startWorld()
  const { db } = world.backend
  const phone = '13800000101'
  const member = world.signIn(phone)
  const { userId: id } = await member('GET /common/auth/me')
  // Gives the member every order of the shop that is not completed, the very thing that could
  // stand in the way of leaving.
  db.run("update orders set sellerId = :id where dealerId = 1 and status <> 'COMPLETED'", { id })
  expect(await member('GET /user/account/cancel-check')).toMatchObject({
    canCancel: true,
    blockers: [],
  })
  // Whoever tricks others out of their codes cannot have one called harmless that signs him in.
  for (const [client, subject] of [
    [world.guest, 'Your sign-in code'],
    [member, 'Your code to delete the account'],
  ] as const) {
    // Both ask for the same scene, but only the member is signed in. The guest's message must call
    // it a sign-in code, because that is what it could be used for.
    const request = { phone, scene: 'cancel', ...(await captcha(world)) } as const
    await client('POST /common/auth/send-sms-code', request)
    expect(db.one('select subject from outbox order by id desc limit 1')).toEqual({ subject })
    // The two codes go to the same phone, so a minute has to part them. The second is then a
    // minute old and still valid.
    world.pass(60)
  }
  await member('POST /user/account/cancel', { smsCode: world.lastCode(phone), emailCode: '' })
  const open =
    "select 1 from orders where sellerId = :id and status not in ('COMPLETED', 'CANCELLED')"
  // No open order may still name the one who has left. Finished and cancelled ones may.
  expect(db.one(open, { id })).toBeUndefined()
})

test('of a deleted account only that stays which others need, and nothing of theirs goes', async () => {
  const world = await startWorld()
  const { db } = world.backend
  const email = 'timur@example.com'
  const buyer = world.signIn(email)
  const { userId } = await buyer('GET /common/auth/me')
  const code = { email, scene: 'cancel', ...(await captcha(world)) } as const
  // Leaves the address in the codes and the outbox as well, for the search at the end.
  await buyer('POST /common/auth/send-email-code', code)
  // Lists every column of every table. pk is above 0 for columns of a primary key, and the sorting
  // gives the order that KEPT has to follow.
  const columns = db.all<{ table: string; column: string; pk: number }>(
    `select tables.name as "table", columns.name as "column", pk
     from sqlite_master as tables join pragma_table_info(tables.name) as columns
     where tables.type = 'table' order by 1, 2`,
  )
  // One row for each column that can name somebody, and the same for somebody else.
  const theirs = columns.filter(({ column }) => isSomebody(column))
  const other = (await world.signIn('omar@example.com')('GET /common/auth/me')).userId
  for (const { table, column } of theirs) {
    // The other key columns need values too, or rows would collide. The id is left out.
    const keys = columns.filter((each) => each.table === table && each.pk && each.column !== 'id')
    for (const id of [userId, other]) {
      // For blocks.userId and user 3 this gives a targetUserId of 'userId 3', unlike that of any
      // other row. SQLite takes such text in an integer column. The tested column is written last,
      // since it may itself be part of the key.
      const row = Object.fromEntries(keys.map((key) => [key.column, `${column} ${id}`]))
      db.insert(table, { ...row, [column]: id })
    }
  }
  // Returns those columns in which the user is still named by at least one row.
  const naming = (id: number) =>
    theirs.filter(({ table, column }) =>
      db.one(`select 1 from ${table} where ${column} = :id`, { id }),
    )

  deleteUser(world.backend, userId)
  // Every row made for the other user must still be there, which shows that nothing was deleted
  // too widely.
  expect(naming(other)).toEqual(theirs)
  const left = naming(userId)
  // Compared in order, so KEPT must stay sorted by table and then column. A new column that names
  // a user fails here until the deletion clears it or KEPT gives a reason for it.
  expect(left.map(({ table, column }) => `${table}.${column}`)).toEqual(Object.keys(KEPT))
  // Looks for the address as part of any value in any column, so that copies inside longer texts
  // are found too.
  const named = columns.filter(({ table, column }) =>
    db.one(`select 1 from ${table} where instr(${column}, :email)`, { email }),
  )
  // An order keeps where it went, and so does a mail.
  expect(named.map(({ table }) => table)).toEqual(['orders', 'outbox'])
})

test('a deleted account takes its pictures along, but none that others rely on', async () => {
  const { backend, signIn } = await startWorld()
  const [timur, omar] = [signIn('timur@example.com'), signIn('omar@example.com')]
  const { userId: timurId } = await timur('GET /common/auth/me')
  const { userId: omarId } = await omar('GET /common/auth/me')
  const picture = { name: 'me.png', type: 'image/png', bytes: Buffer.from('picture') }
  // All three files belong to the second user: one becomes a profile picture, one is never used
  // and one is sent in a chat.
  const [key, draft, sent] = [1, 2, 3].map(() => keepFile(backend, omarId, picture).key)
  // The size is that of the bytes above, 7 for the word picture.
  const message = {
    msgType: 'image',
    content: '',
    fileUrl: sent!,
    fileName: '',
    fileSize: 7,
  } as const
  const { list } = await omar('GET /user/conversations')
  await omar('POST /user/conversations/:id/messages', { id: list[0]!.id }, message)
  // Both accounts show the same file, so it has to outlast the first of them to go.
  for (const client of [timur, omar])
    await client('PUT /user/profile', { nickname: 'Somebody', avatar: key! })

  const left = () => [key, draft, sent].filter((each) => findFile(backend, each!))
  deleteUser(backend, timurId)
  // The first user owned none of the files, and the shared picture is still in use by its owner.
  expect(left()).toEqual([key, draft, sent])
  deleteUser(backend, omarId)
  // The picture and the unused file go with their owner. The sent one stays, because the other
  // side of the chat can still open it.
  expect(left()).toEqual([sent])
})

test('a frozen account learns why it is signed out', async () => {
  const world = await startWorld()
  const buyer = world.signIn('alexey@example.com')
  // Posts the form that freezes the account, or unfreezes it when it is frozen. The header says
  // which site the form came from.
  const toggle = (from = 'same-origin') =>
    world.server.inject({
      method: 'POST',
      url: '/outbox/accounts',
      headers: { 'content-type': 'application/x-www-form-urlencoded', 'sec-fetch-site': from },
      payload: 'id=1',
    })
  // Not by a form of another web site that somebody has opened at this machine.
  await toggle('cross-site')
  // Still answered, so the request from the other site has changed nothing.
  await buyer('GET /user/stats')
  await toggle()
  await expect(buyer('GET /user/stats')).rejects.toMatchObject({ code: 401, reason: 'frozen' })
  const login = async () =>
    world.guest('POST /common/auth/email-login', {
      email: 'alexey@example.com',
      password: 'velmor2026',
      ...(await captcha(world)),
    })
  // A session that was open ends with 401 and a reason, while a new sign-in with the right
  // password is refused with 430.
  await expect(login()).rejects.toMatchObject({ code: 430 })

  const email = 'alexey@example.com'
  await world.guest('POST /common/auth/forgot-password', { email })
  const request = { email, code: world.lastCode(email), password: 'velmor2026' }
  const reset = () => world.guest('POST /common/auth/reset-password', request)
  // The code is right, but the account is frozen. The refusal must also undo the use of the code,
  // which is needed again below.
  await expect(reset()).rejects.toMatchObject({ code: 430 })
  await toggle()
  await login()
  // The code has not been used up.
  await reset()
})

test('blocked users are listed until they are unblocked', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  await buyer('POST /common/im/blacklist', { targetUserId: 2 })
  const { list, total } = await buyer('GET /common/im/blacklist')
  expect([total, list[0]!.nickname]).toEqual([1, 'Марина Ким'])
  const stranger = signIn('timur@example.com')
  expect((await stranger('GET /common/im/blacklist')).total).toBe(0)
  // Unblocking somebody who was never blocked passes quietly, and it must not lift the block that
  // another user has set.
  await stranger('DELETE /common/im/blacklist/:userId', { userId: 2 })
  expect((await buyer('GET /common/im/blacklist')).total).toBe(1)
  await buyer('DELETE /common/im/blacklist/:userId', { userId: 2 })
  expect((await buyer('GET /common/im/blacklist')).total).toBe(0)
})
