/*
 * Follows whole calls between a buyer and a dealer, each in a browser page of their own, from
 * ringing to the record left in the chat. `startPhones` opens both pages, `call` starts ringing
 * from the buyer's chat, and the buttons on either side drive the rest. Sound and picture are
 * judged by what arrives at the other end, and most endings are followed by a check that no device
 * was left on. Where a moment is too short to hit, a test holds an answer, cuts the line or moves
 * a page's clock.
 */
import { expect, test } from 'vitest'
import { buildCallSignal, parseCallSignal } from '../../src/composables/call/call-signal'
import { startApp } from './app'
import {
  ALL,
  call,
  CHAT,
  devicesOn,
  expectSilence,
  isOver,
  lastRecord,
  received,
  SHOP,
  SOUND,
  startPhones,
  watchMedia,
} from './calls'
import { cutNetwork, holdAnswers, restoreNetwork } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, field, isAt, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

test('a buyer and a dealer see and hear each other, whoever calls, and both chats tell of it', async () => {
  const { buyer, dealer } = await startPhones()
  await call(buyer, 'Video call')
  await says(dealer, 'Inviting you to a video call')
  await onTop(dealer).getByText('Alexey Sokolov').waitFor()
  // Who does not want to be seen is not, from the first moment on.
  await button(dealer, 'Camera').click()
  await button(dealer, 'Answer').click()
  await expect.poll(() => received(buyer)).toEqual(SOUND)
  // The buyer getting no picture would also be true of a camera that runs unsent. This makes sure
  // that it was never left on.
  expect(await devicesOn(dealer)).toEqual(['audio'])
  await button(dealer, 'Camera off').click()
  await expect.poll(() => received(buyer)).toEqual(ALL)
  await expect.poll(() => received(dealer)).toEqual(ALL)
  // The name tells the present state, so this tap mutes. The picture has to go on without the
  // sound.
  await button(dealer, 'Mic on').click()
  await expect.poll(() => received(buyer)).toEqual({ sound: false, picture: true })
  await button(dealer, 'Hang up').click()
  await isOver(buyer)
  await expectSilence(buyer, dealer)

  await onTop(dealer).getByText('Message center').click()
  await onTop(dealer).getByText('Alexey Sokolov').locator('visible=true').click()
  // Digits stand here just for calls that were connected, as in "Video call 00:12"; others read
  // "Not connected". The dealer had to open the chat first, while the buyer has been in it all
  // along.
  const record = lastRecord(dealer).getByText(/^Video call \d\d:/)
  await record.waitFor()
  // Both chats must show the same length, so the dealer's text is looked for in the buyer's row
  // instead of being matched by a pattern again.
  await expect.poll(() => lastRecord(buyer).innerText()).toContain(await record.innerText())

  // The record calls back.
  await record.click()
  await button(buyer, 'Answer').click()
  await expect.poll(() => received(dealer)).toEqual(ALL)
  await button(buyer, 'Hang up').click()
  await isOver(dealer)
  await expectSilence(buyer, dealer)
})

test('a call that is declined or given up leaves no microphone on, and the next one is heard', async () => {
  const { buyer, dealer } = await startPhones()
  await call(buyer, 'Voice call')
  await button(dealer, 'Hang up').click()
  await isOver(buyer)
  await lastRecord(buyer).getByText('Voice call Not connected').waitFor()

  // The dealer accepts but cannot get any further until `goOn`. This leaves time for the buyer to
  // hang up while the dealer's side is still connecting.
  const goOn = await holdAnswers(dealer, '**/im/user-sig*')
  await call(buyer, 'Voice call')
  await button(dealer, 'Answer').click()
  // "Hang up" takes the place of "Cancel" once the call is accepted, so waiting for it makes sure
  // that the buyer has heard of the answer before giving up.
  await button(buyer, 'Hang up').waitFor()
  await button(buyer, 'Hang up').click()
  await isOver(dealer)
  // The held answer arrives after the call is over. It must neither bring the call screen back nor
  // turn on a microphone that nobody would turn off.
  goOn()
  await isAt(dealer, SHOP)
  await expectSilence(buyer, dealer)

  await call(buyer, 'Voice call')
  await button(dealer, 'Answer').click()
  await expect.poll(() => received(dealer)).toEqual(SOUND)
  await expect.poll(() => received(buyer)).toEqual(SOUND)
  // Whoever closes the window has hung up.
  await dealer.close()
  await isOver(buyer)
  // The dealer's page is closed and can no longer be asked for its tracks, so the buyer's is the
  // one left to check.
  await expectSilence(buyer)
})

