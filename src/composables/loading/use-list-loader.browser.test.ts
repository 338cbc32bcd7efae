/*
 * Draws three rows in a real browser, each a button that removes its own row, and taps the first
 * one twice. The next row moves up once the first is gone, and yet two must be left.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { doubleTap, mount } from '@/testing/mount'
import { useListLoader } from './use-list-loader'

test('a double tap takes one row away, not the one that follows, too', async () => {
  const Rows = defineComponent(() => {
    const { rows, load, removeRow } = useListLoader({
      fetchPage: async () => ({ list: ['first', 'second', 'third'] }),
      keyOf: (row) => row,
    })
    void load()
    return () =>
      rows.value.map((row) => h('button', { key: row, onClick: () => removeRow(row) }, row))
  })
  mount(Rows)
  await expect.element(page.getByRole('button').first()).toBeVisible()
  await doubleTap(page.getByRole('button').first().element())
  await expect.poll(() => page.getByRole('button').elements().length).toBe(2)
})
