/*
 * Runs messaging scenarios end to end: a fresh world is started, people sign in as clients, and
 * what one of them does through a route is checked by what another one then reads. Conversations,
 * recalls, blocks, calls, cards and simulated people are covered. Most of the checks go through
 * the routes, while the database is written directly to bring about states such as a hidden car or
 * a paid order. Time moves by world.pass, in seconds, so delays have to be passed explicitly
 * before their effects are read. Live events are gathered from a WebSocket and polled, since they
 * arrive on their own schedule.
 */
import { expect, test, vi } from 'vitest'
import type { SendMessageRequest } from '../../src/api/conversations'
import { deleteUser } from '../accounts/deletion'
import { startWorld, type Client, type World } from '../testing/world'

/**
 * Fills in a whole message request so that a test names only what matters to it. The spread comes
 * last, so a given msgType replaces 'text'; cards and call signals are made that way.
 */
const says = (content: string, more: Partial<SendMessageRequest> = {}): SendMessageRequest => ({
  content,
  msgType: 'text',
  fileUrl: '',
  fileName: '',
  fileSize: 0,
  ...more,
})

/**
 * A call is carried by ordinary messages whose content is JSON, so ringing, accepting and hanging
 * up use the same route as text. The duration stays 0 unless given, which stands for a call that
 * nobody answered.
 */
const signal = (action: string, duration = 0) =>
  says(JSON.stringify({ bizType: 'call', action, callType: 'audio', roomId: 77, duration }), {
    msgType: 'call',
  })

/** A buyer who has opened a conversation about a car of dealer 21, whose own account is the other side. */
async function startTalk(world: World) {
  const buyer = world.signIn('omar@example.com')
  const dealer = world.signIn('13800000021', 'zh')
  const { conversationId: id } = await buyer('POST /common/im/conversation/init', {
    vehicleId: 1002,
    dealerUserId: 0,
  })
  // Bound to this one conversation; only the speaker varies. Refusals surface as rejections, so a
  // caller must await it or hand the promise to expect.
  const say = (who: Client, text: string) =>
    who('POST /user/conversations/:id/messages', { id }, says(text))
  // The newest message comes first. The tests rely on this order when they take [0] as the last
  // thing said.
  const history = async (who: Client) =>
    (await who('GET /user/conversations/:id/messages', { id })).list
  // The route takes no conversation, so the count may include other talks of the same account.
  // Tests therefore compare it with a count taken beforehand instead of a fixed number.
  const unread = async (who: Client) => (await who('GET /common/messages/unread-count')).count
  return { id, buyer, dealer, say, history, unread }
}

test('a buyer and a dealer talk, read, and take words back', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, say, history, unread } = await startTalk(world)
  const find = async (who: Client) =>
    (await who('GET /user/conversations')).list.find((each) => each.id === id)

  // The app looks a new conversation up, although nobody has said anything.
  expect((await buyer('GET /common/conversations', { pageSize: 100 })).list[0]!.id).toBe(id)
  expect(await find(buyer)).toBeUndefined()

  // Two messages raise the count by 2 for the account, while the entry of this conversation shows
  // exactly 2, as nothing else was unread in it.
  const before = await unread(dealer)
  await say(buyer, 'Is the battery report recent?')
  await say(buyer, 'Sorry, wrong car')
  expect(await unread(dealer)).toBe(before + 2)
  expect(await find(dealer)).toMatchObject({
    otherUserName: 'Omar Haddad',
    lastMessage: 'Sorry, wrong car',
    unreadCount: 2,
  })
  const [newest] = await history(dealer)
  // Naming the newest message marks the older one as read too: the count falls from before + 2
  // back to before with a single call.
  await dealer('PUT /user/messages/read', { conversationId: id, lastReadMessageId: newest!.id })
  expect(await unread(dealer)).toBe(before)

  // No time has passed since the message was sent, so its sender may still take it back. The entry
  // stays in the history with empty content, and the list shows a notice in the dealer's language
  // instead of the old text.
  await buyer('PUT /common/messages/:id/recall', { id: newest!.id })
  expect((await history(dealer))[0]).toMatchObject({ isRecalled: 1, content: '' })
  expect(await find(dealer)).toMatchObject({ lastMessage: '消息已撤回' })
  // Skips the recalled message at the front and takes the second newest, which is the first
  // question. It has not been recalled yet, so the two refusals below have other causes.
  const [, question] = await history(buyer)
  // Two different refusals: the dealer gets 65 because the message is not his, and the buyer gets
  // 409 because 240 seconds have gone by. The dealer's attempt comes first, while age cannot yet
  // be the reason.
  const recall = (who: Client) => who('PUT /common/messages/:id/recall', { id: question!.id })
  await expect(recall(dealer)).rejects.toMatchObject({ code: 65 })
  world.pass(240)
  await expect(recall(buyer)).rejects.toMatchObject({ code: 409 })
})

