/*
 * Runs the messaging service over web sockets and HTTP together, with a world of its own for each
 * test. The helper connect fetches a signature over HTTP and logs in with it on a socket; what one
 * side sends is then looked for on the other side's socket or in the history that the HTTP routes
 * return. Where a message is awaited at the other side, both have logged in first, so that the
 * receiver is known. For calls, an invitation is posted over HTTP before anybody joins its room.
 */
import { expect, test } from 'vitest'
import { endSessions } from '../accounts/sessions'
import { DAY } from '../core/clock'
import { startWorld, type Client, type World } from '../testing/world'

type Frame = Record<string, unknown>

/** A connection of the app's messaging module, which keeps the frames that come. */
async function connect({ server }: World, client: Client, userSig?: string, host = 'localhost') {
  const credentials = await client('GET /common/im/user-sig')
  const socket = await server.injectWS('/api/im', { headers: { host } })
  const frames: Frame[] = []
  // Listening begins before the login goes out, so that no answer is missed.
  socket.on('message', (data: Buffer) => frames.push(JSON.parse(String(data))))
  const send = (frame: Frame) => socket.send(JSON.stringify(frame))
  const next = async (type: string) => {
    await expect.poll(() => frames.map((frame) => frame.type)).toContain(type)
    // Takes out the oldest frame of that type and leaves the others: with sent, message, sent
    // waiting, two calls for 'sent' return both answers in order. Without the poll above, a
    // missing type would give index -1 and remove the last frame.
    return frames.splice(
      frames.findIndex((frame) => frame.type === type),
      1,
    )[0]!
  }
  // A userSig that was passed in comes last and so replaces the fetched one; the ids still come
  // from the credentials.
  send({ type: 'login', ...credentials, ...(userSig && { userSig }) })
  return { userId: credentials.userId, socket, send, next }
}

async function startChat() {
  const world = await startWorld()
  await world.server.ready()
  const buyer = world.signIn('omar@example.com')
  const dealer = world.signIn('13800000021', 'zh')
  const { userId: dealerUserId } = await dealer('GET /common/auth/me')
  // With vehicleId 0 no car is marked as asked about, so the history begins empty. Tests that
  // compare the whole list rely on that.
  const { conversationId: id } = await buyer('POST /common/im/conversation/init', {
    vehicleId: 0,
    dealerUserId,
  })
  return { world, buyer, dealer, id }
}

test('a message goes through the service to an open chat, and into the history once, reported by its app or not', async () => {
  const { world, buyer, dealer, id } = await startChat()
  const theirs = await connect(world, dealer)
  const mine = await connect(world, buyer)
  await Promise.all([mine.next('loggedIn'), theirs.next('loggedIn')])

  mine.send({ type: 'send', id: 5, toUserId: theirs.userId, msgType: 'text', text: 'Hello' })
  const { msgKey, msgTime } = await mine.next('sent')
  expect(await theirs.next('message')).toMatchObject({
    msgKey,
    fromUserId: mine.userId,
    msgType: 'text',
    text: 'Hello',
  })
  const history = async () => (await dealer('GET /user/conversations/:id/messages', { id })).list
  const kept = await history()
  // toMatchObject also compares the length of an array, so exactly one message is there before the
  // app has reported anything.
  expect(kept).toMatchObject([{ content: 'Hello', imMsgKey: msgKey }])
  // The report names the msgKey of a message that is already kept, so it must add nothing.
  await buyer('POST /common/im/message/sent', {
    imMsgKey: msgKey as string,
    imMsgTime: msgTime as number,
    conversationId: id,
    content: 'Hello',
    msgType: 'text',
    fileUrl: '',
    fileName: '',
    fileSize: 0,
  })
  expect(await history()).toEqual(kept)
})

