/*
 * Mounts a switch to check its measures, the question it asks before a change, and how it treats
 * an unknown value.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount } from '@/testing/mount'
import USwitch from './u-switch.vue'

// A size given as text counts when it is a number; 0 and a word fall back to the default box.
test.each([
  { size: undefined, box: [51, 30] },
  { size: '20', box: [40, 24] },
  { size: 0, box: [51, 30] },
  { size: 'large', box: [51, 30] },
])('a switch of the size $size measures $box px', ({ size, box }) => {
  const { host } = mount(USwitch, { size, modelValue: false })
  const { width, height } = host.querySelector('.u-switch')!.getBoundingClientRect()
  expect([width, height]).toEqual(box)
})

test.each([
  { answer: undefined, changes: true },
  { answer: false, changes: false },
  { answer: Promise.resolve(), changes: true },
  { answer: Promise.resolve(false), changes: false },
])('the question before a change decides ($answer)', async ({ answer, changes }) => {
  const onUpdate = vi.fn()
  const beforeChange = vi.fn(() => answer)
  const props = { modelValue: false, beforeChange, 'onUpdate:modelValue': onUpdate }
  await userEvent.click(mount(USwitch, props).host.querySelector('button')!)
  // The question gets the value to come, and an answer of false, at once or through a promise,
  // stops the update.
  expect(beforeChange).toHaveBeenCalledWith(true)
  expect(onUpdate.mock.calls).toEqual(changes ? [[true]] : [])
})

test('a value that is neither on nor off becomes off at once', () => {
  const onUpdate = vi.fn()
  const values = { activeValue: 1, inactiveValue: 0 }
  mount(USwitch, { ...values, modelValue: undefined, 'onUpdate:modelValue': onUpdate })
  mount(USwitch, { ...values, modelValue: 1, 'onUpdate:modelValue': onUpdate })
  // Both switches share one spy: the 0 comes from the undefined one, while 1 is a known value and
  // causes no update.
  expect(onUpdate.mock.calls).toEqual([[0]])
})