test('all windows of a reader hear when there is less to read, and only then', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, say, history } = await startTalk(world)
  // The server has to be ready before injectWS can open a socket on it.
  await world.server.ready()
  const { token } = await dealer('POST /common/auth/refresh-bootstrap', {})
  const socket = await world.server.injectWS(`/api/ws?token=${token}`)
  const events: string[] = []
  socket.on('message', (data: Buffer) => events.push(String(data)))
  // Carries data, whereas the event for less to read has a type alone. As toEqual compares whole
  // objects, neither of the two can pass for the other in the list below.
  const news = {
    type: 'new_message',
    data: { conversationId: id, unreadCount: expect.any(Number) },
  }

  // Comes after the socket is open, so that the change is heard there: it accounts for the first
  // event expected below, the one without data.
  await dealer('PUT /user/notifications/read-all', {})
  await say(buyer, 'One')
  const [newest] = await history(dealer)
  const read = { conversationId: id, lastReadMessageId: newest!.id }
  // Six calls in two rounds, yet just one event is expected between the news of 'One' and that of
  // 'Two'. Repeating a call that leaves nothing less to read must stay silent.
  for (let times = 0; times < 2; times++) {
    await dealer('PUT /user/messages/read', read)
    await dealer('PUT /user/notifications/read-all', {})
    await dealer('DELETE /common/messages/:id', { id: newest!.id })
  }
  await say(buyer, 'Two')
  // 'Two' is still unread here, so removing the conversation lowers the count and brings the last
  // event. Had it been read before, there would be nothing to tell.
  await dealer('DELETE /user/conversations/:id', { id })
  const less = { type: 'new_message' }
  await expect
    .poll(() => events.map((event) => JSON.parse(event)))
    .toEqual([less, news, less, news, less])
  socket.terminate()
})

test('a conversation names only a car that its buyer may see or has ordered', async () => {
  const world = await startWorld()
  const { id, buyer, dealer } = await startTalk(world)
  const { userId: dealerUserId } = await dealer('GET /common/auth/me')
  const { userId: buyerId } = await buyer('GET /common/auth/me')
  const { db } = world.backend
  const hidden = 1003
  // Asks about a car in the existing conversation and returns the car that the conversation names
  // afterwards. The id is checked each time, since a second conversation between the same two
  // people would make the answer meaningless.
  const carAskedFor = async (vehicleId: number) => {
    const asked = { vehicleId, dealerUserId }
    expect(await buyer('POST /common/im/conversation/init', asked)).toMatchObject({
      conversationId: id,
    })
    const { list } = await buyer('GET /common/conversations', { pageSize: 100 })
    return list.find((each) => each.id === id)!.vehicleId
  }
  // Three ways for a car to be out of the buyer's sight. The last one sets the audit status back
  // to 1, so that the missing dealer alone hides it. Asking does not fail in these cases; the
  // conversation just keeps naming 1002.
  for (const state of [
    { auditStatus: 0 },
    { auditStatus: -1 },
    { auditStatus: 1, dealerId: null },
  ]) {
    db.update('vehicles', hidden, state)
    expect(await carAskedFor(hidden)).toBe(1002)
  }
  // The car is still in the last hidden state, without a dealer. Only the order is new, so it must
  // be what lets the conversation name the car.
  db.insert('orders', { vehicleId: hidden, buyerId })
  expect(await carAskedFor(hidden)).toBe(hidden)
})

