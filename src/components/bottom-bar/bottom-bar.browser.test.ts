/*
 * Checks where the bottom bar stands and how much room it takes in the page while the keyboard and
 * its own `lift` push it up. The keyboard is played by setting its height in the shared state that
 * the bar reads.
 */
import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import { setKeyboardHeight, useKeyboardHeight } from '@/composables/forms/use-keyboard-height'
import { mount } from '@/testing/mount'
import BottomBar from './bottom-bar.vue'

interface Page {
  hasBar: boolean
  lift?: number
}

test('it rises above the keyboard or by its lift, and keeps room for both in the page', async () => {
  const actions = [{ key: 'send', text: 'Send', primary: true }]
  const { host, props } = mount<Page>(
    ({ hasBar, lift }: Page) => hasBar && h(BottomBar, { actions, avoidKeyboard: true, lift }),
    { hasBar: true },
  )
  // `raised` is the gap below the bar, `above` what its wrapper takes beyond the bar's own height.
  const layout = () => {
    const { bottom, height } = host.querySelector('.bottom-bar__bar')!.getBoundingClientRect()
    const room = host.querySelector('.bottom-bar')!.getBoundingClientRect().height
    return { raised: window.innerHeight - bottom, above: room - height }
  }
  await expect.poll(layout).toEqual({ raised: 0, above: 0 })
  setKeyboardHeight(280)
  await expect.poll(layout).toEqual({ raised: 280, above: 280 })
  // The larger of the two counts, not their sum: 280 and 300 give 300.
  props.lift = 300
  await expect.poll(layout).toEqual({ raised: 300, above: 300 })

  // The height is still 280 here, so the keyboard state must be cleared by the bar's going.
  props.hasBar = false
  await nextTick()
  expect(useKeyboardHeight().keyboardVisible.value).toBe(false)
})
