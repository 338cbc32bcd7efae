/*
 * Mounts a chat row in a browser and checks which events it tells its parent after taps, long
 * presses and scrolling, and how the assistant's hint is laid out. `showRow` draws one outgoing
 * text message, changed by the given fields, and returns the list that its events are recorded in.
 * `press` plays the touches, with the clock under the test's control.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { setLocale } from '@/locale/locale'
import { clearScreen, show, wait } from '@/platform/elements/testing'
import type { ChatRowView } from '../chat-row-view'
import ChatRow from './chat-row.vue'

afterEach(clearScreen)

async function showRow(fields: Partial<ChatRowView>) {
  await setLocale('en')
  const heard: unknown[][] = []
  const hear =
    (name: string) =>
    (...args: unknown[]) =>
      heard.push([name, ...args])
  const m: ChatRowView = {
    ...{ id: 3, key: 3, out: true, name: 'Li', avatar: '', timeDivider: '', kind: 'text' },
    ...{ text: 'Hello', mediaUrl: '', fileName: '', icon: '', isRecalled: false, sendState: '' },
    ...fields,
  }
  show(() =>
    h(ChatRow, {
      m,
      menuOpen: false,
      menuActions: [],
      playing: false,
      onLongpress: hear('longpress'),
      // Recorded without arguments, so that the expected lists stay plain.
      onRowtap: () => heard.push(['rowtap']),
    }),
  )
  // A click in the moment of the drawing is not meant for what is drawn.
  await wait(20)
  return { heard, body: document.querySelector<HTMLElement>('.chat-row__body')! }
}

/** A finger on the message, which moves so far and rests so long. */
async function press(body: HTMLElement, ms: number, px = 0) {
  const touch = (type: string, clientY: number) =>
    body.dispatchEvent(
      new TouchEvent(type, {
        bubbles: true,
        touches: [new Touch({ identifier: 0, target: body, clientX: 0, clientY })],
      }),
    )
  touch('touchstart', 0)
  if (px) touch('touchmove', px)
  vi.advanceTimersByTime(ms)
  touch('touchend', px)
  // A dispatched touch makes no click of its own, so the one that ends a real tap is added by
  // hand, even after a long press, where the row has to swallow it.
  body.click()
}

// The press fires at 500 ms, so 499 is still a tap. Moving 20 px goes beyond the 10 px allowed and
// cancels the timer, and the click then counts as a tap.
test.each([
  ['a tap', 499, 0, [['rowtap']]],
  ['a finger that rests', 500, 0, [['longpress', 3]]],
  ['a finger that scrolls', 800, 20, [['rowtap']]],
])('%s on a file', async (_name, ms, px, told) => {
  const { heard, body } = await showRow({ kind: 'file', text: 'report.pdf', icon: 'file' })
  // Faked only after the row is drawn, since `showRow` waits on a real timer, and before the touch
  // that starts the press timer.
  vi.useFakeTimers()
  await press(body, ms, px)
  vi.useRealTimers()
  expect(heard).toEqual(told)
})

// A text has nothing to open, so its tap is told only when sending has failed.
test.each([
  ['sent', []],
  ['failed', [['rowtap']]],
] as const)('a tap on a text that is "%s" tells %j', async (sendState, told) => {
  const { heard, body } = await showRow({ sendState })
  body.click()
  expect(heard).toEqual(told)
})

test.each(['Is it still there?', ''])(
  'suggested replies stand below the translation "%s"',
  async (translation) => {
    await showRow({ out: false, ai: { langKey: 'locale.zh', translation, suggestions: ['Yes'] } })
    const { innerText } = document.querySelector<HTMLElement>('.ai-hint')!
    expect(innerText).toContain('Suggested replies')
    expect(innerText.includes('AI translation')).toBe(translation !== '')
  },
)
