/*
 * Runs `keepNewer` and `withOneCover` one after the other, as a merge of photos alone can leave
 * two covers or none. Both sides start from "a! b"; the stored side has full addresses, so photos
 * must be matched by file and not by equal text.
 */
import { expect, test } from 'vitest'
import type { VehicleImageCategory } from '@/api/vehicles'
import { keepNewer } from '@/composables/forms/keep-newer'
import { newListing } from './listing-values'
import { LISTING_MERGES, LISTING_UNITS, withOneCover } from './merge-listing'

/** A listing with these photos: "a! b" has two, of which the first is the cover. */
function listing(photos: string, host = '') {
  const images = photos.split(' ').map((photo) => {
    const category: VehicleImageCategory = photo.endsWith('!') ? 'main' : 'front45'
    return { url: `${host}${photo.replace('!', '')}.jpg`, category }
  })
  // Each case needs a photo with "!", or this throws.
  const coverImage = images.find(({ category }) => category === 'main')!.url
  return { ...newListing(), images, coverImage }
}

// Stored photos come first, then those that only the form added. In the last case the two removals
// leave nothing, so the form's own photo returns.
test.each([
  ['both have added one', 'a! b x', 'a! b n', 'a! b n x'],
  ['both have chosen another cover', 'a b!', 'a b n!', 'a b! n'],
  ['one has chosen the photo that the other one has taken away', 'a b!', 'a! n', 'a! n'],
  ['one has taken away the old cover of the other one', 'a b!', 'b! n', 'b! n'],
  ['the new cover of one is gone for the other one', 'a!', 'a b!', 'a!'],
  ['each has left only another one', 'a!', 'b!', 'a!'],
])('when %s, a car has one cover and all that they want', (_, photos, stored, saved) => {
  const form = listing(photos)
  const now = listing(stored, 'https://files.example/')
  const merged = keepNewer(now, [listing('a! b'), form], LISTING_UNITS, LISTING_MERGES)
  const { images, coverImage } = withOneCover(merged, form)
  const nameOf = (url: string) => /(\w)\.jpg$/.exec(url)![1]!
  const shown = images.map(({ url, category }) => nameOf(url) + (category === 'main' ? '!' : ''))
  expect(shown.join(' ')).toBe(saved)
  // The address and the category must name the same photo.
  expect(saved).toContain(`${nameOf(coverImage)}!`)
})
