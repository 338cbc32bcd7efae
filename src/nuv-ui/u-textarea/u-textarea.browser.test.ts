import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount } from '@/testing/mount'
import UTextarea from './u-textarea.vue'

test.each([
  { counted: false, kept: '1234567🚗' },
  { counted: true, kept: '1234567' },
])(
  'a text that is too long stays as it is unless it is counted ($counted)',
  ({ counted, kept }) => {
    const onUpdate = vi.fn()
    const { host } = mount(UTextarea, {
      ...{ modelValue: '1234567🚗', maxlength: 8, showWordLimit: counted },
      'onUpdate:modelValue': onUpdate,
    })
    expect(host.querySelector('textarea')!.value).toBe(kept)
    expect(onUpdate.mock.calls).toEqual([[kept]])
  },
)

test('one that is only to be read shows all of its text and takes the tap that opens its editor', async () => {
  const onClick = vi.fn()
  const { host } = mount(UTextarea, { modelValue: 'line\n'.repeat(20), readonly: true, onClick })
  const field = host.querySelector('textarea')!
  await expect.poll(() => field.clientHeight).toBe(field.scrollHeight)
  await userEvent.click(field, { force: true })
  expect(onClick).toHaveBeenCalledOnce()
})
