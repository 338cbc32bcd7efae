/*
 * Checks the pure functions that read versions and user agents, without a browser.
 */
import { expect, test, vi } from 'vitest'

// `device-info` touches `navigator` while it loads, so the stub must come before these dynamic
// imports; static ones would be hoisted above it.
vi.stubGlobal('navigator', {})
const { versionCodeOf } = await import('./app-info')
const { readUserAgent } = await import('./device-info')

// The last case splits into 2, 10, 0, "beta" and 3; only the first three count: 20000 + 1000 + 0.
test.each([
  ['1.4.2', '10402'],
  ['0.0.0', '0'],
  ['2.10.0-beta.3', '21000'],
])('version %s has the code %s', (version, code) => {
  expect(versionCodeOf(version)).toBe(code)
})

const chrome = 'AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0 Mobile Safari/537.36'
// The Android texts also contain "Linux", so they depend on Android being tried first.
test.each([
  [`Mozilla/5.0 (Linux; Android 10; K) ${chrome}`, 0, 'android', '10', ''],
  [
    `Mozilla/5.0 (Linux; Android 14; SM-S921B Build/UP1A) ${chrome}`,
    0,
    'android',
    '14',
    'SM-S921B',
  ],
  [`Mozilla/5.0 (Phone; OpenHarmony 5.0; HarmonyOS 5.0) ${chrome}`, 0, 'harmonyos', '5.0', ''],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X)', 5, 'ios', '17.5', 'iPhone'],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', 5, 'ios', '', 'iPad'],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', 0, 'macos', '10.15.7', ''],
  ['Mozilla/5.0 (Windows NT 10.0; Win64; x64)', 0, 'windows', '10.0', ''],
  ['curl/8', 0, '', '', ''],
])('%s', (userAgent, touchPoints, osName, osVersion, model) => {
  expect(readUserAgent(userAgent, touchPoints)).toEqual({ osName, osVersion, model })
})