test('whoever calls again is answered there, also when giving up the call before could not be told', async () => {
  const { buyer, dealer } = await startPhones()
  await call(buyer, 'Voice call')
  await button(dealer, 'Answer').waitFor()
  // The first call keeps ringing at the dealer's because its end is never told. Both calls show
  // the same "Answer" button, so the address is what tells them apart.
  const before = dealer.url()
  const messages = '**/conversations/1/messages*'
  // Giving up is told by a message in the conversation, and this makes that message fail. The
  // route has to go before the next call, whose invitation takes the same way.
  await buyer.route(messages, (route) => route.abort())
  await button(buyer, 'Cancel').click()
  await tells(buyer, 'Network error, please try again')
  await buyer.unroute(messages)

  await call(buyer, 'Voice call')
  // Without this wait the tap could answer the first call, at whose other end nobody is left.
  await expect.poll(() => dealer.url()).not.toBe(before)
  await button(dealer, 'Answer').click()
  await expect.poll(() => received(buyer)).toEqual(SOUND)
  await button(buyer, 'Hang up').click()
  await isAt(dealer, SHOP)
  await expectSilence(buyer, dealer)
})

test('a call that nobody answers ends on both sides, whoever gives up first', async () => {
  const { buyer, dealer } = await startPhones()
  // The first round moves the buyer's clock and the second the dealer's. The other page's clock
  // stays about 40 seconds behind, so it has to learn of the end from the phone that gave up.
  for (const phone of [buyer, dealer]) {
    await call(buyer, 'Voice call')
    // The dealer's phone must be ringing before the clock moves, or the second round would skip
    // time in a page that has no call yet.
    await button(dealer, 'Answer').waitFor()
    // The last seconds pass by themselves: a clock that jumps too far is that of a phone which has slept.
    await phone.clock.fastForward(40_000)
    await Promise.all([isOver(buyer), isOver(dealer)])
    await isAt(dealer, SHOP)
    await lastRecord(buyer).getByText('Voice call Not connected').waitFor()
  }
  await expectSilence(buyer, dealer)
})

test('a phone whose clock is an hour off rings for a call that was opened by its address', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, '/pages/common/legal/legal')
  // 3,600,000 ms are one hour. An invitation sent now would look an hour old to a page that
  // trusted its own clock, and an old one should not ring.
  await dealer.clock.install({ time: Date.now() + 3_600_000 })
  // Were the app open, it would ring by itself.
  await dealer.goto('about:blank')

  const buyer = await app.openAs(ALEXEY, CHAT)
  await call(buyer, 'Voice call')
  const messages = () =>
    app.signIn(ALEXEY)('GET /user/conversations/:id/messages', { id: 1 }, { page: 1, pageSize: 1 })
  // The call screen is up before its invitation has reached the server, so the newest message may
  // still be something else. Polling goes on until it parses as a call signal, and the room is
  // read from it after that.
  const signal = async () => parseCallSignal((await messages()).list[0]!.content)
  await expect.poll(signal).toBeTruthy()
  const { roomId } = (await signal())!

  // With the app closed, no invitation was received here. The address has to bring all that the
  // page needs: the kind of call, the room and the conversation.
  await dealer.goto(`${app.url}/#/pages/common/call/call?kind=audio&room=${roomId}&convId=1`)
  await button(dealer, 'Answer').waitFor()
})

test('a call goes on in a small window while the dealer looks something up', async () => {
  const { app, buyer, dealer } = await startPhones()
  const office = await app.openAs(DEALER, SHOP)
  const forgotten = await app.openAs(DEALER, SHOP)
  // `expectSilence` reads what this puts into the page, so a window that is to be checked later
  // needs it. The forgotten one is closed without being asked.
  await watchMedia(office)
  // On a slow line the call is there before the code that takes it.
  await office.route('**/reach-*.js', async (route) => {
    await call(buyer, 'Video call')
    await button(dealer, 'Answer').waitFor()
    await route.continue()
  })
  await office.reload()
  await button(office, 'Answer').waitFor()
  // Closing one window that rings declines nothing.
  await button(forgotten, 'Answer').waitFor()
  await forgotten.close()
  await button(dealer, 'Answer').click()
  // The same dealer's other window has rung as well.
  await isOver(office)
  await expectSilence(office)

  await button(dealer, 'Minimize').click()
  await button(dealer, 'Products').click()
  await onTop(dealer).getByText('Li Auto').first().waitFor()
  // The call screen is gone from view, yet sound and picture must still be coming in: the
  // connection may not hang on the page that showed it.
  await expect.poll(() => received(dealer)).toEqual(ALL)
  await dealer.getByRole('button', { name: 'Return to call' }).click()
  await button(dealer, 'Hang up').click()
  await isOver(buyer)
  await isAt(dealer, SHOP)
  await expectSilence(buyer, dealer)
})

