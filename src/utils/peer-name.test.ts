import { expect, test } from 'vitest'
import { cleanPeerName } from './peer-name'

test.each([
  [' Alexey ', 'Alexey'],
  ['Alexey (alexey@example.com)', 'Alexey'],
  ['阿列克谢（alexey@example.com）', '阿列克谢'],
  ['Alexey (Moscow)', 'Alexey (Moscow)'],
  ['Alexey (alexey@example.com) (Moscow)', 'Alexey (alexey@example.com) (Moscow)'],
  ['(alexey@example.com)', '(alexey@example.com)'],
  ['', ''],
])('%j is shown as %j', (name, shown) => {
  expect(cleanPeerName(name)).toBe(shown)
})
