/*
 * Checks how an event is built, cut to size and turned into its wire form, with the trail and the
 * context going through their text forms on the way. The functions are called directly, with no
 * queue or storage between them. Lengths in the inputs are chosen to fall just around the caps.
 */
import { expect, test, vi } from 'vitest'
import {
  breadcrumbText,
  buildContextJson,
  newLogEvent,
  parseBreadcrumbText,
  toWireEvent,
} from './log-events'

vi.stubGlobal('navigator', { onLine: true, connection: { type: 'wifi' } })

test('a context keeps harmless pairs and masks what their values give away', () => {
  const json = buildContextJson([
    { key: ' units ', value: '2' },
    { key: '  ', value: 'nameless' },
    { key: 'addressId', value: '7' },
    { key: 'province', value: 'Guangdong' },
    { key: 'form', value: '{"buyer":{"email":"li@auto.cn","password":"dream car"}}' },
  ])
  // The blank name and the two sensitive keys are gone, and " units " is trimmed. Masking works on
  // the text of `form`, which need not remain valid JSON inside.
  expect(JSON.parse(json)).toEqual({
    units: '2',
    form: '{"buyer":{"email":"***","password":***}}',
  })
  expect(buildContextJson([{ key: 'signal', value: '1' }])).toBe('')
})

test('a context ends before the pair that makes it too long', () => {
  const pair = (key: string, length: number) => ({ key, value: 'a b '.repeat(length / 4) })
  // Each long pair takes 2006 characters, so a and b with comma and braces make 4015 of 4096.
  // Adding c passes the cap and ends the loop, so d is left out although it would fit.
  const json = buildContextJson([pair('a', 2000), pair('b', 2000), pair('c', 2000), pair('d', 4)])
  expect(Object.keys(JSON.parse(json))).toEqual(['a', 'b'])
})

test('a long trail loses its oldest steps', () => {
  const trail = Array.from({ length: 20 }, (_, step) => ({
    at: 1_760_000_000_000 + step,
    page: `/pages/${'a'.repeat(100)}`,
    action: 'page',
  }))
  const text = breadcrumbText(trail)
  expect(text.length).toBeLessThanOrEqual(1300)
  // A line has 126 characters: ten with their line breaks make 1269, eleven would make 1396 and
  // pass the cap of 1300.
  expect(parseBreadcrumbText(text)).toEqual(trail.slice(-10))
  expect(parseBreadcrumbText('1|/a|page\nbroken\n2|/b|tap:contact|more')).toEqual([
    { at: 1, page: '/a', action: 'page' },
    { at: 2, page: '/b', action: 'tap:contact' },
  ])
})

test('an event goes out with the parts it has', () => {
  const event = newLogEvent({
    logType: 'error',
    level: 'error',
    message: '🚗'.repeat(3000),
    stack: 'x'.repeat(20_000),
  })
  expect(event.eventId).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
  // The message is cut by code points, so 2048 cars remain although each takes two UTF-16 units; a
  // cut by units could split one.
  expect(event.message).toBe('🚗'.repeat(2048))
  expect(event.stack).toHaveLength(16_384)

  const { request, context, network, breadcrumb } = toWireEvent(event)
  // The empty texts that `newLogEvent` fills in become a missing request, a missing context and an
  // empty trail.
  expect([request, context, breadcrumb]).toEqual([undefined, undefined, []])
  expect(network).toEqual({ type: 'wifi', online: true })

  const failed = { ...event, requestUrl: '/a', requestMethod: 'GET', contextJson: '{"a":"1"}' }
  expect(toWireEvent(failed)).toMatchObject({
    request: { method: 'GET', url: '/a', status: 0, durationMs: 0, errorCode: '' },
    context: { a: '1' },
  })
})
