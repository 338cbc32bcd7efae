/*
 * Mounts pictures, canvases, videos and web views in a browser and checks what they tell, how
 * large they are and what their control functions answer. The draw functions read refs or reactive
 * props, so a test changes a value and the element is drawn anew. Loading, failing and playing
 * come later than the change that causes them, so those results are polled for. Canvases and
 * videos are reached by id, which must be that of a mounted element.
 */
import { afterEach, expect, test, vi, type Mock } from 'vitest'
import { h, provide, ref, shallowReactive } from 'vue'
import { canvasToPng, openCanvas } from './canvas-control'
import PCanvas from './p-canvas.vue'
import PImage from './p-image.vue'
import PVideo from './p-video.vue'
import PWebView from './p-web-view.vue'
import { PAGE_KEY } from '../pages/page-hooks'
import { emitPageEvent, type Page } from '../pages/page-stack'
import { clearScreen, show, wait } from './testing'
import { request } from '../network/request'
import { pauseVideo, playVideo } from './video-control'

afterEach(clearScreen)

/**
 * An SVG with a width and height has a size of its own, so a load event can be checked against
 * known numbers without a file.
 */
const picture = (width: number, height: number) =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"/>`

test('a picture tells its size, and keeps its place before that and when it fails', async () => {
  const src = ref('')
  const load = vi.fn()
  const error = vi.fn()
  const draw = () =>
    h('div', { style: 'width: 200px' }, [
      h(PImage, {
        ...{ src: src.value, mode: 'widthFix', width: 400, height: 300 },
        ...{ onLoad: load, onError: error },
      }),
    ])
  const image = show(draw).querySelector('img')!
  // The box is 200 px wide and the props give 400 to 300, so the height held before anything has
  // loaded is 200 * 300 / 400 = 150.
  expect(image.offsetHeight).toBe(150)
  expect(getComputedStyle(image).content).toMatch('svg')
  src.value = picture(400, 300)
  await expect.poll(() => load.mock.lastCall).toEqual([{ detail: { width: 400, height: 300 } }])
  expect(image.offsetHeight).toBe(150)

  src.value = 'data:image/png,broken'
  await expect.poll(() => error.mock.calls.length).toBe(1)
  expect([image.offsetWidth, image.offsetHeight]).toEqual([200, 150])
  expect(getComputedStyle(image).content).toMatch('svg')
  // The placeholder is drawn through the CSS property `content`, which hides the real source of an
  // img. It has to be back at 'normal' once a picture loads, or the picture would stay covered.
  src.value = picture(4, 3)
  await expect.poll(() => getComputedStyle(image).content).toBe('normal')
})

test.each([
  ['after a moment', () => void vi.runOnlyPendingTimers()],
  [
    'when a request comes through',
    async (load: Mock) => {
      // Nothing is expected to answer on this port. The request must still resolve, since it is
      // awaited without a catch, and must not set off a new try; the one to '/' does.
      await request({ url: 'http://localhost:1/' })
      expect(load).not.toHaveBeenCalled()
      await request({ url: '/' })
    },
  ],
])('a picture that failed loads again %s', async (_, comeBack) => {
  // Only setTimeout is faked, so that the first case can run the waiting retry at once instead of
  // sitting it out.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const shown = vi.spyOn(HTMLImageElement.prototype, 'src', 'set')
  const load = vi.fn()
  const image = show(() => h(PImage, { src: 'data:image/png,broken', onLoad: load })).querySelector(
    'img',
  )!
  await expect.poll(() => image.className).toContain('--empty')
  // From here on an assignment to the `src` property puts a good picture in place, so a load
  // proves that the element has set its source again. It goes through setAttribute because
  // assigning `src` here would call this same setter without end.
  shown.mockImplementation(() => image.setAttribute('src', picture(4, 3)))

  await comeBack(load)
  await expect.poll(() => load.mock.calls.length).toBe(1)
  expect(image.className).not.toContain('--empty')
  shown.mockRestore()
  vi.useRealTimers()
})

