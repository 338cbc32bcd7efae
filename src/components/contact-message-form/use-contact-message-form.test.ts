/*
 * Runs the contact form's logic without a page: the topics, the sending, the session and the
 * toasts are mocked, and `translate` returns its key, so toasts are compared by message key.
 * `openForm` loads the topics before it fills in the fields. Two tests leave it out to submit
 * while the topics are on their way or after they have failed. `onSubmit` resolves to whether the
 * message was sent, which is checked together with the toasts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { fetchMessageTopics } from '@/api/dictionaries'
import { postContactMessage } from '@/api/platform'
import { showToast } from '@/platform/device/toast'
import { isGuest } from '@/stores/session'
import { useContactMessageForm } from './use-contact-message-form'

vi.mock('@/api/dictionaries', () => ({ fetchMessageTopics: vi.fn() }))
vi.mock('@/api/platform', () => ({ postContactMessage: vi.fn() }))
// `isGuest` can be a plain object because the form reads its `value` anew at each submit. Vue is
// imported inside the factory, since `vi.mock` is hoisted above the imports.
vi.mock('@/stores/session', async () => ({
  isGuest: { value: true },
  sessionUserId: (await import('vue')).ref(0),
}))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/locale/locale', () => ({ translate: (key: string) => key }))

const setGuest = (guest: boolean) => Object.assign(isGuest, { value: guest })
const toasts = () => vi.mocked(showToast).mock.calls.map(([text]) => text)

beforeEach(() => {
  vi.useFakeTimers()
  // The empty topic is filtered out, which leaves "Price" at index 0 and "Delivery" at index 1.
  vi.mocked(fetchMessageTopics).mockResolvedValue({ topics: ['Price', '', 'Delivery'] })
  vi.mocked(postContactMessage).mockResolvedValue({ id: 1 })
  setGuest(true)
})
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
})

/**
 * The form is reactive and unwraps its refs, so assigning a field here writes to the ref that
 * `onSubmit` reads.
 */
async function openForm(fields: Partial<Record<'name' | 'contact' | 'content', string>> = {}) {
  const { form, loadTopics } = useContactMessageForm()
  await loadTopics()
  return Object.assign(form, fields)
}

// The rows follow the order of the checks: content, then name, then contact. A single space passes
// as content because nothing is trimmed, and a signed-in user needs neither name nor contact.
test.each([
  { fields: {}, guest: true, says: 'buyerContact.requiredContent' },
  { fields: { content: ' ' }, guest: true, says: 'buyerContact.requiredName' },
  { fields: { content: 'Hi', name: 'Ann' }, guest: true, says: 'buyerContact.requiredContact' },
  { fields: { content: 'Hi' }, guest: false, says: 'buyerContact.submitOk' },
])('with $fields, guest $guest: $says', async ({ fields, guest, says }) => {
  setGuest(guest)
  const form = await openForm(fields)
  expect(await form.onSubmit()).toBe(says === 'buyerContact.submitOk')
  expect(toasts()).toEqual([says])
})

test('sends the texts as typed, and keeps all but the message for the next one', async () => {
  const form = await openForm({ content: ' Hi ', name: 'Ann', contact: 'ann@mail' })
  form.onChangeTopic('1')
  // There is no topic at index 7, so the choice stays on "Delivery".
  form.onChangeTopic('7')
  // The second of two quick taps finds no message any more, which is no mistake of the user's.
  expect([await form.onSubmit(), await form.onSubmit()]).toEqual([true, false])
  expect(toasts()).toEqual(['buyerContact.submitOk'])
  expect(vi.mocked(postContactMessage).mock.calls).toEqual([
    [{ subject: 'Delivery', content: ' Hi ', name: 'Ann', contact: 'ann@mail' }],
  ])
  expect([form.content, form.name, form.topicText]).toEqual(['', 'Ann', 'Delivery'])
})

test('a message that is written before the topics have come waits for them', async () => {
  const { form, loadTopics } = useContactMessageForm()
  // Not awaited, so `topicText` is still empty at the submit, which then waits for this same
  // loading and takes the first topic.
  void loadTopics()
  Object.assign(form, { content: 'Hi', name: 'Ann', contact: '1' })
  expect(await form.onSubmit()).toBe(true)
  expect(vi.mocked(postContactMessage).mock.calls).toMatchObject([[{ subject: 'Price' }]])
})

test('what is typed while a message is being sent stays', async () => {
  const form = await openForm({ content: 'Hi', name: 'Ann', contact: '1' })
  const sent = form.onSubmit()
  // By now "Hi" has been taken for sending. The field is cleared only if it still holds that text,
  // and it no longer does.
  form['onUpdate:content']('Hi, and one more thing')
  expect(await sent).toBe(true)
  expect(form.content).toBe('Hi, and one more thing')
})

test('a message that was not sent stays, and can be sent again', async () => {
  // Only the first sending fails. Clearing the field and the toast come after it in `submit`, so
  // neither happens.
  vi.mocked(postContactMessage).mockRejectedValueOnce(new ApiError(-1, ''))
  const form = await openForm({ content: 'Hi', name: 'Ann', contact: '1' })
  expect(await form.onSubmit()).toBe(false)
  expect([form.content, toasts()]).toEqual(['Hi', []])
  expect(await form.onSubmit()).toBe(true)
})

test('nobody is asked to choose among topics that did not come: they are asked for again', async () => {
  const { form, loadTopics } = useContactMessageForm()
  Object.assign(form, { content: 'Hi', name: 'Ann', contact: '1' })
  const failure = new ApiError(-1, '')
  // The first failure meets `loadTopics`, the second the retry within the first submit. The second
  // submit asks once more and gets the topics from `beforeEach`.
  vi.mocked(fetchMessageTopics).mockRejectedValueOnce(failure).mockRejectedValueOnce(failure)
  await expect(loadTopics()).rejects.toThrow()
  expect([await form.onSubmit(), toasts()]).toEqual([false, []])
  expect(await form.onSubmit()).toBe(true)
})
