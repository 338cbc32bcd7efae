/*
 * Mounts the index bar with its anchors in a browser and checks both directions: scrolling the
 * list marks a letter, and a finger on the letters scrolls the list. The helper builds sections of
 * equal height, so each expected scroll position is a multiple of 420. Its letters are reactive,
 * which lets a test add a section after mounting.
 */
import { h, ref } from 'vue'
import { expect, test } from 'vitest'
import { startTouch } from '@/platform/touch'
import { dragFinger, mount, wait } from '@/testing/mount'
import UIndexAnchor from '../u-index-anchor/u-index-anchor.vue'
import UIndexBar from './u-index-bar.vue'

startTouch()

/** A heading and ten rows for each letter: 420 px a section. */
function showBar(props: Record<string, unknown> = {}) {
  // C is left out so that a test can later put it between sections that are already there.
  const letters = ref([...'ABDE'])
  const told: unknown[][] = []
  const { host } = mount(() =>
    h(
      UIndexBar,
      {
        indexSize: 50,
        customStyle: 'height: 400px',
        onContentScroll: (...args: unknown[]) => told.push(args),
        ...props,
      },
      () =>
        letters.value.flatMap((letter) => [
          h(UIndexAnchor, { key: letter, index: letter, customStyle: 'height: 20px' }),
          h('div', { key: `${letter}-rows`, style: 'height: 400px' }),
        ]),
    ),
  )
  const list = host.querySelector('.p-scroll')!
  const text = (part: string) => host.querySelector(`.u-index-${part}`)?.textContent.trim()
  return { host, letters, told, list, active: () => text('anchor--active'), text }
}

test('scrolling marks the section in sight and tells how far it is gone', async () => {
  const { told, list, active } = showBar({ sticky: true })
  await wait(20)
  expect(active()).toBe('A')
  // B begins at 420, D at 840. At 1000 the list is 160 px into D, while 419 is one pixel short of
  // B and still belongs to A.
  for (const [top, letter, position, offset] of [
    [420, 'B', 1, 0],
    [1000, 'D', 2, 160],
    [419, 'A', 0, 419],
  ] as const) {
    list.scrollTop = top
    await expect.poll(() => told.at(-1)).toEqual([position, offset])
    expect(active()).toBe(letter)
  }
})

test('a finger on the column brings the list to its letters, also after a scroll by hand', async () => {
  const { list, active, text } = showBar()
  await wait(20)
  // Four letters of 50 px in the middle of 400.
  let indicated
  await dragFinger([380, 110], [380, 220], {
    thumb: [20, 600],
    // Read while the finger is down, since the indicator disappears after the touch.
    whileDown: () => (indicated = text('bar__indicator')),
  })
  // The column reaches from 100 to 300. The finger ends at 220, which is 120 px into it and so in
  // the third slot, D.
  expect(indicated).toBe('D')
  expect(list.scrollTop).toBe(840)
  await expect.poll(() => text('bar__indicator')).toBeUndefined()

  // At 860 the current letter is still D. Touching D again must bring the list back to 840,
  // although the letter does not change.
  list.scrollTop = 860
  await wait(50)
  await dragFinger([380, 220], [380, 220], { steps: 1 })
  expect(list.scrollTop).toBe(840)
  // A height of 20 lies above the column and counts as its first entry.
  await dragFinger([380, 220], [380, 20])
  expect([list.scrollTop, active()]).toEqual([0, 'A'])
})

test('a section that comes in between others takes its place in the column', async () => {
  const { host, letters } = showBar()
  // The keys keep the old anchors mounted, so C joins last, yet its entry must stand where its
  // section does.
  letters.value = [...'ABCDE']
  await wait(20)
  const column = [...host.querySelectorAll('.u-index-bar__index')].map((entry) => entry.textContent)
  expect(column.join('').replace(/\s/g, '')).toBe('ABCDE')
})
