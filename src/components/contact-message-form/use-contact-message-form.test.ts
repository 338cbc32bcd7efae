import { beforeEach, expect, test, vi } from 'vitest'
import { fetchMessageTopics } from '@/api/dictionaries'
import { postContactMessage } from '@/api/platform'
import { isGuest } from '@/stores/session'
import { useContactMessageForm } from './use-contact-message-form'

vi.mock('@/api/dictionaries', () => ({ fetchMessageTopics: vi.fn() }))
vi.mock('@/api/platform', () => ({ postContactMessage: vi.fn() }))
vi.mock('@/stores/session', () => ({ isGuest: { value: true } }))

const setGuest = (guest: boolean) => Object.assign(isGuest, { value: guest })

beforeEach(() => {
  vi.mocked(fetchMessageTopics)
    .mockReset()
    .mockResolvedValue({ topics: ['Price', '', 'Delivery'] })
  vi.mocked(postContactMessage).mockReset().mockResolvedValue({ id: 1 })
  setGuest(true)
})

async function openForm(fields: Partial<Record<'name' | 'contact' | 'content', string>> = {}) {
  const toasts: string[] = []
  const form = useContactMessageForm((text) => toasts.push(text))
  await form.loadTopics()
  form.setName(fields.name ?? '')
  form.setContact(fields.contact ?? '')
  form.setContent(fields.content ?? '')
  return { form, toasts }
}

test.each([
  { fields: {}, guest: true, says: 'buyerContact.requiredContent' },
  { fields: { content: ' ' }, guest: true, says: 'buyerContact.requiredName' },
  { fields: { content: 'Hi', name: 'Ann' }, guest: true, says: 'buyerContact.requiredContact' },
  { fields: { content: 'Hi' }, guest: false, says: 'buyerContact.submitOk' },
])('with $fields, guest $guest: $says', async ({ fields, guest, says }) => {
  setGuest(guest)
  const { form, toasts } = await openForm(fields)
  expect(await form.submit()).toBe(says === 'buyerContact.submitOk')
  expect(toasts).toEqual([says])
})

test('sends the texts as typed, once, and keeps all but the message for the next one', async () => {
  const { form } = await openForm({ content: ' Hi ', name: 'Ann', contact: 'ann@mail' })
  form.pickTopic('1')
  form.pickTopic('7')
  expect(await Promise.all([form.submit(), form.submit()])).toEqual([true, false])
  expect(vi.mocked(postContactMessage).mock.calls).toEqual([
    [{ subject: 'Delivery', content: ' Hi ', name: 'Ann', contact: 'ann@mail' }],
  ])
  expect([form.content.value, form.name.value, form.topicText.value]).toEqual([
    '',
    'Ann',
    'Delivery',
  ])
})

test('what is typed while a message is being sent stays', async () => {
  const { form } = await openForm({ content: 'Hi', name: 'Ann', contact: '1' })
  const sent = form.submit()
  form.setContent('Hi, and one more thing')
  expect(await sent).toBe(true)
  expect(form.content.value).toBe('Hi, and one more thing')
})

test('a message that was not sent stays, and can be sent again', async () => {
  vi.mocked(postContactMessage).mockRejectedValueOnce(new Error())
  const { form, toasts } = await openForm({ content: 'Hi', name: 'Ann', contact: '1' })
  expect(await form.submit()).toBe(false)
  expect([form.content.value, toasts]).toEqual(['Hi', []])
  expect(await form.submit()).toBe(true)
})

test('topics that do not come leave none, and nothing to send', async () => {
  const { form, toasts } = await openForm({ content: 'Hi' })
  vi.mocked(fetchMessageTopics).mockRejectedValueOnce(new Error())
  await expect(form.loadTopics()).rejects.toThrow()
  expect(form.hasTopics.value).toBe(false)
  await form.submit()
  expect(toasts).toEqual(['buyerContact.requiredTopic'])
})
