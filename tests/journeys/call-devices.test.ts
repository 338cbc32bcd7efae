/*
 * Plays calls between a buyer's and a dealer's page while microphones or cameras fail to open, are
 * blocked or are unplugged halfway. `lackDevices` replaces the whole set of failures in one page,
 * so `{}` gives everything back; it is asked when the app next opens a device and leaves tracks
 * that are already live alone. What gets through is then measured on the other side with
 * `received`.
 */
import { expect, test } from 'vitest'
import {
  ALL,
  call,
  devicesOn,
  expectSilence,
  isOver,
  lackDevices,
  lastRecord,
  received,
  SHOP,
  SOUND,
  startPhones,
  unplug,
} from './calls'
import { holdAnswers } from './network'
import { button, isAt, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const NO_MICROPHONE = 'No microphone was found on this device'

test('whoever answers without a microphone reads why not, and the phone rings on until there is one', async () => {
  const { buyer, dealer } = await startPhones()
  await lackDevices(dealer, { audio: 'NotFoundError', video: 'NotFoundError' })
  await call(buyer, 'Video call')
  await button(dealer, 'Answer').click()
  await tells(dealer, NO_MICROPHONE)
  await says(buyer, 'Waiting for the other party to accept…')

  // This set replaces the one above, so the microphone works again and just the camera is missing.
  // The call still rings, so the same button now connects it: the buyer gets sound alone, the
  // dealer both.
  await lackDevices(dealer, { video: 'NotFoundError' })
  await button(dealer, 'Answer').click()
  await expect.poll(() => received(buyer)).toEqual(SOUND)
  await expect.poll(() => received(dealer)).toEqual(ALL)
  await button(buyer, 'Hang up').click()
  await isAt(dealer, SHOP)

  // In the same way, nobody's phone rings for somebody who cannot be heard.
  await lackDevices(buyer, { audio: 'NotFoundError' })
  await lastRecord(buyer).getByText('Video call').click()
  await tells(buyer, NO_MICROPHONE)
  await isAt(dealer, SHOP)
})

test('a call that fails once it is answered says why until that is read, and stands in both chats as none', async () => {
  const { buyer, dealer } = await startPhones()
  await call(buyer, 'Voice call')
  // Holding this answer stops the dealer between accepting and being connected. The microphone has
  // to vanish in that gap: had it been missing before the tap, the call would have gone on
  // ringing, as in the test above.
  const goOn = await holdAnswers(dealer, '**/im/user-sig*')
  await button(dealer, 'Answer').click()
  await says(buyer, 'In call')
  await lackDevices(dealer, { audio: 'NotFoundError' })
  // Nobody has talked, however long the buyer waits.
  await buyer.clock.runFor(9000)
  goOn()
  await isOver(buyer)
  await says(dealer, NO_MICROPHONE)
  await button(dealer, 'Close').click()
  await isAt(dealer, SHOP)

  await onTop(dealer).getByText('Message center').click()
  await onTop(dealer).getByText('Alexey Sokolov').locator('visible=true').click()
  for (const chat of [buyer, dealer])
    await lastRecord(chat).getByText('Voice call Not connected').waitFor()
  await expectSilence(buyer, dealer)
})

test('whoever has blocked the camera is heard in a video call, and seen as soon as it is allowed', async () => {
  const { buyer, dealer } = await startPhones()
  await lackDevices(dealer, { video: 'NotAllowedError' })
  await call(buyer, 'Video call')
  await button(dealer, 'Answer').click()
  await expect.poll(() => received(buyer)).toEqual(SOUND)
  // The button is named after the state the camera is in, so a tap on "Camera off" tries to turn
  // it on. The first try fails and the name stays, which is why the same button is found again
  // below.
  await button(dealer, 'Camera off').click()
  await tells(dealer, 'Camera unavailable')
  await lackDevices(dealer, {})
  await button(dealer, 'Camera off').click()
  await expect.poll(() => received(buyer)).toEqual(ALL)

  // Other devices are there when those in use are unplugged.
  await unplug(dealer, 'audio')
  await unplug(dealer, 'video')
  await expect.poll(() => received(buyer)).toEqual(ALL)
  // This must come before the unplugging. The app looks for a replacement as soon as the track
  // ends, and would find one as it did above. The camera, whose track is untouched, stays on.
  await lackDevices(dealer, { audio: 'NotFoundError' })
  await unplug(dealer, 'audio')
  await tells(dealer, NO_MICROPHONE)
  expect(await devicesOn(dealer)).toEqual(['video'])
  await lackDevices(dealer, {})
  await button(dealer, 'Mic off').click()
  await expect.poll(() => received(buyer)).toEqual(ALL)
})
