/*
 * Drives a mounted slider by finger, mouse and keyboard and compares the events it tells with the
 * expected values. The bound value is written back on each update, as a page would do it, so later
 * moves start from the earlier result. Touch handling has to be started once before the first
 * test.
 */
import { beforeAll, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { startTouch } from '@/platform/touch'
import { dragFinger, dragMouse, mount, wait } from '@/testing/mount'
import USlider from './u-slider.vue'

beforeAll(startTouch)

/** A slider whose track goes from 50 px to 250 px of the window, with the names and payloads of its events. */
function mountSlider(given: object) {
  const events: [string, unknown][] = []
  const note = (name: string) => (payload: unknown) => void events.push([name, payload])
  const { host, props } = mount(USlider, {
    ...given,
    customStyle: 'position:absolute;left:50px;width:200px;top:50px',
    'onUpdate:modelValue': (value: unknown) => Object.assign(props, { modelValue: value }),
    onDragstart: note('dragstart'),
    onDragmove: note('dragmove'),
    onDragend: note('dragend'),
    onChange: note('change'),
  })
  return { events, host }
}

test.each([{ drag: dragFinger }, { drag: dragMouse }])(
  'a thumb follows and passes the other one ($drag.name)',
  async ({ drag }) => {
    const { events } = mountSlider({ modelValue: [30, 70], range: true })
    // With 2 px to a value from 50 px on, 110 is 30 and 230 is 90. The low thumb ends above 70, so
    // the pair comes out as [70, 90].
    await drag([110, 72], [230, 72])
    expect(events[0]).toEqual(['dragstart', { value: [30, 70] }])
    expect(events.at(-3)).toEqual(['dragmove', { value: [70, 90] }])
    // The click that ends a drag is no tap.
    expect(events.slice(-2)).toEqual([
      ['dragend', { value: [70, 90] }],
      ['change', [70, 90]],
    ])
  },
)

test('it follows the finger on its thumb, whatever else touches the screen', async () => {
  const { events } = mountSlider({ modelValue: [30, 70], range: true })
  await dragFinger([110, 72], [130, 72], { thumb: [380, 400] })
  expect(events.at(-1)).toEqual(['change', [40, 70]])
  // The resting finger lies on the low thumb at (130 - 50) / 2 = 40, while the other goes from 70
  // to 90. That path must not reach the values.
  await dragFinger([190, 72], [230, 72], { thumb: [130, 72] })
  expect(events.at(-1)).toEqual(['change', [40, 70]])
})

test('a tap on the bar and the arrow keys go in steps', async () => {
  const { events, host } = mountSlider({ modelValue: 0, step: 5, ariaLabel: 'Price' })
  // 86 of 200 px is 43, which steps of 5 make 45. The right arrow then adds a step and End goes to
  // 100; none of them tells of a drag.
  await userEvent.click(host.querySelector('.u-slider__bar')!, { position: { x: 86, y: 22 } })
  await wait(50)
  const thumb = page.getByRole('slider', { name: 'Price' }).element() as HTMLElement
  thumb.focus()
  await userEvent.keyboard('{ArrowRight}{End}')
  expect(events).toEqual([45, 50, 100].map((value) => ['change', value]))
})

test('a disabled slider stays where it is', async () => {
  const { events, host } = mountSlider({ modelValue: 50, disabled: true })
  await dragFinger([150, 72], [230, 72])
  await userEvent.click(host.querySelector('.u-slider__bar')!, { position: { x: 20, y: 22 } })
  expect(events).toEqual([])
})
