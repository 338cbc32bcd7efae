/*
 * Double taps the delete button of the first picture, whose removal moves the next one into its
 * place.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { setLocale } from '@/locale/locale'
import { doubleTap, mount } from '@/testing/mount'
import PictureGrid from './picture-grid.vue'

test('a double tap takes one picture away, not the next one, too', async () => {
  await setLocale('en')
  const { props } = mount(PictureGrid, {
    pictures: ['a.jpg', 'b.jpg', 'c.jpg'],
    // Removes at once, so a second call with index 0 would take b.jpg as well.
    onRemove: (index: number) => (props.pictures = props.pictures.filter((_, at) => at !== index)),
  })
  await doubleTap(page.getByRole('button', { name: 'Delete' }).first().element())
  expect(props.pictures).toEqual(['b.jpg', 'c.jpg'])
})