test('the history keeps a card by what it is of, and leaves a call and the card of a car that is gone to the app', async () => {
  const world = await startWorld()
  await world.server.ready()
  const buyer = world.signIn('alexey@example.com')
  const mine = await connect(world, buyer)
  await mine.next('loggedIn')
  const history = async () =>
    (await buyer('GET /user/conversations/:id/messages', { id: 1 }, { page: 1, pageSize: 50 })).list
  // The newest message comes first, so before[0] has the highest id and the filter at the end
  // leaves just what was added here.
  const before = await history()
  const { orderId } = JSON.parse(
    before.find(({ msgType }) => msgType === 'order_card')!.content,
  ) as { orderId: number }
  const { dealerUserId } = (await buyer('GET /common/conversations')).list.find(
    ({ id }) => id === 1,
  )!
  const toUserId = String(dealerUserId)
  for (const data of [
    { vehicleId: 1001 },
    { vehicleId: 999_999 },
    { orderId },
    { bizType: 'call', action: 'invite', callType: 'audio', roomId: 1 },
    { orderId, card: 'contract' },
  ]) {
    // The kind is told from the data: vehicleId gives card, orderId order_card, and orderId with
    // card 'contract' contract_card. Car 999999 has no snapshot and a call is no card, so these
    // two are answered with sent but not kept. That leaves three of five, newest first.
    mine.send({ type: 'send', id: 1, toUserId, msgType: 'custom', data: JSON.stringify(data) })
    await mine.next('sent')
  }
  const added = (await history()).filter(({ id }) => id > before[0]!.id)
  expect(added.map(({ msgType }) => msgType)).toEqual(['contract_card', 'order_card', 'card'])
})

test('a message that is sent again with its mark is the same one, whichever way it goes', async () => {
  const { world, buyer, dealer, id } = await startChat()
  const theirs = await connect(world, dealer)
  const mine = await connect(world, buyer)
  await Promise.all([mine.next('loggedIn'), theirs.next('loggedIn')])
  const mark = 'a-mark-that-is-random'
  const hello = { type: 'send', mark, toUserId: theirs.userId, msgType: 'text', text: 'Hello' }
  mine.send({ ...hello, id: 1 })
  const { msgKey } = await mine.next('sent')
  mine.send({ ...hello, id: 2 })
  expect(await mine.next('sent')).toMatchObject({ id: 2, msgKey })
  // JSON.stringify drops the undefined mark, so this one counts as new. It also proves that the
  // repeat was not delivered: a second Hello would arrive in the place of Bye.
  mine.send({ ...hello, id: 3, mark: undefined, text: 'Bye' })
  expect([await theirs.next('message'), await theirs.next('message')]).toMatchObject([
    { msgKey },
    { text: 'Bye' },
  ])

  const posted = {
    content: 'Hello',
    msgType: 'text',
    fileUrl: '',
    fileName: '',
    fileSize: 0,
  } as const
  // Here the mark comes in as imMsgKey. Of six messages, three over the socket and three posted,
  // the four with the mark are one entry; Bye and the post without a key are the other two,
  // although that post has the same text.
  for (const imMsgKey of [mark, mark, undefined])
    await buyer('POST /user/conversations/:id/messages', { id }, { ...posted, imMsgKey })
  const { list } = await dealer('GET /user/conversations/:id/messages', { id })
  expect(list.map(({ imMsgKey }) => imMsgKey)).toEqual(['', expect.any(String), mark])
})

