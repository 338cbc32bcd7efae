/*
 * Plays conversation 1 from both ends: each test starts its own app, opens a page for each person
 * who takes part, and waits in one page for what was written in the other. Rows are read through
 * onTop, so a page covered by another does not count. Anything that arrives later is polled. Plain
 * expects on texts and counts come after such a wait, when the number can no longer be wrong
 * merely because the page was slow.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, holdAnswers, restoreNetwork } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, dragFinger, field, isAt, pickFiles, says, setHidden } from './screen'
import { onTop } from './visit'

/** The longest talk of the sample data. */
const CHAT = '/pages/common/message/chat/chat?conversationId=1'

const USED_CAR = '/pages/buyer/vehicle/detail-used/detail-used'

const rows = (page: Page) => onTop(page).locator('.chat-row')

/**
 * Returns after the click, not after the sending. A caller that depends on the message being
 * delivered has to follow it with says on the other page or with isSent.
 */
async function write(page: Page, text: string) {
  await field(page, 'Send a message…').fill(text)
  await button(page, 'Send').click()
}

/** Waits until all that was written is sent, one message after the other. */
const isSent = (page: Page) =>
  expect.poll(() => onTop(page).getByText('Sending…').count(), { timeout: 200_000 }).toBe(0)

/** The texts of the chat that begin so, from the first to the last. */
const textsOf = async (page: Page, start: string) =>
  (await rows(page).locator('.chat-row__text').allTextContents()).filter((text) =>
    text.startsWith(start),
  )

test('two people write to each other, and nothing is lost or doubled when one has no network', async () => {
  const app = await startApp()
  const buyer = await app.openAs(ALEXEY, CHAT)
  const dealer = await app.openAs(DEALER, CHAT)
  // Both chats show their rows before the first word is written, so each message has to reach a
  // page that is already open and cannot come in with its first load.
  await rows(buyer).first().waitFor()
  await rows(dealer).first().waitFor()
  await write(buyer, 'Is it still there?')
  await says(dealer, 'Is it still there?')
  await write(dealer, 'It is.')
  await says(buyer, 'It is.')
  await isSent(buyer)

  // What the other one has is kept, though the app cannot tell the backend so.
  await buyer.route('**/im/message/sent*', (route) => route.abort())
  // Only the buyer's own report is cut off here. The message itself still goes out, so it must
  // reach the dealer and must not end as a failed one in the buyer's chat.
  await write(buyer, 'I can come today')
  await says(dealer, 'I can come today')
  await isSent(buyer)
  await expect.poll(() => button(buyer, 'Failed to send, tap to retry').count()).toBe(0)
  await buyer.unroute('**/im/message/sent*')

  await cutNetwork(buyer)
  await write(buyer, 'Please keep it for me')
  await button(buyer, 'Failed to send, tap to retry').waitFor()
  // The numbers make one comparison enough for three faults: a missing answer, a doubled one and a
  // wrong order would each differ from "Answer 0" to "Answer 24".
  const answers = Array.from({ length: 25 }, (_, index) => `Answer ${index}`)
  for (const answer of answers) await write(dealer, answer)
  await says(dealer, 'Answer 24')
  await isSent(dealer)
  // Read once and without polling, which proves something only because the dealer has finished
  // sending: an empty list now means that the buyer is cut off, not that the answers are still on
  // their way.
  expect(await textsOf(buyer, 'Answer')).toEqual([])

  await restoreNetwork(buyer)
  await expect.poll(() => textsOf(buyer, 'Answer')).toEqual(answers)
  // The failed message still waits for a tap after the network is back. If the label had gone by
  // then, this click would run into its timeout.
  await button(buyer, 'Failed to send, tap to retry').click()
  await says(dealer, 'Please keep it for me')
  await expect.poll(() => button(buyer, 'Failed to send, tap to retry').count()).toBe(0)
  for (const page of [buyer, dealer]) {
    expect(await textsOf(page, 'Please keep')).toHaveLength(1)
  }
  // After a reload the dealer's chat is built anew, so a message that was stored twice would show
  // up here even if the open page had hidden the double.
  await dealer.reload()
  await says(dealer, 'Please keep it for me')
  for (const text of ['I can come', 'Please keep'])
    expect(await textsOf(dealer, text)).toHaveLength(1)
})

