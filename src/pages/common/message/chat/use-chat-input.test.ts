/*
 * Runs the chat input on a plain ref as its draft, with spies for everything it passes on. The
 * tests write through the returned handlers, then read the draft or the recorded calls.
 */
import { effectScope, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { useChatInput } from './use-chat-input'

vi.mock('@/platform/keyboard', () => ({ hideKeyboard: () => {} }))

function openInput() {
  const tasks = {
    draft: ref(''),
    sendText: vi.fn(async () => {}),
    sendToolMedia: vi.fn(async () => {}),
    startCall: vi.fn(),
    openPick: vi.fn(),
  }
  return { ...effectScope().run(() => useChatInput(tasks))!, ...tasks }
}

test('a text leaves the field with the first tap, and blanks stay', () => {
  const { draft, onSend, sendText } = openInput()
  draft.value = ' '
  onSend()
  draft.value = ' Hello '
  onSend()
  // The second tap finds an empty field, as the first cleared it before handing the text over, so
  // only one call is recorded.
  onSend()
  expect([sendText.mock.calls, draft.value]).toEqual([[[' Hello ']], ''])
})

test('each tool does its own', () => {
  const { onToolTap, panelKind, openPick, startCall, sendToolMedia } = openInput()
  for (const tool of ['img', 'call-video', 'card-order']) onToolTap(tool)
  expect([sendToolMedia.mock.calls, startCall.mock.calls, openPick.mock.calls]).toEqual([
    [['img']],
    [['video']],
    [['order']],
  ])
  expect(panelKind.value).toBe('pick')
})

test('no more is written than the backend takes, however it comes into the field', () => {
  const { draft, onDraftInput, onPickEmoji, onSuggestionPick } = openInput()
  onDraftInput('a'.repeat(19_999))
  // The car takes two UTF-16 units: 19,999 + 2 is over 20,000, and it is left out whole instead of
  // being cut in half.
  onPickEmoji('🚗')
  expect(draft.value).toBe('a'.repeat(19_999))
  onPickEmoji('!')
  onPickEmoji('!')
  expect(draft.value).toHaveLength(20_000)
  onSuggestionPick('b'.repeat(20_001))
  expect(draft.value).toBe('b'.repeat(20_000))
})
