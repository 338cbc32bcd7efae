/*
 * Drives the lazy pager inside a mounted component, since its first pages are created in a mounted
 * hook, and follows which keys are created as the page changes.
 */
import { expect, test } from 'vitest'
import { defineComponent, nextTick, ref } from 'vue'
import { mount } from '@/testing/mount'
import { useLazyPager } from './use-lazy-pager'

test('pages are created beside the current one, and stay', async () => {
  const keys = ['a', 'b', 'c', 'd', 'e', 'f']
  const current = ref('c')
  let pager!: ReturnType<typeof useLazyPager>
  mount(
    defineComponent(() => {
      pager = useLazyPager(
        () => keys,
        () => current.value,
        (key) => (current.value = key),
      )
      return () => null
    }),
  )
  const mounted = () => keys.filter(pager.isMounted).join('')
  const turnTo = async (index: number) => {
    // Stands for a finger's swipe; the watcher that creates the neighbours has run only after the
    // next tick.
    pager.onPagerChange({ detail: { current: index, source: 'touch' } })
    await nextTick()
    return [current.value, pager.pagerIndex.value, mounted()]
  }

  expect([pager.pagerReady.value, mounted()]).toEqual([true, 'bcd'])
  expect(await turnTo(4)).toEqual(['e', 4, 'bcdef'])
  // Index 9 has no key, so the change is dropped and everything stays as it was.
  expect(await turnTo(9)).toEqual(['e', 4, 'bcdef'])
  // Before "a" there is no neighbour, and the missing key is skipped; "c" to "f" stay created.
  expect(await turnTo(0)).toEqual(['a', 0, 'abcdef'])
})
