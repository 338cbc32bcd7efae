/*
 * Mounts the image component in a browser and checks which address it ends up drawing, with the
 * signing request replaced by a mock. Each test fills `files` with the keys that can be signed,
 * draws through `draw` and looks at what stands on the screen: the `src` of the picture, or the
 * slot's text when there is none. The addresses kept in image-urls.ts outlive a test, so tests
 * that sign use keys of their own.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { sendRequest, type RequestOptions } from '@/api/http'
import { mount } from '@/testing/mount'
import AppImage from './app-image.vue'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn(), sendWithTokens: vi.fn() }))

const drawn = (name: string) =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" id="${name}" width="4" height="4"/>`
/** The address of a picture that opens. */
const address = (query: string) => `${location.origin}/static/images/king/dealer.png?${query}`

/** What the backend signs; other keys have no file. */
let files: Record<string, string>
const signed = vi.mocked(sendRequest)
beforeEach(() => {
  files = {}
  signed.mockReset()
  signed.mockImplementation(async ({ data }: RequestOptions) => {
    const url = files[(data as { key: string }).key]
    if (!url) throw new ApiError(404, '')
    return { url } as never
  })
})

function draw(src: string) {
  const onError = vi.fn()
  const { host, props } = mount(AppImage, { src, onError }, { default: () => 'No picture' })
  const shown = () => host.querySelector('img')?.getAttribute('src') ?? host.textContent
  return { shown, onError, props }
}

test('a key is signed once, however often it is drawn, until its address has run out', async () => {
  // In whole seconds, as `Expires` counts them; a minute is ample for the three pictures drawn
  // before the clock is moved.
  const soon = Math.floor(Date.now() / 1000) + 60
  files = { 'kept.jpg': address(`Expires=${soon}`) }
  const both = [draw('kept.jpg'), draw('kept.jpg')]
  for (const { shown } of both) await expect.poll(shown).toBe(files['kept.jpg'])
  // Without polling: the address must be there at the first render, which only a kept one can be.
  expect(draw('kept.jpg').shown()).toBe(files['kept.jpg'])
  expect(signed).toHaveBeenCalledOnce()

  // One second past `Expires`, so the kept address no longer counts and the next picture has to
  // ask again.
  vi.spyOn(Date, 'now').mockReturnValue((soon + 1) * 1000)
  draw('kept.jpg')
  expect(signed).toHaveBeenCalledTimes(2)
  vi.restoreAllMocks()
})

test('an address and a file of the device need no call', () => {
  for (const src of [address('a'), '/static/a.png', drawn('a')]) {
    expect(draw(src).shown()).toBe(src)
  }
  expect(signed).not.toHaveBeenCalled()
})

test.each([
  ['a second try', () => vi.runOnlyPendingTimers()],
  ['the network', () => window.dispatchEvent(new Event('online'))],
])('what stands inside shows without a picture, until %s brings it', async (name, comeBack) => {
  // Only `setTimeout` is held, so the second try stays pending until the first row of the table
  // lets it run.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  expect(draw('').shown()).toBe('No picture')
  const { shown, onError } = draw(`${name}.jpg`)
  await expect.poll(shown).toBe('No picture')
  expect(onError).toHaveBeenCalledOnce()

  files = { [`${name}.jpg`]: address('late') }
  comeBack()
  await expect.poll(shown).toBe(address('late'))
  vi.useRealTimers()
})

test('a broken picture does not stand in the way of the next', async () => {
  const { shown, props } = draw('data:image/png,broken')
  await expect.poll(shown).toBe('No picture')
  props.src = drawn('other')
  await expect.poll(shown).toBe(drawn('other'))
})