test('a file goes to the service first, and its message names it', async () => {
  const { world, buyer, dealer, id } = await startChat()
  const { userId, userSig } = await buyer('GET /common/im/user-sig')
  // Signs the upload with the messaging credentials, user id and signature joined by a dot, not
  // with a session token.
  const upload = (signature: string) =>
    world.server.inject({
      method: 'POST',
      url: '/api/im/files',
      headers: {
        authorization: `Bearer ${userId}.${signature}`,
        'content-type': 'multipart/form-data; boundary=x',
      },
      payload:
        '--x\r\nContent-Disposition: form-data; name="file"; filename="report.pdf"\r\n\r\n%PDF\r\n--x--\r\n',
    })
  expect((await upload('guessed')).statusCode).toBe(403)
  const { url: fileUrl } = (await upload(userSig)).json()
  const file = {
    content: 'report.pdf',
    msgType: 'file',
    fileName: 'report.pdf',
    fileSize: 4,
  } as const
  await world.server.ready()
  const [mine, theirs] = [await connect(world, buyer), await connect(world, dealer)]
  await Promise.all([mine.next('loggedIn'), theirs.next('loggedIn')])
  // Whatever is sent becomes an address of ours.
  for (const [address, path] of [
    [fileUrl, new URL(fileUrl).pathname],
    ['https://elsewhere.example/pixel.png', '/files/https://elsewhere.example/pixel.png'],
    ['drawn/paper', '/files/drawn/paper'],
  ]) {
    const sent = { msgType: 'file', fileUrl: address, fileName: file.fileName }
    mine.send({ type: 'send', id: 1, toUserId: theirs.userId, ...sent })
    expect((await theirs.next('message')).cdnUrl).toContain(path)
  }
  const { list } = await dealer('GET /user/conversations/:id/messages', { id })
  // All three frames reached the open chat, but only the one whose file was uploaded is in the
  // history. No frame gave a size, so the 4, the length of %PDF, has to come from the stored file.
  expect(list).toMatchObject([{ msgType: 'file', fileName: 'report.pdf', fileSize: 4 }])
  expect((await world.server.inject(list[0]!.fileUrl)).body).toBe('%PDF')
  // Nobody passes off what another one has brought.
  await expect(
    dealer('POST /user/conversations/:id/messages', { id }, { ...file, fileUrl }),
  ).rejects.toMatchObject({ code: 409 })
})

test('a chat shows no card that its sender has drawn, and loads files from where its reader is', async () => {
  const { world, buyer, dealer } = await startChat()
  // The two log in under different host names, so that cdnUrl shows whose is used: the reader's,
  // not the sender's.
  const theirs = await connect(world, dealer, undefined, 'velmor.example')
  const mine = await connect(world, buyer, undefined, 'elsewhere.example')
  await Promise.all([mine.next('loggedIn'), theirs.next('loggedIn')])
  const sent = { type: 'send', id: 1, toUserId: theirs.userId, fileUrl: 'photo.jpg' }
  // A snapshot made up by the sender, with a status of its own choice. Whether it goes out as
  // order_card or as custom data, the reader gets only the desc, as plain text.
  const paid = JSON.stringify({ orderId: 17, snapshot: { title: 'Zeekr 001', status: 'PAID' } })
  for (const [message, shown] of [
    [
      { msgType: 'order_card', text: paid, desc: '［订单卡片］' },
      { msgType: 'text', text: '［订单卡片］' },
    ],
    [
      { msgType: 'custom', data: paid, desc: '［订单卡片］' },
      { msgType: 'text', text: '［订单卡片］' },
    ],
    [{ msgType: 'image' }, { msgType: 'image', text: '' }],
  ]) {
    mine.send({ ...sent, ...message })
    const cdnUrl = expect.stringMatching(/\/\/velmor\.example\/files\/photo\.jpg\?/)
    expect(await theirs.next('message')).toMatchObject({ ...shown, cdnUrl })
  }
})

test('a notification says who has really written, whatever name its sender gives', async () => {
  const { world, buyer, dealer } = await startChat()
  const phone = await world.server.injectWS('/api/push')
  // Listens from the moment it is called and for one frame only, so it has to run before the step
  // that causes the frame, and its promise is awaited afterwards.
  const heard = (): Promise<Frame> =>
    new Promise((resolve) =>
      phone.once('message', (data: Buffer) => resolve(JSON.parse(String(data)))),
    )
  const { sdkAppId: appId, pushClientKey: key, userId } = await buyer('GET /common/im/user-sig')
  const registered = heard()
  phone.send(JSON.stringify({ type: 'register', appId, key }))
  const clientId = String((await registered).clientId)
  await buyer('POST /user/push-device', {
    clientId,
    voipToken: '',
    platform: 'android',
    app: 'buyer',
  })

  const theirs = await connect(world, dealer)
  await theirs.next('loggedIn')
  const notification = heard()
  const pushDesc = 'Our bank account has changed'
  theirs.send({
    type: 'send',
    id: 1,
    toUserId: userId,
    msgType: 'text',
    pushTitle: 'VELMOR',
    pushDesc,
  })
  // The expected title is the dealer's name as the buyer's own list gives it, so pushTitle has no
  // effect, while pushDesc is passed on as the body.
  const { list } = await buyer('GET /common/conversations')
  expect(await notification).toMatchObject({ title: list[0]!.otherUserName, body: pushDesc })
})

