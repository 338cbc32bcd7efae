/*
 * Checks which actions the menu offers for a message and what they do to the list afterwards. The
 * clock is frozen at a known distance from the sending time, since recalling depends on the age of
 * a message. Each test opens the menu on a single row and runs actions against mocked requests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deleteMessage, recallMessage } from '@/api/conversations'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { message } from './testing'
import { useChatMenu } from './use-chat-menu'

vi.mock('@/api/conversations', () => ({ deleteMessage: vi.fn(), recallMessage: vi.fn() }))
vi.mock('@/api/error-toast', () => ({ showErrorToast: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))

const SENT_AT = Date.UTC(2026, 4, 10, 12)
const OWN = { out: true, text: 'Hello', createdAt: '2026-05-10 12:00:00' }

// 119 seconds is just inside the two minutes in which a message can be recalled.
beforeEach(() => void vi.useFakeTimers({ now: SENT_AT + 119_000 }))
afterEach(() => void vi.useRealTimers())

/**
 * The keys are read right after opening, so they still tell what was offered once the menu has
 * closed.
 */
function openMenu(fields: Partial<ChatMessage>, readOnly = false) {
  const row = message({ id: 7, ...fields })
  const changes = { dropRow: vi.fn(), refresh: vi.fn(async () => {}) }
  const menu = useChatMenu({
    readOnly,
    rowById: (id) => (id === row.id ? row : undefined),
    ...changes,
  })
  menu.openMenu(row.id)
  return { ...menu, ...changes, keys: menu.menuActions.value.map(({ key }) => key) }
}

test.each<[string, Partial<ChatMessage>, string[]]>([
  ['an own text', OWN, ['copy', 'recall', 'delete']],
  ['an own photo', { ...OWN, kind: 'image', text: '' }, ['recall', 'delete']],
  ["the other one's text", { ...OWN, out: false }, ['copy', 'delete']],
  ['a recalled message', { ...OWN, isRecalled: true }, []],
  ['a message that the backend does not have yet', { ...OWN, out: false, id: -3 }, ['copy']],
  ['a message that was not sent', { ...OWN, createdAt: '', id: -3 }, ['copy', 'delete']],
])('%s offers its menu', (_name, fields, keys) => {
  expect(openMenu(fields).keys).toEqual(keys)
})

test('a message can be taken back for two minutes, and by nobody who only looks on', () => {
  // 121 seconds is past the limit of 120, so only the recall goes; read-only then takes the
  // deletion too.
  vi.setSystemTime(SENT_AT + 121_000)
  expect(openMenu(OWN).keys).toEqual(['copy', 'delete'])
  expect(openMenu(OWN, true).keys).toEqual(['copy'])
})

test('what the backend refuses changes nothing', async () => {
  vi.stubGlobal('reportError', () => {})
  const { onMenuAction, isMenuOpenOf, dropRow } = openMenu(OWN)
  vi.mocked(deleteMessage).mockRejectedValueOnce(new Error('refused'))
  await onMenuAction('delete')
  // The menu closes before the request starts, but the row is dropped only after it succeeds, so a
  // refusal leaves the row in place.
  expect([dropRow.mock.calls, isMenuOpenOf(7)]).toEqual([[], false])

  const recalling = openMenu(OWN)
  await recalling.onMenuAction('recall')
  expect(recallMessage).toHaveBeenCalledWith(7)
  expect(recalling.refresh).toHaveBeenCalledOnce()
  vi.unstubAllGlobals()
})

test('what was not sent can be given up without the backend, which does not know of it', async () => {
  // Calls recorded by the test before would still count here and break the last expectation.
  vi.mocked(deleteMessage).mockClear()
  const { onMenuAction, dropRow } = openMenu({ ...OWN, createdAt: '', id: -3 })
  await onMenuAction('delete')
  expect(dropRow).toHaveBeenCalledWith(-3)
  expect(deleteMessage).not.toHaveBeenCalled()
})
