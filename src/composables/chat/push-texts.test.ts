/*
 * Checks the texts and the data that go with a message's notification: the line announcing it, and
 * the JSON that says where it leads. The locale is English, and the session is replaced by refs so
 * that the kind of account can be switched.
 */
import type { Ref } from 'vue'
import { beforeAll, expect, test, vi } from 'vitest'
import { setLocale } from '@/locale/locale'
import { isDealerAccount } from '@/stores/session'
import { pushDescOf, pushExtJson } from './push-texts'

vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return { isDealerAccount: ref(false), sessionNickname: ref('') }
})
beforeAll(() => setLocale('en'))

// Text is trimmed and cut to 30 characters. A file is announced by its name if it has one, a
// picture as "Image" even with a name.
test.each<[Parameters<typeof pushDescOf>, string]>([
  [['text', '  hello  '], 'hello'],
  [['text', 'x'.repeat(31)], 'x'.repeat(30)],
  [['image', '', 'photo.jpg'], 'Image'],
  [['file', '', 'report.pdf'], 'report.pdf'],
  [['file', ''], 'File'],
  [['order_card', '{"orderId":1}'], 'Order'],
  [['call', '', 'video'], 'Tap to answer the Video call'],
])('%j is announced as %j', (message, desc) => {
  expect(pushDescOf(...message)).toBe(desc)
})

test('a notification leads to the chat, or to the call', () => {
  ;(isDealerAccount as Ref<boolean>).value = true
  // Without a kind of call the data leads to the chat; a call without a room number leaves "room"
  // out.
  expect([pushExtJson(35), pushExtJson(35, 'video', 4321), pushExtJson(35, 'audio')]).toEqual([
    '{"v":1,"t":"new_message","id":35,"cid":35,"app":"dealer"}',
    '{"v":1,"t":"call_invite","id":35,"kind":"video","room":4321}',
    '{"v":1,"t":"call_invite","id":35,"kind":"audio"}',
  ])
})
