/*
 * Checks the rules of the licence photo draft: what is submitted for each state of it, when a
 * photo counts as present, and which picked files are refused.
 */
import { expect, test } from 'vitest'
import {
  checkLicenceImage,
  emptyLicencePhoto,
  hasLicence,
  licenceSubmitValue,
  removedLicence,
  storedLicence,
} from './licence-draft'

// An address, or a key of 513 characters, one over the limit, gives undefined, so the listing's
// photo is left alone.
test.each([
  ['nothing', emptyLicencePhoto(), undefined],
  ['a stored photo', storedLicence('https://a/b.jpg'), undefined],
  ['a stored photo that is removed', removedLicence(storedLicence('b.jpg')), ''],
  // The listing may have it: a save can arrive without an answer.
  ['another one that is removed', removedLicence({ ...emptyLicencePhoto(), newKey: 'c.jpg' }), ''],
  ['another photo', { ...storedLicence('b.jpg'), newKey: 'c.jpg' }, 'c.jpg'],
  ['an address', { ...emptyLicencePhoto(), newKey: 'https://a/b.jpg' }, undefined],
  ['an endless key', { ...emptyLicencePhoto(), newKey: 'k'.repeat(513) }, undefined],
])('%s is sent as it has to be', (_, photo, sent) => expect(licenceSubmitValue(photo)).toBe(sent))

test('a photo that was removed is gone', () => {
  expect(hasLicence(storedLicence('b.jpg'))).toBe(true)
  // `existing` alone would count as a photo, but `cleared` outweighs it.
  expect(hasLicence({ ...emptyLicencePhoto(), existing: true, cleared: true })).toBe(false)
})

// 20,971,520 bytes are exactly 20 MB and still pass. The ending needs its dot, so a bare "jpg"
// fails.
test.each([
  ['licence.PNG', 20_971_520, ''],
  ['licence.jpeg', 20_971_521, 'merchantLicence.errTooLarge'],
  ['licence.heic', 1, 'merchantLicence.errFormat'],
  ['jpg', 1, 'merchantLicence.errFormat'],
])('%s of %d bytes: "%s"', (path, bytes, problem) =>
  expect(checkLicenceImage(path, bytes)).toBe(problem),
)
