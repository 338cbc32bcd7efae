/*
 * Follows three photos from storage through a change of cover to its removal, checking the
 * categories after each step.
 */
import { expect, test } from 'vitest'
import { usePublishMedia } from './use-publish-media'

test('one photo is the cover, whichever is made it', () => {
  const { images, showStored, setImageCategory, removeImage } = usePublishMedia()
  const categories = () => images.value.map(({ category }) => category)
  showStored([
    { url: 'a.jpg', category: 'side' },
    { url: 'b.jpg', category: 'main' },
    { url: 'c.jpg', category: 'main' },
  ])
  // Of two stored covers the first, b.jpg, is kept; c.jpg becomes `front45`.
  expect(categories()).toEqual(['side', 'main', 'front45'])

  setImageCategory(images.value[0]!.id, 'main')
  expect(categories()).toEqual(['main', 'front45', 'front45'])

  // Which one comes next is for the merchant to say.
  removeImage(images.value[0]!.id)
  // No other photo moves up, so the form is left without a cover.
  expect(categories()).toEqual(['front45', 'front45'])
})