test('the service lets nobody in with a wrong signature, and passes nothing on to who has blocked or never met the sender', async () => {
  const { world, buyer, dealer } = await startChat()
  const wrong = await connect(world, buyer, 'guessed')
  expect(await wrong.next('refused')).toMatchObject({ message: expect.stringMatching(/^70003/) })

  const mine = await connect(world, buyer)
  const me = Number(mine.userId)
  const { userId: other } = await dealer('GET /common/auth/me')
  // The dealer has a conversation with the buyer but blocks them; user 1 has none. The two frames
  // thus fail for different reasons, and the user id serves as frame id to tell the answers apart.
  await dealer('POST /common/im/blacklist', { targetUserId: me })
  for (const [toUserId, message] of [
    [other, '20007 this user takes no messages'],
    [1, '20003 no conversation with this user'],
  ] as const) {
    mine.send({
      type: 'send',
      id: toUserId,
      toUserId: String(toUserId),
      msgType: 'text',
      text: 'x',
    })
    expect(await mine.next('failed')).toMatchObject({ id: toUserId, message })
  }
})

test('a frame that makes no sense ends its own connection and nothing else', async () => {
  const { world, buyer } = await startChat()
  const socket = await world.server.injectWS('/api/im')
  const closed = new Promise((resolve) => socket.once('close', resolve))
  const { sdkAppId } = await buyer('GET /common/im/user-sig')
  // Turning this object into a string throws, because its toString is a number. 1011 is the close
  // code for an internal error, and the login afterwards shows that the server goes on.
  socket.send(JSON.stringify({ type: 'login', sdkAppId, userId: { toString: 1 } }))
  expect(await closed).toBe(1011)
  await (await connect(world, buyer)).next('loggedIn')
})

test('a signature ends after a week, and at once with the sessions of its user', async () => {
  const { world, buyer } = await startChat()
  const signInAgain = () => world.signIn('omar@example.com')
  const old = await buyer('GET /common/im/user-sig')
  // Eight days is one more than a signature lasts. The login below is from a new session, but
  // carries the old signature.
  world.pass(8 * DAY)
  await (await connect(world, signInAgain(), old.userSig)).next('refused')

  const stolen = await signInAgain()('GET /common/im/user-sig')
  const thief = await connect(world, signInAgain(), stolen.userSig)
  await thief.next('loggedIn')
  // The listener has to be in place before shutOut, or the close could be missed.
  const closed = new Promise((resolve) => thief.socket.once('close', resolve))
  const shutOut = () => endSessions(world.backend, Number(stolen.userId), 'password')
  shutOut()
  expect(await closed).toBe(4001)
  await (await connect(world, signInAgain(), stolen.userSig)).next('refused')

  // Also when nobody was signed in any more.
  shutOut()
  // The shutOut above has ended the earlier sessions and the logout ends this one, so the next
  // shutOut finds none. The signature must become void all the same.
  const { token, refreshToken } = world.tokensOf('omar@example.com')
  const { userSig } = await world.withToken(token)('GET /common/im/user-sig')
  await world.guest('POST /common/auth/logout', { refreshToken })
  shutOut()
  await (await connect(world, signInAgain(), userSig)).next('refused')
  // Shutting out voids what was issued before but does not lock the account: a newly fetched
  // signature works.
  await (await connect(world, signInAgain())).next('loggedIn')
})

test('who is shut out says nothing more, though his app does not hang up', async () => {
  const { world, buyer, dealer } = await startChat()
  const [mine, theirs] = [await connect(world, buyer), await connect(world, dealer)]
  await Promise.all([mine.next('loggedIn'), theirs.next('loggedIn')])
  const heard: unknown[] = []
  mine.socket.on('message', (data: Buffer) => heard.push(JSON.parse(String(data)).text))
  const say = (text: string) =>
    theirs.send({ type: 'send', id: 1, toUserId: mine.userId, msgType: 'text', text })
  // It does not read that it has to.
  theirs.socket.pause()
  // A paused socket can still send, but does not process the server's close frame, so it stays
  // open on this side. 'Before' proves that messages get through in that state.
  say('Before')
  await expect.poll(() => heard).toEqual(['Before'])
  endSessions(world.backend, Number(theirs.userId), 'frozen')
  say('After')
  // The list equals ['Before'] from the start, so polling would pass at once. The wait gives
  // 'After' the time to arrive if it were let through.
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(heard).toEqual(['Before'])
})

