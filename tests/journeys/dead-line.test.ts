/*
 * Lets a socket fall silent without being closed, the case in which a page gets no event to react
 * to. The page's sockets run through a relay that can be told to swallow everything, and the clock
 * is moved by hand until the page has noticed. A message and a call sent during the silence must
 * both reach the buyer.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { ALEXEY, DEALER } from './people'
import { button, says } from './screen'
import { onTop } from './visit'

const CHAT = '/pages/common/message/chat/chat?conversationId=1'

/** Gives the function after which nothing more comes through the sockets that are open then: nobody closes them. */
async function holdLines(page: Page) {
  // Sockets are numbered as they open, and those up to "dead" pass nothing on in either direction.
  // With one open, dying sets it to 1: number 1 is mute, and a new line, number 2, works.
  let lines = 0
  let dead = 0
  await page.routeWebSocket('**/api/**', (line) => {
    const own = ++lines
    const backend = line.connectToServer()
    line.onMessage((frame) => void (own > dead && backend.send(frame)))
    backend.onMessage((frame) => void (own > dead && line.send(frame)))
    // The backend of a journey, whose clock stands still, tells nobody that it is alive.
    line.send('{"type":"alive"}')
  })
  return () => void (dead = lines)
}

test('a line that dies without a word costs an open chat no answer, and nobody a call', async () => {
  const app = await startApp()
  const buyer = await app.openAs(ALEXEY, CHAT)
  await buyer.clock.install()
  // The relay catches only sockets that are opened after it is set up, hence the reload that
  // follows.
  const die = await holdLines(buyer)
  await buyer.reload()
  await onTop(buyer).locator('.chat-row').first().waitFor()
  await expect.poll(() => app.backend.db.all('select * from pushDevices').length).toBe(1)

  die()
  const dealer = app.signIn(DEALER)
  const message = { fileUrl: '', fileName: '', fileSize: 0 }
  const text = { ...message, msgType: 'text', content: 'It is sold' } as const
  await dealer('POST /user/conversations/:id/messages', { id: 1 }, text)
  const signal = { bizType: 'call', action: 'invite', callType: 'audio', roomId: 7, duration: 0 }
  const call = { ...message, msgType: 'call', content: JSON.stringify(signal) } as const
  await dealer('POST /user/conversations/:id/messages', { id: 1 }, call)
  // Nothing but time can tell the page that its line is dead. Within these 27 seconds it has to
  // find out and fetch what it missed, while the call can still be answered.
  await buyer.clock.runFor(27_000)
  await button(buyer, 'Answer').waitFor()
  await button(buyer, 'Hang up').click()
  await says(buyer, 'It is sold')
})
