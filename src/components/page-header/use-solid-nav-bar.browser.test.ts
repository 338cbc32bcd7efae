import { expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { mount } from '@/testing/mount'
import { useSolidNavBar } from './use-solid-nav-bar'

/** A page with a text that comes late and stands 300 px below the window's top. */
function page(...args: Parameters<typeof useSolidNavBar>) {
  const textShown = ref(false)
  let bar!: ReturnType<typeof useSolidNavBar>
  mount(
    defineComponent(() => {
      bar = useSolidNavBar(...args)
      return () =>
        h(
          'p',
          { id: bar.heroTextId(0), style: 'position:fixed;top:300px' },
          textShown.value && 'Cars',
        )
    }),
  )
  const scrollTo = (scrollTop: number) => bar.onScroll({ detail: { scrollTop } })
  /** Scrolls back at once: the text would be measured where it does not move to. */
  const solidAt = (scrollTop: number) => {
    scrollTo(scrollTop)
    const isSolid = bar.solid.value
    scrollTo(0)
    return isSolid
  }
  return { textShown, solidAt }
}

// The window of the tests is 390 px wide: 0.52 px a rpx, and 58.24 px for the header.
test('the header turns solid when the picture has left it', () => {
  const { solidAt } = page(482)
  expect([192, 193, 10].map(solidAt)).toEqual([false, true, false])
})

test('with a text on the picture it turns solid when the text has slid under it', async () => {
  const { textShown, solidAt } = page(482, false, 1)
  textShown.value = true
  await expect.poll(() => [193, 241, 242].map(solidAt)).toEqual([false, false, true])
})