test('a canvas has the pixels of the screen, is drawn on in px, and becomes a PNG', async () => {
  show(() => h(PCanvas, { id: 'pad', style: 'width: 30px; height: 15px' }))
  expect(openCanvas('elsewhere')).toBeUndefined()
  // The second argument multiplies the pixels: 30 by 15 px become 60 by 30 on a screen with a
  // ratio of 1, and 120 by 60 with a ratio of 2.
  const surface = openCanvas('pad', 2)!
  surface.context.fillStyle = '#f00'
  surface.context.fillRect(0, 0, 30, 15)
  const png = new Image()
  png.src = canvasToPng(surface)
  await png.decode()
  expect([png.width, png.height]).toEqual([60 * devicePixelRatio, 30 * devicePixelRatio])
  // getImageData counts real pixels and ignores the scale of the context. A red last pixel shows
  // that 30 by 15 in px reached the far corner.
  const last = surface.context.getImageData(png.width - 1, png.height - 1, 1, 1).data
  expect([...last]).toEqual([255, 0, 0, 255])
})

/** A second of a real recording, since only what plays can be refused or paused. */
async function recordVideo() {
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d')!
  const recorder = new MediaRecorder(canvas.captureStream(25))
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  recorder.start()
  // A captured canvas gives a new frame only when it is drawn on, so the drawing has to go on
  // while the recorder runs.
  for (let i = 0; i < 12; i++) {
    context.fillRect(i, i, 9, 9)
    await wait(40)
  }
  recorder.stop()
  // The stop event comes after the last data and never within the call of stop() itself, so a
  // handler set here is in time and `parts` is complete afterwards.
  await new Promise((resolve) => (recorder.onstop = resolve))
  return URL.createObjectURL(new Blob(parts, { type: recorder.mimeType }))
}

test('a video plays and pauses by its id; a refusal is an answer and no error', async () => {
  const events: string[] = []
  const src = await recordVideo()
  // A stand for a page with just the map of listeners that hiding it goes through.
  const page = { listeners: new Map() } as unknown as Page
  const Clip = () =>
    h(PVideo, {
      ...{ id: 'clip', src, muted: true, loop: true },
      onPlay: () => events.push('play'),
      onPause: () => events.push('pause'),
      onError: () => events.push('error'),
    })
  show({
    // What a component provides reaches its descendants, not itself, so the video sits in Clip
    // below the one that provides the page.
    setup() {
      provide(PAGE_KEY, page)
      return () => h(Clip)
    },
  })
  expect(await playVideo('elsewhere')).toBe(false)
  expect(await playVideo('clip')).toBe(true)
  pauseVideo('clip')
  await expect.poll(() => events).toEqual(['play', 'pause'])
  await playVideo('clip')
  emitPageEvent(page, 'hide')
  await expect.poll(() => events).toEqual(['play', 'pause', 'play', 'pause'])

  const refuse = vi.spyOn(HTMLMediaElement.prototype, 'play')
  // A browser that forbids playing rejects play() with this error. The caller gets false, and the
  // error event stays for sources that fail.
  refuse.mockRejectedValue(new DOMException('', 'NotAllowedError'))
  expect(await playVideo('clip')).toBe(false)
  refuse.mockRestore()
  expect(events).not.toContain('error')
})

test('a page of another site opens by http only, and has failed when it does not come in time', async () => {
  // The long timeout keeps the first errors from being the timer's; only the last step, with a
  // timeout of 0, is about time.
  const props = shallowReactive({ src: 'javascript:alert(1)', timeout: 60_000 })
  const events: string[] = []
  const note = { onLoad: () => events.push('load'), onError: () => events.push('error') }
  const host = show(() => h(PWebView, { ...props, ...note }))
  await expect.poll(() => events).toEqual(['error'])
  expect(host.querySelector('iframe')).toBeNull()

  props.src = `${location.origin}/package.json`
  await expect.poll(() => events).toEqual(['error', 'load'])
  props.src = 'http://127.0.0.1:1/'
  await expect.poll(() => events[2]).toBe('error')
  // Both props change before Vue draws again, so the new address is opened with the new timeout.
  Object.assign(props, { src: `${location.origin}/package.json?late`, timeout: 0 })
  await expect.poll(() => events[3]).toBe('error')
})
