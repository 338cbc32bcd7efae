import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { setLocale } from '@/locale/locale'
import { mount } from '@/testing/mount'
import PictureGrid from './picture-grid.vue'

test('a double tap takes one picture away, not the next one, too', async () => {
  await setLocale('en')
  const { props } = mount(PictureGrid, {
    pictures: ['a.jpg', 'b.jpg', 'c.jpg'],
    onRemove: (index: number) => (props.pictures = props.pictures.filter((_, at) => at !== index)),
  })
  await userEvent.dblClick(page.getByRole('button', { name: 'Delete' }).first())
  expect(props.pictures).toEqual(['b.jpg', 'c.jpg'])
})
