import { expect, test } from 'vitest'
import { isSensitiveContextKey, redactMessage, redactStack, redactUrlQuery } from './redaction'

test.each([
  ['/a?token=abc&page=2#top', '/a?token=***&page=2#top'],
  ['/a?TOKEN=1', '/a?TOKEN=***'],
  ['/a?&&page=2', '/a?page=2'],
  ['/a?mytoken=1', '/a?mytoken=1'],
  ['/a?token', '/a?token'],
  ['/a?=token', '/a?=token'],
  ['/a?q=1?token=2', '/a?q=1?token=2'],
  ['/a?', '/a'],
  ['/a?#top', '/a#top'],
  ['/#/pages/login?token=1', '/#/pages/login?token=***'],
  ['/a', '/a'],
])('the address %s is logged as %s', (url, redacted) => {
  expect(redactUrlQuery(url)).toBe(redacted)
})

test.each([
  ['call +7 (916) 123-45-67 now', 'call *** now'],
  ['call 8 916 123-45-67 or 89161234567', 'call *** or ***'],
  ['order 8916123456', 'order 8916123456'],
  ['phone 13800138000', 'phone ***'],
  ['number 12800138000', 'number 12800138000'],
  ['to ivan.petrov+auto@mail.example.ru.', 'to ***.'],
  ['ivan@mail.r', 'ivan@mail.r'],
  ['id 11010520051231002X', 'id ***'],
  // The mobile number inside is found first, and what is left is too short for a card.
  ['id 110101199003071234', 'id 110101***4'],
  ['1010101010101010', '***0'],
  ['10101010101010101', '***01'],
  ['101010101010101010101010101010101', '******'],
  ['car LSVAA4182E2123456', 'car ***'],
  ['car lsvaa4182e2123456', 'car lsvaa4182e2123456'],
  [`token ${'a'.repeat(24)}`, 'token ***'],
  [`token ${'a'.repeat(23)}`, `token ${'a'.repeat(23)}`],
  ['', ''],
])('the message "%s" is logged as "%s"', (message, redacted) => {
  expect(redactMessage(message)).toBe(redacted)
})

const JWT = 'eyJhbGciOiJIUzI1NiJ9.eyJ1aWQiOjd9.q3-Xa_9'
const nested = {
  user: { email: 'li.wei@auto.cn', auth: { password: 'dream "car" 9', token: 't0k' } },
}

/** What must be gone, and what the reader of the log still needs. */
const LEAKS: [event: string, gone: string[], kept: string][] = [
  [`GET /common/auth/me -> HTTP 500: jwt malformed: ${JWT}`, JWT.split('.'), 'HTTP 500'],
  ['Authorization: Bearer ab/cd+ef== refused', ['ab/cd', 'ef=='], 'refused'],
  ['{"refreshToken":"r1.s2","page":2}', ['r1', 's2'], '"page":2'],
  [JSON.stringify(nested), ['li.wei', 'dream', 'car', ' 9', 't0k'], '"user"'],
  [JSON.stringify({ body: JSON.stringify(nested) }), ['li.wei', 'dream', 't0k'], 'body'],
  ["login failed { email: 'a@b.cc', pwd: 'hunter 2' }", ['a@b.cc', 'hunter', ' 2'], 'login failed'],
  ['cut off in "password":"hunter2 and mo', ['hunter2', 'mo'], 'cut off'],
  [
    '/users?email=li%40auto.cn&phone=%2B7916%20123%2045%2067',
    ['li', 'auto', '916', '67'],
    '/users',
  ],
  ['https://li:hunter2@files.example.com/a.jpg', ['hunter2'], 'https://li'],
  ['load https://velmor-media.example/a.jpg?Expires=17&Signature=a%2Fb%3D: 403', ['a%2Fb'], '403'],
  ['ws://localhost:5180/api/ws?token=short closed', ['short'], 'closed'],
  ['new user 79161234567, 138 0013 8000, +86 139-1234-5678', ['916', '8000', '5678'], 'new user'],
  ['call +971 50 123 4567 or +49 (170) 1234567', ['123', '4567'], 'call'],
]

test.each(LEAKS)('%s gives nothing away', (event, gone, kept) => {
  const stack = `Error: ${event}\n    at sendPasswordResetCodeToEmailAddress (https://app/assets/login-4f.js:1:2044)`
  for (const redacted of [redactMessage(event), redactStack(stack)]) {
    for (const secret of gone) expect(redacted).not.toContain(secret)
    expect(redacted).toContain(kept)
  }
  expect(redactStack(stack)).toContain(
    'sendPasswordResetCodeToEmailAddress (https://app/assets/login-4f.js:1:2044)',
  )
})

test('ordinary messages stay readable', () => {
  const messages = [
    "TypeError: Cannot read properties of undefined (reading 'price')",
    'Unexpected token < in JSON at position 0',
    'GET /common/vehicles -> network (code -1) Failed to fetch',
    'order_submit_failed at 2025-03-07T10:20:30+08:00',
  ]
  for (const message of messages) {
    expect(redactMessage(message)).toBe(message)
    expect(redactStack(message)).toBe(message)
  }
})

test.each(['a', 'a.', '?', '@a.'])('a long text of "%s" takes no time to speak of', (part) => {
  const text = part.repeat(1e5 / part.length)
  const times = Array.from({ length: 5 }, () => {
    const start = performance.now()
    redactMessage(text)
    return performance.now() - start
  })
  // A crowded machine slows some of them; going over the text once for each character would slow them all.
  expect(Math.min(...times)).toBeLessThan(1000)
})

test('context keys that hold a sensitive word anywhere are sensitive', () => {
  const keys = ['addressId', 'province', 'signal', 'userPhone', 'units', 'orderId']
  expect(keys.filter(isSensitiveContextKey)).toEqual(keys.slice(0, 4))
})