test('a buyer sends a photo and an order, and takes back a word', async () => {
  const app = await startApp()
  const buyer = await app.openAs(ALEXEY, CHAT)
  const dealer = await app.openAs(DEALER, CHAT)
  await rows(dealer).first().waitFor()

  // On a slow line the tools are open before it is known who opens them.
  const tellProfile = await holdAnswers(buyer, '**/auth/me*')
  // The hold is set before the reload, because the page asks for the profile while it loads.
  // "Attach" is then tapped without the answer, and the tools have to work once it comes.
  await buyer.reload()
  await button(buyer, 'Attach').click()
  tellProfile()
  await rows(buyer).first().waitFor()
  const buffer = Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  )
  const image = onTop(buyer).locator('.chat-tools__item', { hasText: 'Image' })
  await pickFiles(image, { name: 'scratch.png', mimeType: 'image/png', buffer })
  await expect.poll(() => rows(dealer).last().locator('img.chat-row__photo').count()).toBe(1)

  await button(buyer, 'Order').click()
  await onTop(buyer).locator('button.card-pick__row').first().click()
  await expect.poll(() => rows(dealer).last().textContent()).toContain('Settlement amount')
  await expect.poll(() => rows(buyer).last().textContent()).toContain('Settlement amount')
  const attach = button(buyer, 'Attach')
  // The tools stay open after an order was sent. They close in two ways, by a finger that moves
  // 100 pixels down and by a step back, and the latter must not leave the chat: the next message
  // is written in it.
  await expect.poll(() => attach.getAttribute('aria-pressed')).toBe('true')
  await dragFinger(buyer, [200, 300], [200, 400])
  await expect.poll(() => attach.getAttribute('aria-pressed')).toBe('false')
  await attach.click()
  await buyer.goBack()
  await expect.poll(() => attach.getAttribute('aria-pressed')).toBe('false')

  await write(buyer, 'Wrong number')
  await says(dealer, 'Wrong number')
  await expect.poll(() => textsOf(buyer, 'Wrong')).toHaveLength(1)
  // It has no menu before the chat has read it back from the backend.
  const recall = buyer.getByRole('menuitem', { name: 'Recall' })
  // Runs again and again until the menu offers the entry. A right click that fails within its
  // second is swallowed, so that the next round can try once more instead of ending the test.
  const isOffered = async () => {
    if (await recall.isVisible()) return true
    const message = rows(buyer).last().locator('.chat-row__body')
    // An open menu lies over it.
    await message.click({ button: 'right', timeout: 1000 }).catch(() => {})
    return recall.isVisible()
  }
  await expect.poll(isOffered).toBe(true)
  await recall.click()
  await expect.poll(() => rows(dealer).last().textContent()).toContain('Message recalled')
})

test('older messages come in above the one that is read, down to the first', async () => {
  const app = await startApp()
  const page = await app.openAs(ALEXEY, CHAT)
  await rows(page).first().waitFor()
  const list = onTop(page).locator('.chat')
  await expect.poll(() => rows(page).count()).toBe(40)
  const first = rows(page).first()
  // The text is kept because "first" is looked up anew at each use: as soon as older rows stand
  // above, it means another row, and only the text still finds this one.
  const talk = await first.textContent()
  const placeOf = (text: string) =>
    rows(page)
      .filter({ hasText: text })
      .first()
      .evaluate((row) => Math.round(row.getBoundingClientRect().top))
  // Scrolling and measuring happen in one step inside the page, so no older rows can come in
  // between and shift the row before its place is known.
  const before = await first.evaluate((row) => {
    row.closest('.chat')!.scrollTop = 30
    return Math.round(row.getBoundingClientRect().top)
  })
  await expect.poll(() => rows(page).count()).toBeGreaterThan(40)
  // Rows added above would push this one down by their height. The same rounded top as before
  // means that the list has made up for them and the reader keeps his place.
  await expect.poll(() => placeOf(talk!)).toBe(before)
  // Each round scrolls to the top again, since one scroll may bring only a part of what is older.
  // It ends when the note about the beginning appears, exactly once.
  await expect
    .poll(async () => {
      await list.evaluate((area) => (area.scrollTop = 0))
      return page.getByText('No earlier messages').count()
    })
    .toBe(1)
})

