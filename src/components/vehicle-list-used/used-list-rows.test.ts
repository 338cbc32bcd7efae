import { expect, test, vi } from 'vitest'
import { sendRequest } from '@/api/http'
import type { UsedCarListItem } from '@/api/used-cars'
import { buildUsedListRows, usedExtraLine } from './used-list-rows'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))

test.each([
  ['Gas', 'Auto,Manual', 'Gasoline · Automatic / Manual'],
  ['Gas,Steam', '', 'Gasoline'],
  ['Steam', 'Auto', 'Automatic'],
])('energy "%s" and gearbox "%s" read "%s"', (energy, gearbox, line) => {
  const labels = new Map([
    ['Gas', 'Gasoline'],
    ['Auto', 'Automatic'],
    ['Manual', 'Manual'],
  ])
  expect(usedExtraLine(labels, energy, gearbox)).toBe(line)
})

test('a lost picture leaves one card without, and a cached list asks for none', async () => {
  const send = vi.mocked(sendRequest).mockImplementation(async ({ data }) => {
    const { key } = data as { key: string }
    if (key === 'lost.jpg') throw new Error(key)
    return { url: `https://signed/${key}` }
  })
  const cars = ['lost.jpg', 'kept.jpg', 'https://x/1.jpg'].map(
    (coverImage, id) => ({ id, coverImage, energyType: '', gearboxType: '' }) as UsedCarListItem,
  )
  const covers = async (isCached: boolean) =>
    (await buildUsedListRows(cars, { tagKey: '', isCached })).map(({ card }) => card.coverImage)

  expect(await covers(true)).toEqual(['', '', 'https://x/1.jpg'])
  expect(send).not.toHaveBeenCalled()
  expect(await covers(false)).toEqual(['', 'https://signed/kept.jpg', 'https://x/1.jpg'])
})
