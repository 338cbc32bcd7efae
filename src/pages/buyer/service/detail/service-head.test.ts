/*
 * Checks the head of a service's page with a seller and without one, as it looks before the seller
 * is known, and the order of its pictures.
 */
import { beforeAll, expect, test } from 'vitest'
import { PublicServiceProduct } from '@/api/service-products'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildServiceBand, buildServiceIdentity, serviceImages } from './service-head'

beforeAll(() => setLocale('en'))

/**
 * The tier is kept as a literal, since a plain string would not fit the type of a seller's tier.
 */
const seller = {
  ...{ id: 1, enterpriseName: 'Lantu', avatar: '', logo: '', companyAddress: '' },
  tier: 'advanced' as const,
}

test('each picture shows once, the cover first', () => {
  // Cover and images join to b, a, "", b, a, c. The repeats and the empty one go, and b, a, c
  // remain.
  const product = fillHoles(
    { coverImage: 'b', images: ['a', '', 'b', 'a', 'c'] },
    PublicServiceProduct,
  )
  expect(serviceImages(product).map(({ url }) => url)).toEqual(['b', 'a', 'c'])
})

test('the store is named once it is known', () => {
  expect(buildServiceIdentity('Inspection', seller)).toEqual({
    ...{ eyebrow: 'Lantu · Service', name: 'Inspection', meta: '' },
    tier: { text: 'Advanced', tone: 'plain' },
    chips: [],
  })
  expect(buildServiceIdentity('Inspection', { ...seller, tier: 'gold' }).tier).toEqual({
    ...{ text: 'Gold', tone: 'gold' },
  })
  // Without a seller there is neither an eyebrow nor a tier, but the title still shows.
  expect(buildServiceIdentity('Inspection')).toMatchObject({ eyebrow: '', tier: undefined })
  expect(buildServiceBand(7, seller).map(({ text }) => text)).toEqual(['#7', 'Lantu'])
  expect(buildServiceBand(7).map(({ text }) => text)).toEqual(['#7'])
})