test('questions about an order reach somebody who may see it', async () => {
  const { backend, signIn } = await startWorld()
  const { db } = backend
  const buyer = signIn('omar@example.com')
  const idOf = async (phone: string) => (await signIn(phone)('GET /common/auth/me')).userId
  const [owner, publisher] = [await idOf('13800000001'), await idOf('13800000101')]
  const { userId: buyerId } = await buyer('GET /common/auth/me')
  const vehicleId = db.insert('vehicles', { publisherId: publisher, auditStatus: 1 })
  // Starts the conversation anew with dealerUserId 0, which leaves the choice of the person to the
  // backend, and then looks up who was chosen. It has to be called again after each change of
  // order or permissions.
  const whoAnswers = async () => {
    const asked = { vehicleId, dealerUserId: 0 }
    const { conversationId } = await buyer('POST /common/im/conversation/init', asked)
    const { list } = await buyer('GET /common/conversations', { pageSize: 100 })
    return list.find(({ id }) => id === conversationId)!.dealerUserId
  }

  // Without order_manage the publisher answers as long as there is no running order. A paid order
  // moves the questions to the owner, a cancelled one moves them back, and with order_manage the
  // publisher keeps them even when the order is paid.
  db.update('users', publisher, { permissions: ['publish'] })
  expect(await whoAnswers()).toBe(publisher)
  const order = db.insert('orders', { vehicleId, buyerId, status: 'PAID' })
  expect(await whoAnswers()).toBe(owner)
  db.update('orders', order, { status: 'CANCELLED' })
  expect(await whoAnswers()).toBe(publisher)
  db.update('orders', order, { status: 'PAID' })
  db.update('users', publisher, { permissions: ['order_manage'] })
  expect(await whoAnswers()).toBe(publisher)

  // A shop that closes takes its staff along.
  const members = db.all<{ id: number }>(
    `select users.id from users join users as main using (dealerId) where main.id = :owner`,
    { owner },
  )
  // The query joins on the shop, so the owner's own row is among the members and is deleted too.
  // The ids were read before the first deletion, so the loop does not depend on what deleting does
  // to the rows.
  for (const { id } of members) deleteUser(backend, id)
  await expect(whoAnswers()).rejects.toMatchObject({ message: 'This account no longer exists' })
})

test('who is blocked cannot write or call, until the block is lifted', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, say } = await startTalk(world)
  await say(buyer, 'Hello')
  const { userId: targetUserId } = await buyer('GET /common/auth/me')
  await dealer('POST /common/im/blacklist', { targetUserId })

  const refused = { message: 'This user does not accept your messages' }
  await expect(say(buyer, 'Hello?')).rejects.toMatchObject(refused)
  // Calls travel as messages, so the block has to stop them as well, with the same words. The
  // promise is awaited in the next statement.
  const ring = buyer('POST /user/conversations/:id/messages', { id }, signal('invite'))
  await expect(ring).rejects.toMatchObject(refused)
  // The block works in one direction: whoever set it may go on writing.
  await say(dealer, '我还是可以写')
  const [entry] = (await dealer('GET /common/im/blacklist')).list
  expect(entry).toMatchObject({ userId: targetUserId, conversationId: id })
  const { list } = await dealer('GET /user/conversations')
  expect(list[0]).toMatchObject({ id, isBlocked: true, blockedUserId: targetUserId })

  await dealer('DELETE /common/im/blacklist/:userId', { userId: targetUserId })
  await say(buyer, 'Thanks')
})

test('staff that was switched off or has left gets no messages, and the buyer reads whom to ask', async () => {
  const { signIn } = await startWorld()
  const [buyer, owner] = [signIn('omar@example.com'), signIn('13800000001')]
  const [member] = (await owner('GET /user/dealer/sub-accounts')).list
  const { id: dealerUserId, permissions } = member!
  const { conversationId: id } = await buyer('POST /common/im/conversation/init', {
    ...{ vehicleId: 0, dealerUserId },
  })
  const write = () =>
    buyer('POST /user/conversations/:id/messages', { id }, says('My address is wrong'))
  // Sends the permissions back as they were read, so that nothing but the status changes between
  // the steps.
  const setStatus = (status: 0 | 1) =>
    owner('PUT /user/dealer/sub-accounts/:id', { id: dealerUserId }, { permissions, status })
  // First switched off, then on again, then deleted. The write in between shows that the refusal
  // ends with the status, and that the later one comes from the deletion. Both refusals must point
  // the buyer to the shop, but they give different reasons.
  await setStatus(0)
  await expect(write()).rejects.toMatchObject({
    message: expect.stringMatching(/^Hangzhou Lantu Auto · .+ contact the shop/),
  })
  await setStatus(1)
  await write()
  await owner('DELETE /user/dealer/sub-accounts/:id', { id: dealerUserId })
  await expect(write()).rejects.toMatchObject({
    message: expect.stringMatching(/left the shop.+ contact the shop/),
  })
  // The conversation outlives the account. Its title keeps the shop's name and replaces only the
  // person's, so the buyer still knows where to ask.
  const { list } = await buyer('GET /user/conversations')
  expect(list.find((talk) => talk.id === id)!.otherUserName).toBe(
    'Hangzhou Lantu Auto · Deleted account',
  )
})

