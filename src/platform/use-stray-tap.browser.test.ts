/*
 * Checks in a browser that a quick second tap misses what has just come under the finger but still
 * reaches what stayed. The first test moves a simulated clock and counts removals; the others
 * click elements and count what their listeners receive. All share the click listener and the tap
 * state of one loaded module.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { holdStrayTap } from './use-stray-tap'

/** Far from the browser's own, by which it times its taps. */
let now = 1e6

test.each([
  { answer: 20, every: 150, taken: 1 },
  { answer: 20, every: 250, taken: 1 },
  { answer: 20, every: 350, taken: 4 },
  { answer: 20, every: 450, taken: 4 },
  { answer: 600, every: 150, taken: 1 },
  { answer: 600, every: 250, taken: 1 },
  { answer: 600, every: 350, taken: 2 },
  { answer: 600, every: 450, taken: 2 },
])(
  'where a row goes $answer ms after its tap, four taps every $every ms take $taken',
  ({ answer, every, taken }) => {
    vi.spyOn(performance, 'now').mockImplementation(() => now)
    let goesAt = Infinity
    let gone = 0
    // The earliest tap decides. With 600 ms to answer and taps every 350 ms, those at 0 and 350
    // give one removal at 600; the tap at 700 is held, which extends the hold to 1000, so the one
    // at 1050 counts again.
    const remove = () => (goesAt = Math.min(goesAt, now + answer))
    addEventListener('click', remove)
    onTestFinished(() => {
      removeEventListener('click', remove)
      vi.restoreAllMocks()
    })

    // The module remembers the last tap and the held place, so ten seconds keep the previous case
    // out of reach.
    const start = (now += 10_000)
    for (const end = start + 4 * every + answer; now < end; now += 10) {
      if (now >= goesAt) {
        goesAt = Infinity
        gone++
        holdStrayTap()
      }
      if ((now - start) % every === 0 && now < start + 4 * every)
        document.body.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true }))
    }
    expect(gone).toBe(taken)
  },
)

test('a double tap hits nothing that its first tap has brought there, and twice what stays', async () => {
  const hits: string[] = []
  document.body.innerHTML = '<button>Open</button><label><input type="checkbox" />Keep</label>'
  onTestFinished(() => document.body.replaceChildren())
  const [opener, label] = document.body.children
  opener!.addEventListener('click', () => {
    const option = document.createElement('button')
    option.style.cssText = 'position: fixed; inset: 0'
    option.addEventListener('click', () => hits.push('option'))
    document.body.append(option)
  })
  // Counting `change` gives one hit a tap; a click on the label's text would bubble here twice,
  // once by way of the checkbox.
  label!.addEventListener('change', () => hits.push('label'))
  await userEvent.dblClick(label!)
  await userEvent.dblClick(opener!)
  expect(hits).toEqual(['label', 'label'])
})

test('a quick tap counts where it hits the same button, though that has moved a little', () => {
  document.body.innerHTML = '<button style="position: fixed; left: 0; width: 200px">Next</button>'
  onTestFinished(() => document.body.replaceChildren())
  const next = document.body.querySelector('button')!
  let taken = 0
  next.addEventListener('click', () => {
    taken++
    next.style.left = '100px'
  })
  const { top } = next.getBoundingClientRect()
  const place = { detail: 1, bubbles: true, clientY: top + 5 }
  // This click moves the button to 100–300 px: 95 now lies beside it, while 105 still hits it.
  next.dispatchEvent(new MouseEvent('click', { ...place, clientX: 95 }))
  next.dispatchEvent(new MouseEvent('click', { ...place, clientX: 105 }))
  expect(taken).toBe(2)
})
