/*
 * Checks how the currency store formats prices, takes and keeps exchange rates, and loads the
 * names of currencies. Each test sets the replies by path, loads a new copy of the app's modules
 * through `startApp` and then works on the refs and functions it returns. The request function is
 * the one mock shared by all those copies, and the clock stands at `NOW` unless a test moves it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { RequestOptions } from '@/api/http'
import { fillHoles } from '@/utils/record'

/**
 * `vi.mock` is moved above the imports, so the function its factory uses has to be created there
 * too.
 */
const { sendRequest } = vi.hoisted(() => ({ sendRequest: vi.fn() }))
vi.mock('@/api/http', () => ({ sendRequest }))
// Each test loads the app afresh, which a busy machine takes its time for.
vi.setConfig({ testTimeout: 30_000 })

const NOW = 1_760_000_000_000
const NAMES = { nameZh: '美元', nameEn: 'US dollar', nameRu: 'Доллар США' }

/** The store as at the start of the app, with what earlier runs have stored. */
async function startApp(stored: Record<string, string> = {}) {
  // Rates and the chosen currency live in module variables; without the reset they would leak from
  // one test into the next. The stored texts are written before the store is imported, so that it
  // finds them however early it reads.
  vi.resetModules()
  const storage = await import('@/platform/storage')
  for (const [key, text] of Object.entries(stored)) storage.writeText(key, text)
  return {
    ...storage,
    ...(await import('./currency')),
    ...(await import('@/locale/locale')),
  }
}

/** What the backend answers by path; any other call fails. */
function answer(replies: Record<string, unknown>) {
  sendRequest.mockImplementation(async ({ url, emptyReply }: RequestOptions) => {
    // Imported here because a reset of the modules makes a new class: an error of an older copy
    // would fail an `instanceof` check in the app.
    const { ApiError } = await import('@/api/api-error')
    // The path has to be present, not its value: a reply of `undefined` still counts as an answer,
    // with its holes filled from `emptyReply`.
    if (!(url in replies)) throw new ApiError(-1, '')
    return fillHoles(replies[url], emptyReply)
  })
}

beforeEach(() => {
  vi.restoreAllMocks()
  vi.useFakeTimers({ now: NOW, toFake: ['Date', 'performance', 'setTimeout', 'clearTimeout'] })
  sendRequest.mockReset()
  // Until a test gives replies every request fails, so a fetch at the start cannot overwrite the
  // rates under test.
  answer({})
})

test('a price reads right in every language and currency', async () => {
  const { formatPrice, setCurrency, setLocale } = await startApp()
  // These rest on the default rates: 123,456 CNY × 0.138 is 17,036.9, shown as $17,037 in Chinese
  // and shortened to $17k in English.
  const prices = {
    zh: { CNY: '¥12.35万', USD: '$17,037', RUB: '1,419,744 ₽', EUR: '€14,938' },
    en: { CNY: '¥123.5k', USD: '$17k', RUB: '1.4M ₽', EUR: '€14.9k' },
    ru: { CNY: '¥123.5 тыс.', USD: '$17 тыс.', RUB: '1.4 млн ₽', EUR: '€14.9 тыс.' },
  }
  for (const [locale, texts] of Object.entries(prices)) {
    await setLocale(locale as keyof typeof prices)
    for (const [currency, text] of Object.entries(texts)) {
      setCurrency(currency)
      // The table is written with plain spaces, while the formatted price has no-break ones that
      // keep number and unit on one line.
      expect(formatPrice(123_456)).toBe(text.replaceAll(' ', '\u00a0'))
      expect(formatPrice(0)).toBe('')
    }
  }
})

test('the rates of the backend turn into what one CNY buys and are kept', async () => {
  // The backend tells what one unit costs in CNY, so 8 for USD becomes 1 / 8 = 0.125. The zero for
  // RUB and the missing EUR leave their defaults, and GBP is not kept at all.
  answer({ '/common/v2/fx-rates': { rates: { USD: 8, RUB: 0, GBP: 9 } } })
  const { loadFxRates, fxRates, readText } = await startApp()
  await loadFxRates()
  expect(fxRates.value).toEqual({ CNY: 1, USD: 0.125, RUB: 11.5, EUR: 0.121 })
  const kept = ['CNY', 'USD', 'RUB', 'EUR', 'ts'].map((key) => readText(`velmor.fxRates.${key}`))
  expect(kept).toEqual(['1', '0.125', '11.5', '0.121', String(NOW)])
})