test('a shop whose owner was blocked is found among the blocked by the name that the chat has', async () => {
  const world = await startWorld()
  const { buyer, say } = await startTalk(world)
  await say(buyer, 'Hello')
  const [talk] = (await buyer('GET /user/conversations')).list
  // The id comes from the conversation itself, so the account blocked is the one that the chat
  // shows. The entry must then carry the same name and picture as the chat, or the buyer would not
  // recognise whom to unblock.
  await buyer('POST /common/im/blacklist', { targetUserId: talk!.dealerUserId })
  const [blocked] = (await buyer('GET /common/im/blacklist')).list
  expect(blocked).toMatchObject({ nickname: talk!.otherUserName, avatar: talk!.otherUserAvatar })
})

test('a simulated dealer says nothing more to a buyer who has blocked him, and nothing fails', async () => {
  // Set before the world starts, so that errors logged during the start count too. The spy still
  // passes calls on to the console.
  const failures = vi.spyOn(console, 'error')
  const world = await startWorld()
  const { buyer, say, history } = await startTalk(world)
  await say(buyer, 'Please call me')
  // Gives the simulated dealer time to react; whatever he has said by then goes into length. The
  // message after that is the one extra entry allowed: in the 60 seconds following the block he
  // must add nothing, neither an answer nor a call.
  world.pass(7)
  const { length } = await history(buyer)
  await say(buyer, 'No, do not')
  const [talk] = (await buyer('GET /user/conversations')).list
  await buyer('POST /common/im/blacklist', { targetUserId: talk!.dealerUserId })
  world.pass(60)
  expect(await history(buyer)).toHaveLength(length + 1)
  expect(failures).not.toHaveBeenCalled()
})

test('a buyer who comes from a car writes below its card, and whoever writes nothing sends nothing', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, say, history, unread } = await startTalk(world)
  // Nobody else answers for him.
  world.backend.db.run('update users set isSample = 0')
  // Reopens the same conversation from the page of a car. This alone sends nothing; the card
  // appears only once the buyer writes.
  const comeFrom = (vehicleId: number) =>
    buyer('POST /common/im/conversation/init', { vehicleId, dealerUserId: 0 })
  const { list: cars } = await dealer('GET /user/dealer/vehicles', { status: 1 })
  const other = cars.find((car) => car.id !== 1002)!.id
  /** Cars by their number, and what was said, the oldest first. */
  const talk = async () =>
    (await history(dealer))
      .map(({ msgType, content }) => (msgType === 'card' ? JSON.parse(content).vehicleId : content))
      .reverse()

  // An invite, a card and a text reach the dealer after this, but the count grows by 1: neither
  // the ringing nor the card counts as something to read.
  const before = await unread(dealer)
  await buyer('POST /user/conversations/:id/messages', { id }, signal('invite'))
  await say(buyer, 'I offer 280')
  expect(await unread(dealer)).toBe(before + 1)
  await say(buyer, 'Hello?')
  // Looks at another car and returns to 1002 before writing. As the last card sent is that of
  // 1002, 'Still there?' gets no new one.
  await comeFrom(other)
  await comeFrom(1002)
  await say(buyer, 'Still there?')
  // The dealer writes first after this visit, and his message brings no card. The card of the
  // other car waits for the buyer's own next message.
  await comeFrom(other)
  await say(dealer, '在的')
  await say(buyer, 'And this one for 285?')
  await comeFrom(1002)
  // One second more than an hour after the buyer came from 1002. The visit no longer counts by
  // then, so 'Good morning' stands without a card although the last card shows the other car.
  world.pass(3601)
  await say(buyer, 'Good morning')
  // The slice drops the call invite, which came before anything was written and has no card above
  // it.
  expect((await talk()).slice(1)).toEqual([
    ...[1002, 'I offer 280', 'Hello?', 'Still there?'],
    ...['在的', other, 'And this one for 285?', 'Good morning'],
  ])
})

