/*
 * Mounts the clip in a real browser and reads the height of its window while the text is opened,
 * closed, tapped twice or replaced. Heights on the way are polled, since the window glides.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { mount, wait } from '@/testing/mount'
import IntroClip from './intro-clip.vue'

const long = Array.from({ length: 20 }, (_, i) => `Line ${i}`).join('\n')
/** 200 rpx of a window 390 px wide. */
const CLIP = 104
/**
 * 20 lines of 22 px, the height that a single line has further down.
 */
const FULL = 440
/**
 * Longer than the 20 and 320 ms that `useCollapsibleText` waits, so a late step of the first tap
 * would show.
 */
const SETTLED = 500

function showClip(text: string) {
  const { host, props } = mount(IntroClip, { text, moreText: 'More', lessText: 'Less' })
  const height = () => host.querySelector<HTMLElement>('.intro-clip__window')!.offsetHeight
  const toggle = (name: string) => page.getByRole('button', { name })
  return { host, props, height, toggle }
}

test('shows the beginning, all of it and the beginning again', async () => {
  const { height, toggle } = showClip(long)
  expect(height()).toBe(CLIP)
  await userEvent.click(toggle('More'))
  await expect.poll(height).toBe(FULL)
  await userEvent.click(toggle('Less'))
  await expect.element(toggle('More')).toBeVisible()
  expect(height()).toBe(CLIP)
})

test('of two quick taps the second counts', async () => {
  const { height, host, toggle } = showClip(long)
  const button = host.querySelector('button')!
  button.click()
  // The second tap falls into the way open, whose last step would free the height again if it were
  // not called off.
  await wait(60)
  button.click()
  await expect.element(toggle('More')).toBeVisible()
  await wait(SETTLED)
  expect(height()).toBe(CLIP)
})

test('measures another text, and one that comes into sight later', async () => {
  const { height, host, props, toggle } = showClip(long)
  await userEvent.click(toggle('More'))
  props.text = 'short'
  await expect.poll(height).toBe(22)
  expect(host.querySelector('button')).toBeNull()
  props.text = long
  await expect.poll(height).toBe(CLIP)

  // What is not displayed has no height to measure, so the clip can settle only once it is shown
  // again.
  host.style.display = 'none'
  props.text = 'short'
  await wait(50)
  host.style.display = ''
  await expect.poll(height).toBe(22)
})
