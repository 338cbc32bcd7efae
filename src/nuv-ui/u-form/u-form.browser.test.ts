/*
 * Mounts an address form in a browser and checks when its fields are validated, where the problems
 * appear and what is reported. `mountForm` holds the model and the listener and returns the
 * inputs, so a test can change the model, leave a field or call `validate` and then read the
 * messages. Checks are asynchronous, so results are polled, and a tick more lets the messages be
 * drawn.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h, nextTick, reactive } from 'vue'
import { mount } from '@/testing/mount'
import UFormItem from '../u-form-item/u-form-item.vue'
import UInput from '../u-input/u-input.vue'
import UForm from './u-form.vue'
import type { FormSchema } from './validation'

interface Address {
  name: string
  place: { city: string }
}

const schema: FormSchema<Address> = {
  // The city's problem comes before the name's, while the rows stand the other way round. So the
  // tests can tell the schema's order from that of the rows.
  validate: async ({ name, place }) => [
    ...(place.city ? [] : [{ path: ['place', 'city'], message: 'No city' }]),
    ...(name ? [] : [{ path: ['name'], message: 'No name' }]),
  ],
  isRequired: (prop) => prop === 'name',
}

/** The form of an address as a page holds it, with a row for the name and one for the city. */
function mountForm(given: object = {}, nameRow: object = {}) {
  const model = reactive<Address>({ name: '', place: { city: '' } })
  const onValidate = vi.fn()
  let form: { validate(): void } | undefined
  const { host } = mount(() => {
    // The ref callback fills `form` on mounting, so `validate` may be called only after that.
    const settings = { model, schema, onValidate, ref: (it: unknown) => (form = it as typeof form) }
    return h(UForm<Address>, { ...settings, ...given }, () => [
      h(UFormItem, { prop: 'name', title: 'Name', ...nameRow }, () =>
        h(UInput, { modelValue: model.name, 'onUpdate:modelValue': (name) => (model.name = name) }),
      ),
      h(UFormItem, { prop: 'place.city', title: 'City' }, () => h(UInput)),
    ])
  })
  const messages = () =>
    [...host.querySelectorAll('.u-form-item__message')].map((part) => part.textContent!.trim())
  // Inputs come in the order of the rows: the name first, then the city.
  const [name, city] = host.querySelectorAll('input')
  return {
    host,
    model,
    onValidate,
    messages,
    name: name!,
    city: city!,
    validate: () => form!.validate(),
  }
}

test('what is wrong stands under its field until the model changes', async () => {
  const { host, model, onValidate, messages, name, validate } = mountForm()
  // Only the name is required by the schema, so one row carries the mark.
  expect(host.querySelectorAll('.u-cell__required')).toHaveLength(1)

  validate()
  // The listener gets the first problem in the schema's order, while the messages below follow the
  // rows.
  await expect.poll(() => onValidate).toHaveBeenCalledWith(false, 'No city')
  await nextTick()
  expect(messages()).toEqual(['No name', 'No city'])
  expect(name.getAttribute('aria-invalid')).toBe('true')

  model.place.city = 'Vladivostok'
  await nextTick()
  // Changing the city clears the name's message too, although the name is still empty.
  expect(messages()).toEqual([])
})

test('a field that is left is checked alone', async () => {
  const { onValidate, messages, name } = mountForm({ validateTrigger: 'blur' })
  await userEvent.click(name)
  name.blur()
  // The city is empty as well, but only the name's problem is reported and shown.
  await expect.poll(() => onValidate).toHaveBeenCalledWith(false, 'No name')
  await nextTick()
  expect(messages()).toEqual(['No name'])
})

test('what a change itself brings up is not taken away with the rest', async () => {
  const { messages, model } = mountForm({}, { validateTrigger: ['change'] })
  model.name = 'A'
  // Lets the first change be seen by itself; set in one go, the name would be "" before and after.
  await nextTick()
  model.name = ''
  // The change to "" clears old messages and starts a check of its own, whose message has to
  // outlast the clearing.
  await expect.poll(messages).toEqual(['No name'])
})

test('a toast shows the first problem by the order of the rows', async () => {
  const { messages, validate } = mountForm({ errorType: 'toast' })
  validate()
  // The schema names the city first, but the name's row comes first in the form. The rows stay
  // without messages, since the toast takes their place.
  await expect.poll(() => document.querySelector('.system-toast')!.textContent).toBe('No name')
  expect(messages()).toEqual([])
})

test('a schema that breaks down reports nothing about the fields', async () => {
  // Keeps the expected error out of the output and serves as the sign that the check has failed;
  // only then do the two negative checks mean something.
  const consoleError = vi.spyOn(console, 'error').mockReturnValue()
  const broken = { validate: () => Promise.reject(new Error('offline')) }
  const { onValidate, messages, validate } = mountForm({ schema: broken })
  validate()
  await expect.poll(() => consoleError).toHaveBeenCalled()
  expect(onValidate).not.toHaveBeenCalled()
  expect(messages()).toEqual([])
})

test('a row decides for its controls whether they are disabled, else the form does', () => {
  const { name, city } = mountForm({ disabled: true }, { disabled: false })
  // The name's row says `false` and overrules the form; the city's row says nothing and takes over
  // the form's `true`.
  expect([name.disabled, city.disabled]).toEqual([false, true])
})
