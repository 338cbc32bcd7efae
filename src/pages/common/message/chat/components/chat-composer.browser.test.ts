import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { reactive } from 'vue'
import { mount } from '@/testing/mount'
import type { ChatComposer } from '../use-chat-composer'
import ChatComposerBar from './chat-composer.vue'

afterEach(() => vi.restoreAllMocks())

test.each([
  { device: 'a computer', matches: true, sent: ['Hello\nthere'], draft: 'Hello\nthere' },
  { device: 'a phone', matches: false, sent: [], draft: 'Hello\nthere\n' },
])('what Enter does on $device', async ({ matches, sent, draft }) => {
  // Whatever media query the bar asks, the answer is the same, and that alone makes the device.
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches } as MediaQueryList)
  const told: string[] = []
  const composer = reactive({
    draft: '',
    onDraftInput: (text: string) => (composer.draft = text),
    // Sending leaves the draft in place, so the computer case still finds its text afterwards.
    onSend: () => told.push(composer.draft),
  })
  const { host } = mount(ChatComposerBar, { composer: composer as unknown as ChatComposer })
  const field = host.querySelector('textarea')!
  await userEvent.type(field, 'Hello{Shift>}{Enter}{/Shift}there{Enter}')
  expect({ sent: told, draft: composer.draft }).toEqual({ sent, draft })
  expect(document.activeElement).toBe(field)
})
