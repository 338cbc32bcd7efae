/*
 * Taps boxes in a browser, first in a group with limits, then alone with values of their own, then
 * in a disabled form. The group cases go through `mountGroup`, which feeds each reported choice
 * back as the new model value, so a later tap meets the state that the earlier ones left.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h, ref } from 'vue'
import { mount } from '@/testing/mount'
import UCheckboxGroup from '../u-checkbox-group/u-checkbox-group.vue'
import UForm from '../u-form/u-form.vue'
import UCheckbox from './u-checkbox.vue'

/** A group of three boxes whose owner applies each change. */
function mountGroup(limits: object, names: string[]) {
  const chosen = ref(names)
  // The render function reads `chosen`, so each update draws the group again with the new names.
  const { host } = mount(() =>
    h(
      UCheckboxGroup<string>,
      { ...limits, modelValue: chosen.value, 'onUpdate:modelValue': (to) => (chosen.value = to) },
      () => ['a', 'b', 'c'].map((name) => h(UCheckbox, { name, label: name })),
    ),
  )
  const boxes = host.querySelectorAll('.u-checkbox')
  const tap = (name: string) => userEvent.click(boxes['abc'.indexOf(name)]!)
  return { chosen, tap }
}

test('a full group takes no further box until one is given back', async () => {
  const { chosen, tap } = mountGroup({ max: 2 }, ['a', 'b'])
  await tap('c')
  expect(chosen.value).toEqual(['a', 'b'])
  await tap('a')
  // The same tap that was refused at two of two now passes, because giving back "a" left one place
  // free.
  await tap('c')
  expect(chosen.value).toEqual(['b', 'c'])
})

test('the last box that has to stay is kept', async () => {
  const { chosen, tap } = mountGroup({ min: 1 }, ['a'])
  await tap('a')
  expect(chosen.value).toEqual(['a'])
  await tap('b')
  await tap('a')
  expect(chosen.value).toEqual(['b'])
})

// The third case holds neither of the two values: "maybe" counts as unchecked, so a tap gives
// "yes".
test.each([
  { bound: 'no', told: 'yes' },
  { bound: 'yes', told: 'no' },
  { bound: 'maybe', told: 'yes' },
])('a box with values of its own turns "$bound" into "$told"', async ({ bound, told }) => {
  const onUpdate = vi.fn()
  const values = { modelValue: bound, trueValue: 'yes', falseValue: 'no' }
  const { host } = mount(UCheckbox, { ...values, 'onUpdate:modelValue': onUpdate })
  await userEvent.click(host.querySelector('[role=checkbox]')!)
  expect(onUpdate.mock.calls).toEqual([[told]])
})

test('in a disabled form a box keeps its value, and the tap goes to what lies around', async () => {
  const onUpdate = vi.fn()
  const onClick = vi.fn()
  const { host } = mount(() =>
    h(UForm, { disabled: true, onClick }, () => h(UCheckbox, { 'onUpdate:modelValue': onUpdate })),
  )
  // With `force` the click does not wait for the box to become enabled, which it never does here.
  await userEvent.click(host.querySelector('[role=checkbox]')!, { force: true })
  expect(onUpdate).not.toHaveBeenCalled()
  expect(onClick).toHaveBeenCalledOnce()
})