test('a merchant who is asked about a car by another one does not send its card himself', async () => {
  const { signIn } = await startWorld()
  const [seller, asker] = [signIn('13800000007'), signIn('13800000002')]
  const userIdOf = async (client: Client) => (await client('GET /common/auth/me')).userId
  const contact = async (client: Client, other: Client, vehicleId: number) =>
    client('POST /common/im/conversation/init', { vehicleId, dealerUserId: await userIdOf(other) })
  // The two talk since the seller has once been a buyer.
  const { conversationId: id } = await contact(seller, asker, 0)
  // The roles are reversed, yet the same conversation is found and not a second one made. The car
  // asked about is now noted there, although the asker has written nothing.
  expect(await contact(asker, seller, 1006)).toEqual({ conversationId: id, isNew: false })
  // The seller writes first. The list must hold his text alone, as toMatchObject also compares the
  // length of arrays; a card sent in his name would make it two.
  await seller('POST /user/conversations/:id/messages', { id }, says('您好'))
  const { list } = await asker('GET /user/conversations/:id/messages', { id })
  expect(list).toMatchObject([{ content: '您好' }])
})

test('a deleted conversation is gone for one side, and returns with what is new', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, say, history } = await startTalk(world)
  await say(buyer, 'One')
  await say(dealer, '二')
  // Removes the dealer's answer, the newest of three entries, on the buyer's side only. The dealer
  // still counts three further down, even after the buyer has deleted the whole conversation.
  await buyer('DELETE /common/messages/:id', { id: (await history(buyer))[0]!.id })
  // The card of the car that he has asked about, and what he has said.
  expect(await history(buyer)).toHaveLength(2)
  await buyer('DELETE /user/conversations/:id', { id })
  expect((await buyer('GET /user/conversations')).list.map((each) => each.id)).not.toContain(id)
  expect(await history(dealer)).toHaveLength(3)
  // A new message brings the conversation back for the buyer, but not what he had deleted: the
  // history starts with this message.
  await say(dealer, '三')
  expect((await history(buyer)).map(({ content }) => content)).toEqual(['三'])
})

test('strangers get nothing of a conversation, and the shop’s own account reads what its staff writes', async () => {
  const world = await startWorld()
  const { id, buyer, say, history } = await startTalk(world)
  await say(buyer, 'Between us')
  const [message] = await history(buyer)
  const stranger = world.signIn('timur@example.com')
  const rival = world.signIn('13800000001')
  // Kept as functions so that each request starts only when its turn comes and its rejection is
  // awaited at once.
  for (const attempt of [
    () => history(stranger),
    () => say(stranger, 'Hello'),
    () => stranger('DELETE /user/conversations/:id', { id }),
    () => stranger('DELETE /common/messages/:id', { id: message!.id }),
    () => stranger('PUT /common/messages/:id/recall', { id: message!.id }),
    () => rival('GET /user/dealer/conversations/:id/messages', { id }),
  ])
    await expect(attempt()).rejects.toMatchObject({ code: 65 })
  // Unlike the attempts above, this one is not refused. It must simply have no effect, which the
  // unread mark of the message shows.
  await stranger('PUT /user/messages/read', { conversationId: id, lastReadMessageId: message!.id })
  expect((await history(buyer))[0]!.isRead).toBe(0)

  // Shop 1 has staff of its own.
  const all = await rival('GET /user/dealer/conversations/all', { pageSize: 100 })
  const { userId } = await rival('GET /common/auth/me')
  // Leaves out the owner's own talks, so that what remains can be read only because the shop's
  // account may read along with its staff.
  const ofStaff = all.list.filter(({ dealerUserId }) => dealerUserId !== userId)
  const staffs = ofStaff[0]!
  // What the staff says is not what the reader says.
  expect(ofStaff.map(({ lastMessage }) => lastMessage).join()).not.toContain('You:')
  const read = await rival('GET /user/dealer/conversations/:id/messages', { id: staffs.id })
  expect(read.total).toBeGreaterThan(0)
  await expect(say(rival, 'x')).rejects.toMatchObject({ code: 65 })
  const staff = world.signIn('13800000101')
  await expect(staff('GET /user/dealer/conversations/all')).rejects.toMatchObject({ code: 403 })

  // Whoever reads along sees at once what is said.
  await world.server.ready()
  // The token belongs to the owner, while the message below is written by a member of staff. The
  // event therefore proves that the one who reads along is told too.
  const { token } = await rival('POST /common/auth/refresh-bootstrap', {})
  const socket = await world.server.injectWS(`/api/ws?token=${token}`)
  const events: string[] = []
  socket.on('message', (data: Buffer) => events.push(String(data)))
  await staff('POST /user/conversations/:id/messages', { id: staffs.id }, says('您好'))
  // The comma closes the number: without it, conversation 5 would also be found in an event about
  // 57. It relies on another field following conversationId in the event.
  await expect.poll(() => events.join()).toContain(`"conversationId":${staffs.id},`)
  socket.terminate()
})

