import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount, wait } from '@/testing/mount'
import UInput from './u-input.vue'

/** A field whose owner applies each change, with the events in the order in which they came. */
function mountField(given: object) {
  const events: unknown[][] = []
  const note =
    (name: string) =>
    (...payload: unknown[]) =>
      void events.push([name, ...payload])
  const { host, props } = mount(UInput, {
    modelValue: '',
    onBlur: note('blur'),
    onClear: note('clear'),
    'onUpdate:modelValue': (text: string) => {
      note('update')(text)
      props.modelValue = text
    },
    ...given,
  })
  return { events, props, host, field: host.querySelector('input')! }
}

test.each([
  { value: 'a text of 17 units', reported: ['a text of '] },
  { value: '12345678', reported: [] },
  { value: '123456789🚗', reported: ['123456789'] },
])('"$value" is cut to 10 units and reported only then', ({ value, reported }) => {
  const onUpdate = vi.fn()
  const { host } = mount(UInput, {
    ...{ modelValue: value, maxlength: 10 },
    'onUpdate:modelValue': onUpdate,
  })
  expect(onUpdate.mock.calls.flat()).toEqual(reported)
  expect(host.querySelector('input')!.value).toBe(reported[0] ?? value)
})

test('clearing keeps the focus, and leaving the field afterwards is told', async () => {
  const { events, host, field } = mountField({ modelValue: 'abc', clearable: true })
  await userEvent.click(field)
  await userEvent.click(host.querySelector('button')!)
  await wait(200)
  expect(events).toEqual([['update', ''], ['clear']])
  expect(document.activeElement).toBe(field)

  field.blur()
  await expect.poll(() => events.at(-1)).toEqual(['blur', ''])
})

test('a field that had no focus takes it when it is cleared, unless told not to', async () => {
  const { host, field, props } = mountField({
    modelValue: 'abc',
    clearable: true,
    focusWhenClear: false,
  })
  await userEvent.click(host.querySelector('button')!)
  await wait(50)
  expect(document.activeElement).not.toBe(field)

  Object.assign(props, { modelValue: 'abc', focusWhenClear: true })
  await expect.poll(() => host.querySelector('button')).not.toBeNull()
  host.querySelector('button')!.click()
  await expect.poll(() => document.activeElement).toBe(field)
})

test('a change that the owner refuses does not stay', async () => {
  const { field, props } = mountField({
    modelValue: '12',
    'onUpdate:modelValue': (text: string) => (props.modelValue = text.replace(/\D/g, '')),
  })
  await userEvent.type(field, 'x3')
  expect(field.value).toBe('123')
})

test('the eye shows the password and hides it again', async () => {
  const { host, field } = mountField({ modelValue: 'secret', showPassword: true })
  const types = [field.type]
  for (let taps = 0; taps < 2; taps++) {
    await userEvent.click(host.querySelector('button')!)
    types.push(field.type)
  }
  expect(types).toEqual(['password', 'text', 'password'])
})