test('who rings during a call can be written to by a tap on the notification', async () => {
  const { app, buyer, dealer } = await startPhones()
  // Both phones must be registered before anything is sent, or the notification for the dealer
  // might find no phone to go to.
  await expect.poll(() => app.backend.db.all('select * from pushDevices').length).toBe(2)
  await call(buyer, 'Voice call')
  await button(dealer, 'Answer').click()
  await button(dealer, 'Minimize').waitFor()

  const timur = app.signIn(TIMUR)
  const { userId: dealerUserId } = await app.signIn(DEALER)('GET /common/auth/me')
  const subject = { vehicleId: 0, dealerUserId }
  const { conversationId: id } = await timur('POST /common/im/conversation/init', subject)
  // Timur has no page open. An invitation is an ordinary message of type "call", so posting one
  // through the API is enough to ring.
  const content = buildCallSignal('invite', 'audio', 77, 0)
  const file = { fileUrl: '', fileName: '', fileSize: 0 }
  await timur(
    'POST /user/conversations/:id/messages',
    { id },
    { msgType: 'call', content, ...file },
  )
  await dealer.locator('.push-banner').click()
  await isAt(dealer, `/pages/common/message/chat/chat?conversationId=${id}`)
  // Writing proves that the chat is usable while the first call goes on. The button to return must
  // then lead to the buyer's call, the one that "Hang up" ends.
  await field(dealer, 'Send a message…').fill('I will call you back')
  await dealer.getByRole('button', { name: 'Return to call' }).click()
  await button(dealer, 'Hang up').click()
  await isOver(buyer)
})

test('a form that was sent while a call came is gone after the call', async () => {
  const app = await startApp()
  const query = { page: 1, pageSize: 1, status: 'DELIVERED' } as const
  // The form needs a delivered order of this buyer, so one is looked up instead of relying on a
  // fixed id.
  const [order] = (await app.signIn(ALEXEY)('GET /user/buyer/v2/orders', query)).list
  const buyer = await app.openAs(ALEXEY, `/pages/buyer/order/aftersale/aftersale?id=${order!.id}`)
  await expect.poll(() => app.backend.db.all('select * from pushDevices').length).toBe(1)
  await onTop(buyer).getByRole('textbox').fill('The spare key is missing')
  // The form is sent, but its answer waits. The call can so open on top of a form that is still
  // busy, and the success comes in while the call screen covers it.
  const goOn = await holdAnswers(buyer, '**/dispute*')
  await button(buyer, 'Send').click()
  const content = buildCallSignal('invite', 'audio', 77, 0)
  const message = { msgType: 'call', content, fileUrl: '', fileName: '', fileSize: 0 } as const
  await app.signIn(DEALER)('POST /user/conversations/:id/messages', { id: 1 }, message)
  await button(buyer, 'Answer').waitFor()
  goOn()
  await tells(buyer, 'Submitted — we will contact you soon')
  await button(buyer, 'Hang up').click()
  // Hanging up closes the call screen, and what lies below must be the shell: the form, done in
  // the meantime, may not show again.
  await isAt(buyer, '/pages/buyer/shell/shell')
})

test('a call outlasts a break of the line, and ends when the other one is gone for good', async () => {
  const { buyer, dealer } = await startPhones()
  await call(buyer, 'Voice call')
  await button(dealer, 'Answer').click()
  await expect.poll(() => received(buyer)).toEqual(SOUND)
  await cutNetwork(dealer)
  await restoreNetwork(dealer)
  // What was heard before the break does not count. `received` compares two readings 1.5 seconds
  // apart, so this passes only if sound is arriving anew.
  await expect.poll(() => received(buyer)).toEqual(SOUND)

  await cutNetwork(dealer)
  // With the line cut, the buyer cannot be told of this. The buyer's phone has to notice by itself
  // that nobody comes back.
  await button(dealer, 'Hang up').click()
  await isOver(buyer)
  // They had talked before the line broke, so the record shows a length and not "Not connected".
  await lastRecord(buyer)
    .getByText(/^Voice call \d\d:/)
    .waitFor()
  await expectSilence(buyer, dealer)
})