test('the talk of the first buyer holds every kind of message, and its files open', async () => {
  const { server, signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  const [talk] = (await buyer('GET /user/conversations')).list
  const params = { id: talk!.id }
  const { list } = await buyer('GET /user/conversations/:id/messages', params, { pageSize: 200 })
  const kinds = ['text', 'image', 'video', 'audio', 'file', 'call']
  const cards = ['card', 'service_card', 'order_card', 'contract_card']
  // Comparing sets makes the test fail for a missing kind as well as for an unexpected one,
  // however often each occurs.
  expect(new Set(list.map(({ msgType }) => msgType))).toEqual(new Set([...kinds, ...cards]))
  expect(list.filter(({ isRecalled }) => isRecalled)).toHaveLength(1)

  // The callback is async, so flatMap receives promises and cannot flatten the empty arrays inside
  // them. That is done by flat() after Promise.all, which drops the messages without a file.
  const types = list.flatMap(async ({ fileUrl }) =>
    fileUrl ? (await server.inject(fileUrl)).headers['content-type'] : [],
  )
  const pictures = ['image/webp', 'video/webm', 'audio/mpeg', 'application/pdf']
  expect(new Set((await Promise.all(types)).flat())).toEqual(new Set(pictures))
})

test('a car’s card shows each reader the car in their language', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, history } = await startTalk(world)
  // The sender gives just the id. The snapshot with brand, year and price is filled in by the
  // backend, so a sender does not decide what the card says about the car.
  const card = says('{"vehicleId":1002}', { msgType: 'card' })
  await dealer('POST /user/conversations/:id/messages', { id }, card)
  const { vehicleId, snapshot } = JSON.parse((await history(buyer))[0]!.content)
  expect(vehicleId).toBe(1002)
  expect(snapshot).toMatchObject({ brandName: 'Zeekr', year: 2022, price: 134200 })
  expect(snapshot.titleEn).toContain('Zeekr 001')
  const unknown = says('{"orderId":99}', { msgType: 'order_card' })
  await expect(
    buyer('POST /user/conversations/:id/messages', { id }, unknown),
  ).rejects.toMatchObject({ code: 65 })
})

test('a simulated dealer answers in Chinese, which the assistant translates, and takes calls', async () => {
  const world = await startWorld()
  const { id, buyer, say, history } = await startTalk(world)
  await say(buyer, 'How long is delivery to Vladivostok?')
  world.pass(10)
  const [answer] = await history(buyer)
  expect(answer!.content).toContain('符拉迪沃斯托克')
  // The hint is stored as a JSON string of its own, beside the Chinese content, and has to be
  // parsed before its fields can be compared.
  expect(JSON.parse(answer!.aiHint)).toMatchObject({
    detected_lang: 'zh',
    translation: expect.stringContaining('14 days to Vladivostok'),
    suggestions: [expect.any(String), expect.any(String)],
  })

  await buyer('POST /user/conversations/:id/messages', { id }, signal('invite'))
  world.pass(10)
  expect(JSON.parse((await history(buyer))[0]!.content)).toMatchObject({ action: 'accept' })
  await buyer('POST /user/conversations/:id/messages', { id }, signal('hangup', 6))
  // Leaves plenty of time for a late reaction. The three call messages are the invite, the accept
  // and the hangup; a simulated dealer who still acted on the finished call would add a fourth.
  world.pass(120)
  const callMessages = async () =>
    (await history(buyer)).filter(({ msgType }) => msgType === 'call')
  expect(await callMessages()).toHaveLength(3)

  // Now the dealer rings. The buyer never accepts, so within 90 seconds the invite is followed by
  // a hangup with duration 0; the newest comes first in the comparison.
  await say(buyer, 'Can you call me?')
  world.pass(90)
  // Nobody picks up.
  expect(
    (await callMessages()).slice(0, 2).map(({ content }) => JSON.parse(content)),
  ).toMatchObject([
    { action: 'hangup', duration: 0 },
    { action: 'invite', callType: 'audio' },
  ])
})