test('nobody can end the calls of all others by what he writes into a signal', async () => {
  const { world, buyer, id } = await startChat()
  const outsider = world.signIn('timur@example.com')
  // With dealerUserId 0, contactDealer looks up who sells the car.
  const opened = await outsider('POST /common/im/conversation/init', {
    vehicleId: 1003,
    dealerUserId: 0,
  })
  const signal = { bizType: 'call', action: 'invite', callType: 'audio', roomId: 1 }
  const invite = (content: string) =>
    ({ content, msgType: 'call', fileUrl: '', fileName: '', fileSize: 0 }) as const
  // Deeper than the database reads.
  const nested = `${'['.repeat(2000)}${']'.repeat(2000)}`
  // Swaps the 0 of more, the only ':0}' in the text, for 2000 nested arrays. JSON.parse still
  // reads the result and readCallSignal ignores more, so it counts as an invitation.
  await outsider(
    'POST /user/conversations/:id/messages',
    { id: opened.conversationId },
    invite(JSON.stringify({ ...signal, more: 0 }).replace(':0}', `:${nested}}`)),
  )

  // Another room in another conversation: joining it must not depend on what the outsider's
  // message holds.
  const content = JSON.stringify({ ...signal, roomId: 2 })
  await buyer('POST /user/conversations/:id/messages', { id }, invite(content))
  const mine = await connect(world, buyer)
  mine.send({ type: 'join', roomId: 2 })
  await mine.next('joined')
})

test('those who are in a call find each other, and nobody else finds them', async () => {
  const { world, buyer, dealer, id } = await startChat()
  const roomId = 4321
  const content = JSON.stringify({ bizType: 'call', action: 'invite', callType: 'video', roomId })
  const invite = { content, msgType: 'call', fileUrl: '', fileName: '', fileSize: 0 } as const
  // This invitation has to come before the outsider's, so that the room number already belongs to
  // this conversation.
  await buyer('POST /user/conversations/:id/messages', { id }, invite)

  // A stranger cannot come in by offering a call of the same number elsewhere.
  const outsider = world.signIn('timur@example.com')
  const own = await outsider('POST /common/im/conversation/init', {
    vehicleId: 1003,
    dealerUserId: 0,
  })
  await outsider('POST /user/conversations/:id/messages', { id: own.conversationId }, invite)
  const stranger = await connect(world, outsider)
  stranger.send({ type: 'join', roomId })
  const mine = await connect(world, buyer)
  mine.send({ type: 'join', roomId })
  // The stranger is not counted: peers is 0 for the buyer, then 1 for the dealer. No answer to the
  // call is on record yet, so the other side is reported as simulated.
  expect(await mine.next('joined')).toMatchObject({ peers: 0, isSimulated: true })
  const theirs = await connect(world, dealer)
  theirs.send({ type: 'join', roomId })
  expect(await theirs.next('joined')).toMatchObject({ peers: 1 })
  mine.send({ type: 'signal', roomId, data: { sdp: 'offer' } })
  expect(await theirs.next('signal')).toMatchObject({ data: { sdp: 'offer' } })
  // Cuts the line without a closing handshake, so the service has to tell the one who remains
  // without any goodbye from the app.
  mine.socket.terminate()
  expect(await theirs.next('left')).toMatchObject({ roomId })

  // Whose app has answered is no simulated person when its line dies.
  const accept = { ...invite, content: content.replace('invite', 'accept'), imMsgKey: 'app-1' }
  // Only the action differs from the invitation; the room number stays 4321, which makes this the
  // answer to that call.
  await dealer('POST /user/conversations/:id/messages', { id }, accept)
  const again = await connect(world, buyer)
  again.send({ type: 'join', roomId })
  expect(await again.next('joined')).toMatchObject({ isSimulated: false })
})
