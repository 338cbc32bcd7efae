/*
 * Tests the text field in a browser together with an owner that holds its value. The helper passes
 * each update back as the new `modelValue` and records the events with their payloads, so the
 * tests see both what the field shows and what the owner is told. Several checks depend on time,
 * because the control reports a blur and a clearing with a delay.
 */
import { expect, test } from 'vitest'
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
  // `props` is used inside the handler below before this assignment is done, which works because
  // the handler runs only on a later update.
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

test('a stored text that is longer than what may be typed stays whole, and keeps its room', async () => {
  // This text has 25 characters, five more than the limit in the next line.
  const stored = 'Абдурахманов Мухаммадризо'
  const { events, field } = mountField({ modelValue: stored, maxlength: 20 })
  expect([field.value, events]).toEqual([stored, []])

  await userEvent.click(field)
  // Replacing one selected character keeps the length at 25 and is let through; inserting one at a
  // bare caret would make it 26 and is refused.
  field.setSelectionRange(0, 1)
  await userEvent.keyboard('У')
  expect(field.value).toBe(`У${stored.slice(1)}`)
  field.setSelectionRange(3, 3)
  await userEvent.keyboard('х')
  expect(field.value).toBe(`У${stored.slice(1)}`)
})

test('clearing keeps the focus, and leaving the field afterwards is told', async () => {
  const { events, host, field } = mountField({ modelValue: 'abc', clearable: true })
  await userEvent.click(field)
  await userEvent.click(host.querySelector('button')!)
  // Longer than the 150 ms by which a blur is held back, so a blur caused by the button would have
  // shown up by now. The returning focus cancels it.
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

  // Clearing has emptied the text and thereby removed the button, so a new text is needed to bring
  // it back.
  Object.assign(props, { modelValue: 'abc', focusWhenClear: true })
  await expect.poll(() => host.querySelector('button')).not.toBeNull()
  // A click from script does not move the focus by itself, so the focus seen afterwards comes from
  // the control.
  host.querySelector('button')!.click()
  await expect.poll(() => document.activeElement).toBe(field)
})

test('a change that the owner refuses does not stay', async () => {
  const { field, props } = mountField({
    modelValue: '12',
    'onUpdate:modelValue': (text: string) => (props.modelValue = text.replace(/\D/g, '')),
  })
  // After "x" the owner's value is "12" as before, so no watcher fires; the control puts the bound
  // text back on the next tick, and "3" then makes "123".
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
