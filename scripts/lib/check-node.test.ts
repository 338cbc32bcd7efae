/*
 * Tests isInRange against the engines range of package.json, so changing that range can change the
 * expected list.
 */
import { expect, test } from 'vitest'
import { engines } from '../../package.json'
import { isInRange } from './check-node.mjs'

test('only the versions of Node.js that all packages run on are taken', () => {
  const versions = ['18.20.8', '20.18.3', '20.19.0', '21.7.3', '22.2.0', '22.13.0', '23.11.0']
  const taken = [...versions, '24.0.0', '26.1.0'].filter((version) =>
    isInRange(version, engines.node),
  )
  // 22.2.0 drops out by its minor alone, as 22.13.0 stays.
  expect(taken).toEqual(['20.19.0', '22.13.0', '24.0.0', '26.1.0'])
})
