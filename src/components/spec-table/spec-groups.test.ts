/*
 * Checks that spec groups lose their rows without a value, then the groups left with no rows, and
 * that the badge follows the type, with "" for an unknown one.
 */
import { expect, test } from 'vitest'
import type { ConfigGroup } from '@/api/vehicles'
import { buildSpecGroups } from './spec-groups'

const group = (type: string, ...values: string[]) =>
  ({
    groupName: type,
    type,
    items: values.map((value, i) => ({ name: `item ${i}`, value })),
  }) as ConfigGroup

test('shows what has a value, under the badge of its kind', () => {
  // Only "" and an exact "-" count as no value: " - " is not trimmed and stays as item 3.
  const groups = [
    group('param', '2960 mm', '', '-', ' - '),
    group('config', 'LED'),
    group('other', 'x'),
    group('config', '', '-'),
  ]
  expect(buildSpecGroups(groups, 'Parameters', 'Configuration')).toEqual([
    {
      title: 'param',
      badge: 'Parameters',
      rows: [
        { label: 'item 0', value: '2960 mm' },
        { label: 'item 3', value: ' - ' },
      ],
    },
    { title: 'config', badge: 'Configuration', rows: [{ label: 'item 0', value: 'LED' }] },
    { title: 'other', badge: '', rows: [{ label: 'item 0', value: 'x' }] },
  ])
})