test('a simulated dealer promises no car that another buyer has ordered, and none where no car was named', async () => {
  const world = await startWorld()
  const { buyer, say, history } = await startTalk(world)
  // Returns the translation, so that the answers can be checked in English. The 10 seconds must
  // pass before reading, or the newest message would still be the question itself.
  const asks = async (question: string) => {
    await say(buyer, question)
    world.pass(10)
    return JSON.parse((await history(buyer))[0]!.aiHint).translation
  }
  expect(await asks('Hello')).toContain('The car is here')
  // The state of the car is changed between two questions of the same talk, so each answer has to
  // look it up anew. With vehicleId 0 the conversation names no car, and the dealer may promise
  // nothing.
  world.backend.db.update('vehicles', 1002, { lockedBy: 1 })
  expect(await asks('Is it still available?')).toContain('not available at the moment')
  world.backend.db.run('update conversations set vehicleId = 0')
  expect(await asks('Can you hold it?')).toContain('I will check with a colleague')
})

test('a dealer’s answer counts from the question that it answers, not from the thanks of the day before', async () => {
  const world = await startWorld()
  const { id, buyer, dealer, say } = await startTalk(world)
  const { db } = world.backend
  // Nobody else answers for him.
  db.run('update users set isSample = 0')
  // Reads the message written last in the whole table, so it must be called right after the
  // dealer's message.
  const waited = () => db.one('select replySeconds from messages order by id desc limit 1')
  await say(buyer, 'Thank you!')
  world.pass(24 * 3600)
  await say(buyer, 'Is it still there?')
  world.pass(3600)
  await say(buyer, 'Hello?')
  world.pass(20)
  await say(dealer, '在的')
  // Counted from 'Is it still there?': 3600 + 20 = 3620. From 'Hello?' it would be 20, and from
  // the thanks of the day before 90020. A second message in a row answers nothing, hence null.
  expect(waited()).toEqual({ replySeconds: 3620 })
  await say(dealer, '您请说')
  expect(waited()).toEqual({ replySeconds: null })

  // To ring is the answer; neither the end of the call, whoever tells of it, nor what is written then is another one.
  const answers = () =>
    db.all('select replySeconds from messages where conversationId = :id and replySeconds >= 0', {
      id,
    })
  const send = (who: Client, ...told: Parameters<typeof signal>) =>
    who('POST /user/conversations/:id/messages', { id }, signal(...told))
  // Three ways for the call to end: the dealer gives up, the buyer rejects and the dealer's side
  // hangs up, or the buyer reports a call that took place. In each round only the invite, 30
  // seconds after the question, may add an entry.
  for (const ending of [
    () => send(dealer, 'hangup'),
    () => send(buyer, 'reject').then(() => send(dealer, 'hangup')),
    () => send(buyer, 'hangup', 75),
  ]) {
    const before = answers()
    await say(buyer, 'Can you call me?')
    world.pass(30)
    await send(dealer, 'invite')
    await ending()
    await say(dealer, '再联系')
    expect(answers()).toEqual([...before, { replySeconds: 30 }])
  }
})