test('a dealer sees which car a buyer writes about, in a chat that is open already', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, CHAT)
  await rows(dealer).first().waitFor()
  // One that the same person sells, and that the chat does not show yet.
  const car = app.backend.db.one<{ id: number; title: string }>(
    `select id, title ->> 'en' as title from vehicles
     where publisherId = (select dealerUserId from conversations where id = 1) and id > 1001
       and status = 1 and auditStatus = 1 and lockedBy = 0`,
  )!
  // The car has the same seller as conversation 1, so contacting him from its page has to lead
  // into the chat that the dealer has open.
  const buyer = await app.openAs(ALEXEY, `${USED_CAR}?id=${car.id}`)
  await button(buyer, 'Contact seller').click()
  await isAt(buyer, '/pages/common/message/chat/chat')
  await write(buyer, 'And this one for 285?')
  // The order of the last two rows matters: first the car, then the words about it. The dealer's
  // page has not been reloaded, so both must have come to it while it was open.
  for (const page of [dealer, buyer]) {
    await expect
      .poll(async () => (await rows(page).allInnerTexts()).slice(-2))
      .toEqual([
        expect.stringContaining(car.title),
        expect.stringContaining('And this one for 285?'),
      ])
  }
})

test('who looks at the car first finds his words again, and a notification goes with what it tells of and opens no second chat', async () => {
  const app = await startApp()
  const buyer = await app.openAs(ALEXEY, CHAT)
  const dealer = await app.openAs(DEALER, CHAT)
  await rows(buyer).first().waitFor()
  // Both pages have to be registered for notifications before the dealer writes, or the banner
  // awaited below might have nowhere to go.
  await expect.poll(() => app.backend.db.all('select * from pushDevices').length).toBe(2)
  const banner = buyer.locator('.push-banner')

  // This draft is left unsent on purpose. It has to turn up in the chat that is reached through
  // the car's page, and to be gone from the first one after the message was sent.
  await field(buyer, 'Send a message…').fill('Is it')
  await onTop(buyer).locator('.chat-card').last().click()
  await isAt(buyer, '/pages/buyer/vehicle/detail-used/detail-used')
  await write(dealer, 'It is washed now')
  await banner.waitFor()
  // There is another way into the same chat.
  await button(buyer, 'Contact seller').click()
  await isAt(buyer, '/pages/common/message/chat/chat')
  await expect.poll(() => field(buyer, 'Send a message…').inputValue()).toBe('Is it')
  await write(buyer, 'Is it clean?')
  await says(dealer, 'Is it clean?')
  await buyer.goBack()
  await isAt(buyer, '/pages/buyer/vehicle/detail-used/detail-used')
  // The second step back uncovers the chat that was opened first. It must have caught up by
  // itself: an empty field, the dealer's message once, and no banner for it any more.
  await buyer.goBack()
  await expect.poll(() => field(buyer, 'Send a message…').inputValue()).toBe('')
  await expect.poll(() => textsOf(buyer, 'It is washed')).toHaveLength(1)
  await expect.poll(() => banner.count()).toBe(0)

  await setHidden(buyer, true)
  await write(dealer, 'Shall I send a photo?')
  await banner.click()
  await setHidden(buyer, false)
  await expect.poll(() => textsOf(buyer, 'Shall I')).toHaveLength(1)
  // Counts in the whole document and not through onTop, because a second chat lying over the first
  // would otherwise go unnoticed.
  expect(await buyer.locator('.chat').count()).toBe(1)
})

test('a chat is for the two who talk', async () => {
  const app = await startApp()
  await says(await app.openAs(TIMUR, CHAT), 'Conversation not found')
})
