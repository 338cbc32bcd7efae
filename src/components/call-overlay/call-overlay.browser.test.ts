/*
 * Mounts the call overlay in a real browser and checks where its two pictures stand, when the
 * other party's name is shown, what Escape does in each state and how a ringing call is answered.
 * Each test opens a call with `open`, which lays a few fields over `CALL`, and then changes the
 * returned `props` or sends real input. As the page follows a changed prop a little later, the
 * checks after such a change poll or wait for an element.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { setLocale } from '@/locale/locale'
import { dragFinger, mount } from '@/testing/mount'
import CallOverlay from './call-overlay.vue'

const CALL = {
  visible: true,
  state: 'active',
  kind: 'video',
  peerName: 'Li Wei',
  peerAvatar: '',
  stateText: 'In call',
  durationText: '',
  muted: false,
  cameraOn: true,
  speakerOn: false,
  previewOn: false,
  remoteVideoOff: false,
  notice: '',
}

/**
 * Handlers such as `onMinimize` go in among the props, which is why more than the fields of `CALL`
 * is let through.
 */
const open = (fields: Partial<typeof CALL> & Record<string, unknown> = {}) =>
  mount(CallOverlay, { ...CALL, ...fields })
const name = () => page.getByText('Li Wei').query()
const floating = () => document.querySelector<HTMLElement>('.call-stage__frame--floating')!
const frames = () => [...document.querySelectorAll('.call-stage__frame')]
/** Moves a finger that lies on the small picture. */
async function drag(x: number, y: number) {
  // The finger lands 20 px inside the corner, wherever the picture is now, so a second drag works
  // after a first. `drag(0, 0)` is a tap.
  const { left, top } = floating().getBoundingClientRect()
  await dragFinger([left + 20, top + 20], [left + 20 + x, top + 20 + y])
}
/** Which of the two pictures floats: the other one's comes first. */
const floats = () => frames().indexOf(floating())

test('the small picture follows the finger, and changes places with the other at a tap', async () => {
  await setLocale('en')
  open()
  expect(floats()).toBe(1)
  const before = floating().getBoundingClientRect()
  await drag(-100, 60)
  const after = floating().getBoundingClientRect()
  expect([after.x - before.x, after.y - before.y]).toEqual([-100, 60])
  expect(floats()).toBe(1)
  await drag(0, 0)
  expect(floats()).toBe(0)
  // Changing places swaps the pictures but not the spot: the one that floats now stands where the
  // other was dragged to.
  expect(floating().getBoundingClientRect().x).toBe(after.x)
})

test("the other one's name stands in for their picture, unless the own one has the screen", async () => {
  const { props } = open()
  expect(name()).toBeNull()
  props.remoteVideoOff = true
  await expect.poll(name).not.toBeNull()
  await drag(0, 0)
  await expect.poll(name).toBeNull()
  // Another call begins with the places as they were.
  props.state = 'ringing'
  props.state = 'active'
  await expect.poll(floats).toBe(0)
})

test('Escape makes a call small, closes a notice, and takes no decision while it rings', async () => {
  const [onMinimize, onHangup, onDismissNotice] = [vi.fn(), vi.fn(), vi.fn()]
  const { props } = open({ state: 'ringing', onMinimize, onHangup, onDismissNotice })
  await userEvent.keyboard('{Escape}')
  expect(onMinimize).not.toHaveBeenCalled()
  props.state = 'active'
  // The button shows that the active state has been drawn; without this wait the next key could
  // still meet the ringing overlay.
  await expect.element(page.getByRole('button', { name: 'Minimize' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  expect(onMinimize).toHaveBeenCalledOnce()
  props.state = 'idle'
  props.notice = 'Microphone permission required'
  await expect.element(page.getByRole('button', { name: 'Close' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  expect(onDismissNotice).toHaveBeenCalledOnce()
  expect(onHangup).not.toHaveBeenCalled()
})

test('no tap that was meant for what was there before takes or declines a call', async () => {
  const onAccept = vi.fn()
  open({ state: 'ringing', kind: 'audio', onAccept })
  // Straight after mounting, the keys take no input. The click below waits until the button can be
  // clicked, so it also shows that they come alive without further help.
  expect(document.querySelector<HTMLElement>('.call-keys')!.inert).toBe(true)
  await page.getByRole('button', { name: 'Answer' }).click()
  expect(onAccept).toHaveBeenCalledOnce()
})