test('what simulated people were doing when the backend stopped for days makes no long call and no slow answer', async () => {
  const world = await startWorld()
  const { id, buyer, say, history } = await startTalk(world)
  const { clock, db } = world.backend
  // Jumps two days in one step, as if nothing had run meanwhile, and then lets 60 seconds pass so
  // that overdue work is done. The clock counts in milliseconds, world.pass in seconds.
  const startAgainLater = () => {
    clock.moveTo!(clock.now() + 2 * 24 * 3_600_000)
    world.pass(60)
  }
  await say(buyer, 'How long is delivery to Vladivostok?')
  startAgainLater()
  expect((await history(buyer))[0]!.content).toContain('符拉迪沃斯托克')
  // The bare column as a condition skips rows where it is null or 0, so any row found would be an
  // answer with a counted delay. The late answer is still given, but not measured.
  const counted = 'select 1 from messages where conversationId = :id and replySeconds'
  expect(db.all(counted, { id })).toEqual([])

  const ring = () => buyer('POST /user/conversations/:id/messages', { id }, signal('invite'))
  const lastSignal = async () => JSON.parse((await history(buyer))[0]!.content)
  // The 10 seconds let the dealer accept before the stop. The call must then end with a duration
  // of 45 and not with two days.
  await ring()
  world.pass(10)
  startAgainLater()
  expect(await lastSignal()).toMatchObject({ action: 'hangup', duration: 45 })
  // This time the stop comes before anyone has picked up. Nobody may accept after two days, so the
  // invite remains the last signal.
  await ring()
  startAgainLater()
  expect(await lastSignal()).toMatchObject({ action: 'invite' })
})

test('a call that was missed is unread, one that was answered is not', async () => {
  const { id, buyer, dealer, unread } = await startTalk(await startWorld())
  const before = await unread(dealer)
  // Pairs of duration and expected growth. A hangup after 6 adds nothing, one after 0 adds 1. Both
  // are measured against the same starting count, which works because the first leaves it
  // unchanged.
  for (const [duration, more] of [
    [6, 0],
    [0, 1],
  ] as const) {
    await buyer('POST /user/conversations/:id/messages', { id }, signal('hangup', duration))
    expect(await unread(dealer)).toBe(before + more)
  }
})

test('a dealer who comes in hears of it from a buyer, who rings in the end', async () => {
  const world = await startWorld()
  const { signIn, server, pass } = world
  await server.ready()
  const dealer = signIn('13800000021', 'zh')
  const { token } = await dealer('POST /common/auth/refresh-bootstrap', {})
  const socket = await server.injectWS(`/api/ws?token=${token}`)
  const events: { type: string; data: { conversationId: number } }[] = []
  socket.on('message', (data: Buffer) => events.push(JSON.parse(String(data))))

  // Nobody in the test has written anything: the message comes from a simulated buyer who reacts
  // to the dealer being there. His conversation is known only from the event.
  pass(30)
  await expect.poll(() => events.map(({ type }) => type)).toContain('new_message')
  const id = events[0]!.data.conversationId
  // The buyer needs answers to go on, and time after each of them. After three rounds he must have
  // rung.
  for (let answer = 0; answer < 3; answer++) {
    await dealer('POST /user/conversations/:id/messages', { id }, says('您好'))
    pass(20)
  }
  await expect.poll(() => events.map(({ type }) => type)).toContain('call_invite')
  socket.terminate()
})

test('a call that waits also rings for whoever opens the app meanwhile, until it is answered or given up', async () => {
  const world = await startWorld()
  const { id, buyer, dealer } = await startTalk(world)
  await world.server.ready()
  const { token } = await dealer('POST /common/auth/refresh-bootstrap', {})
  // Opens a new socket, as an app does at its start, and tells whether a call rang on it. The
  // listener is attached in onInit, before the connection is open, because events sent right at
  // the start would otherwise be missed.
  const ringsAtStart = async () => {
    const events: string[] = []
    const socket = await world.server.injectWS(
      `/api/ws?token=${token}`,
      {},
      { onInit: (opening) => opening.on('message', (data: Buffer) => events.push(String(data))) },
    )
    // Comes after all that the start has brought.
    await buyer('POST /user/conversations/:id/messages', { id }, says('?'))
    await expect.poll(() => events.join()).toContain('new_message')
    socket.terminate()
    return events.join().includes('call_invite')
  }
  await buyer('POST /user/conversations/:id/messages', { id }, signal('invite'))
  expect(await ringsAtStart()).toBe(true)
  // Ends the waiting call. The next socket must stay silent about it, which the text sent as a
  // marker makes certain without waiting for a fixed time.
  await buyer('POST /user/conversations/:id/messages', { id }, signal('hangup'))
  expect(await ringsAtStart()).toBe(false)
})
