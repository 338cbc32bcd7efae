/*
 * Drives the mounted preferences panel through its buttons and keys, and compares what it marks as
 * chosen with what the stores hold. A choice passes through the panel's own selection and a delay
 * of 320 ms before it reaches the stores, so most tests steer fake time. The language, currency,
 * zone and open flag are shared by all tests and are set back around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h, nextTick, watch } from 'vue'
import { currentLocale, setLocale } from '@/locale/locale'
import { currentCurrency, setCurrency } from '@/stores/currency'
import { currentTimeZone, setTimeZone } from '@/stores/time-zone'
import { mount } from '@/testing/mount'
import { prefsPanelOpen } from './prefs-panel-open'
import PrefsPanel from './prefs-panel.vue'

/**
 * Hoisted because the mock of the Chinese texts, which is set up ahead of the imports, needs it.
 * Those texts stay on their way until a test calls `arrive`.
 */
const chinese = vi.hoisted(() => {
  let arrive = () => {}
  return { arrival: new Promise<void>((resolve) => (arrive = resolve)), arrive: () => arrive() }
})
vi.mock('@/locale/messages/zh.json', async (load) => {
  await chinese.arrival
  return load()
})

beforeEach(async () => {
  await setLocale('en')
  setCurrency('CNY')
  setTimeZone('auto')
  vi.useFakeTimers()
})
afterEach(() => {
  prefsPanelOpen.value = false
  vi.useRealTimers()
})

function panel() {
  const { host, props } = mount<{ there: boolean }>(
    ({ there }: { there: boolean }) => there && h(PrefsPanel),
    { there: true },
  )
  const open = async () => {
    prefsPanelOpen.value = true
    await nextTick()
    await nextTick()
  }
  const tap = async (...texts: string[]) => {
    for (const text of texts) {
      const buttons = [...host.querySelectorAll('button')]
      // The first button that contains the text is taken; a text that none contains makes the test
      // fail here.
      buttons.find((button) => button.textContent!.includes(text))!.click()
      await nextTick()
    }
  }
  const chosen = () =>
    [...host.querySelectorAll('[aria-checked=true]')].map((choice) => choice.textContent!.trim())
  return { props, open, tap, chosen }
}

const inUse = () => [currentLocale.value, currentCurrency.value, currentTimeZone.value]

test('what is chosen takes effect when the sheet has left, and not at all when it is cancelled', async () => {
  const { open, tap, chosen } = panel()
  await open()
  await tap('Русский', 'USD', 'Tokyo', 'Cancel')
  // Longer than the delay of 320 ms, so a choice wrongly kept after the cancel would have been
  // applied by now.
  await vi.advanceTimersByTimeAsync(400)
  expect(inUse()).toEqual(['en', 'CNY', 'auto'])

  await open()
  expect(chosen()).toEqual([
    expect.stringContaining('English'),
    'CNY ¥',
    expect.stringContaining('Follow'),
  ])
  const changes: string[][] = []
  // The watcher gathers changes made in one tick into one entry; a currency set later than the
  // language would add a second.
  const stop = watch(inUse, (preferences) => changes.push(preferences))
  await tap('Русский', 'USD', 'Tokyo', 'Confirm')
  await vi.advanceTimersByTimeAsync(319)
  expect(inUse()).toEqual(['en', 'CNY', 'auto'])
  await vi.advanceTimersByTimeAsync(1)
  // All in one moment, so that screens load anew only once.
  await expect.poll(() => changes).toEqual([['ru', 'USD', 'Asia/Tokyo']])
  stop()
})

test('the keyboard reaches the buttons without a stop at each time zone', async () => {
  vi.useRealTimers()
  const { open, chosen } = panel()
  await open()
  const tab = () => userEvent.keyboard('{Tab}')
  await tab()
  await userEvent.keyboard('{ArrowRight}')
  await tab()
  await userEvent.keyboard('{ArrowUp}')
  await tab()
  // Up from CNY, the first currency, goes round to EUR, the last.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}')
  expect(chosen()).toEqual(['Русский', 'EUR €', expect.stringContaining('Honolulu')])
  await tab()
  expect(document.activeElement!.textContent).toContain('Cancel')
})

test('a confirmed choice is not lost when the panel is opened again or goes away at once', async () => {
  const { props, open, tap, chosen } = panel()
  await open()
  await tap('EUR', 'Confirm')
  // Time stands still in this test, so it is the opening that applies the pending choice.
  await open()
  await expect.poll(chosen).toContain('EUR €')

  await tap('RUB', 'Confirm')
  // Unmounting applies what still waits for its timer.
  props.there = false
  await expect.poll(() => currentCurrency.value).toBe('RUB')
})

test('of two choices the later one counts, also when the language of the first comes after it', async () => {
  const { open, tap, chosen } = panel()
  await open()
  await tap('简体中文', 'USD', 'Confirm')
  await vi.advanceTimersByTimeAsync(320)
  await open()
  // Neither is in use yet: the panel shows the confirmed choice whose texts are still loading.
  expect(chosen().slice(0, 2)).toEqual(['简体中文', 'USD $'])
  await tap('English', 'EUR', 'Confirm')
  await vi.advanceTimersByTimeAsync(320)
  await expect.poll(inUse).toEqual(['en', 'EUR', 'auto'])

  // The first choice now resumes, finds that a later one has replaced it, and stops before it
  // stores anything.
  chinese.arrive()
  await import('@/locale/messages/zh.json')
  await nextTick()
  expect(inUse()).toEqual(['en', 'EUR', 'auto'])
})