test.each([[{ rates: { GBP: 9, USD: -1 } }], [undefined]])(
  'a reply without a rate of ours changes nothing: %j',
  async (reply) => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    answer({ '/common/v2/fx-rates': reply })
    const { loadFxRates, fxRates, DEFAULT_FX_RATES, storageInfo } = await startApp()
    await loadFxRates()
    // `toBe` asks for the same object: the rates are left alone, not replaced by an equal copy.
    expect(fxRates.value).toBe(DEFAULT_FX_RATES)
    // Not even a time is stored, which would make rates look fresh that never came.
    expect(storageInfo().keys).toEqual([])
    expect(warn).toHaveBeenCalledOnce()
  },
)

// Saved rates hold for an hour inclusive; one millisecond more and USD falls back from 0.2 to
// 0.138. The unreadable RUB rate falls back alone, without spoiling the USD one beside it.
test.each([
  [3_600_000, { CNY: 1, USD: 0.2, RUB: 11.5, EUR: 0.121 }],
  [3_600_001, { CNY: 1, USD: 0.138, RUB: 11.5, EUR: 0.121 }],
])('rates that were saved %s ms ago', async (age, rates) => {
  const { initCurrencyStore, fxRates, currentCurrency, convertFromCny } = await startApp({
    'velmor.currency': 'USD',
    'velmor.fxRates.USD': '0.2',
    'velmor.fxRates.RUB': 'many',
    'velmor.fxRates.ts': String(NOW - age),
  })
  initCurrencyStore()
  expect(currentCurrency.value).toBe('USD')
  expect(fxRates.value).toEqual(rates)
  expect(convertFromCny(1000)).toBe(rates.USD * 1000)
})

test('starting fetches the rates and the names, once, and again what has failed', async () => {
  const options = [{ code: 'USD', ...NAMES }, { code: 'GBP', ...NAMES }, null]
  answer({ '/common/v2/currency-options': { list: options } })
  const { initCurrencyStore, currencyOptions, currencyDisplayName, fxRates, setLocale } =
    await startApp()
  expect(['USD', 'GBP'].map(currencyDisplayName)).toEqual(['USD $', 'GBP'])

  initCurrencyStore()
  // The second start must add no requests: the list below has one call for each path.
  initCurrencyStore()
  await expect.poll(() => currencyOptions.value).toEqual([options[0]])
  const calls = sendRequest.mock.calls.map(([{ url, silent }]) => [url, silent])
  expect(calls).toEqual([
    ['/common/v2/fx-rates', true],
    ['/common/v2/currency-options', true],
  ])
  for (const [locale, name] of [
    ['zh', '美元'],
    ['en', 'US dollar'],
    ['ru', 'Доллар США'],
  ] as const) {
    await setLocale(locale)
    expect(currencyDisplayName('USD')).toBe(name)
  }

  // Only the rates had failed. Their retry within two seconds is the third call; a repeated
  // request for the names would make it four.
  answer({ '/common/v2/fx-rates': { rates: { USD: 8 } } })
  await vi.advanceTimersByTimeAsync(2000)
  expect(fxRates.value.USD).toBe(1 / 8)
  expect(sendRequest).toHaveBeenCalledTimes(3)
})

test('only a supported currency is taken and kept', async () => {
  const { setCurrency, currentCurrency, readText } = await startApp()
  setCurrency('GBP')
  // Codes are matched exactly, so lower case is refused just as an unsupported currency is.
  setCurrency('usd')
  expect([currentCurrency.value, readText('velmor.currency')]).toEqual(['CNY', ''])
  setCurrency('RUB')
  expect([currentCurrency.value, readText('velmor.currency')]).toEqual(['RUB', 'RUB'])
})
