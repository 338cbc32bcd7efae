/*
 * Runs pictures, videos and file pickers through the real decoders and file chooser of a browser.
 * The picture and video tests make their own media, register it with `addMediaFile` and work with
 * the path that this returns. The picker tests tap a real button while the native chooser is
 * intercepted, because a browser opens one only for a user's action.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { displayUrl } from '../files/display-url'
import { addMediaFile } from '../files/media-files'
import { send, wait } from '../elements/testing'
import { pickDocuments, pickImages, pickVideo, type PickResult } from './pickers'
import { commonPicture, compressPicture, isTransparent, pictureSize } from './pictures'
import { videoSize } from './videos'

const canvas = (width: number, height: number) =>
  Object.assign(document.createElement('canvas'), { width, height })

/** A picture that is red on the left and transparent on the right. */
function draw(width: number, height: number, type = 'image/png'): Promise<Blob> {
  const drawn = canvas(width, height)
  const context = drawn.getContext('2d')!
  context.fillStyle = 'red'
  context.fillRect(0, 0, width / 2, height)
  // A type that the browser cannot encode comes out as PNG instead.
  return new Promise((resolve) => drawn.toBlob((blob) => resolve(blob!), type))
}

/**
 * Gives red, green, blue and alpha of one pixel, each from 0 to 255.
 */
async function pixel(path: string, x: number, y: number) {
  const image = await createImageBitmap(await (await fetch(displayUrl(path))).blob())
  const context = canvas(image.width, image.height).getContext('2d')!
  context.drawImage(image, 0, 0)
  return [...context.getImageData(x, y, 1, 1).data]
}

/** Says in a JPEG that the camera was held upright, so that the picture is to be turned by a quarter. */
async function turned(jpeg: Blob): Promise<Blob> {
  const exif = '4578696600004d4d002a00000008000101120003000000010006000000000000'
  // The length counts its own two bytes: 64 hex digits are 32 bytes, plus 2 makes 34, written as
  // 0022.
  const segment = `ffe1${(exif.length / 2 + 2).toString(16).padStart(4, '0')}${exif}`
  const bytes = segment.match(/../g)!.map((byte) => parseInt(byte, 16))
  // The segment goes right behind the two bytes that start every JPEG.
  return new Blob([jpeg.slice(0, 2), new Uint8Array(bytes), jpeg.slice(2)], { type: jpeg.type })
}

test('a picture taken upright is measured and compressed upright', async () => {
  const photo = await turned(await draw(400, 200, 'image/jpeg'))
  const path = addMediaFile(photo, 'IMG 1.JPEG')
  expect(await pictureSize(`file://${path}`)).toEqual({ width: 200, height: 400 })

  const small = await compressPicture({ path, quality: 82, width: 50, height: 100 })
  expect(small).toMatch(/\/IMG 1\.jpg$/)
  expect(await pictureSize(small)).toEqual({ width: 50, height: 100 })
  // The quarter turn brings the red left half to the top, rows 0 to 49 of 100, so row 20 is red.
  // JPEG loses detail, hence limits instead of exact values.
  const [red, green] = await pixel(small, 25, 20)
  expect(red).toBeGreaterThan(200)
  expect(green).toBeLessThan(60)
})

test('transparent parts turn white, and what is no picture fails as a value', async () => {
  const path = addMediaFile(await draw(40, 20), 'logo.png')
  // Column 35 lies in the transparent half, which covers columns 20 to 39.
  expect(await pixel(await compressPicture({ path, quality: 90 }), 35, 10)).toEqual([
    255, 255, 255, 255,
  ])
  // The type claims a PNG, so only decoding can show that this is none.
  const broken = addMediaFile(new Blob(['text'], { type: 'image/png' }), 'broken.png')
  expect(await pictureSize(broken)).toBeUndefined()
  expect(await compressPicture({ path: broken, quality: 90 })).toBe('')

  const photo = addMediaFile(await draw(40, 20, 'image/jpeg'), 'photo.jpg')
  // The JPEG comes from a half-empty canvas as well, but its format has no transparency. The
  // broken file counts as not transparent rather than failing.
  expect(await Promise.all([path, photo, broken].map(isTransparent))).toEqual([true, false, false])
})

const GIF = 'R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'
const SVG =
  '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0 0h9v9z"/></svg>'

test('a picture goes to others as it is, or as a JPEG where not all can open it', async () => {
  // Gives "itself" for an unchanged path, else the new file's name. An empty answer stays empty,
  // since splitting "" gives one empty part.
  const open = async (content: BlobPart, type: string, name: string) => {
    const path = addMediaFile(new Blob([content], { type }), name)
    const common = await commonPicture(path)
    return common === path ? 'itself' : common.split('/').at(-1)
  }
  const photo = await draw(40, 20, 'image/jpeg')
  // `atob` gives one character for each byte, which is turned back into a number here.
  const gif = Uint8Array.from(atob(GIF), (char) => char.charCodeAt(0))
  // The second case is a PNG under a JPEG's type and name and still passes unchanged, whereas a
  // GIF that is called HEIC becomes a JPEG.
  expect([
    await open(photo, 'image/jpeg', 'a.jpg'),
    await open(await draw(40, 20), 'image/jpeg', 'png.jpg'),
    await open(await draw(40, 20, 'image/webp'), 'image/webp', 'a.webp'),
    // As a HEIC on a phone that can draw it.
    await open(gif, 'image/heic', 'IMG 1.HEIC'),
    await open(SVG, 'image/svg+xml', 'a.svg'),
    await open('text', 'image/png', 'text.png'),
    await open(photo.slice(0, 300), 'image/jpeg', 'part.jpg'),
    await open('', 'image/png', 'empty.png'),
  ]).toEqual(['itself', 'itself', 'itself', 'IMG 1.jpg', '', '', '', ''])
})

test('a video is measured; what is none has no size', async () => {
  const screen = canvas(160, 90)
  screen.getContext('2d')
  const recorder = new MediaRecorder(screen.captureStream(25))
  // Started without a time slice, the recorder hands over its data in one piece after `stop`, so
  // the first event is enough.
  const recorded = new Promise<Blob>((resolve) => {
    recorder.ondataavailable = ({ data }) => resolve(data)
  })
  recorder.start()
  // A canvas stream gets a new frame only when something is drawn, so this paints for about 250
  // ms, each time one pixel further.
  for (let frame = 0; frame < 5; frame++) {
    screen.getContext('2d')!.fillRect(frame, 0, 10, 10)
    await wait(50)
  }
  recorder.stop()
  expect(await videoSize(addMediaFile(await recorded, 'clip'))).toEqual({ width: 160, height: 90 })
  expect(await videoSize('/static/none.mp4')).toBeUndefined()
})

const button = document.createElement('button')
button.textContent = 'Pick'
/**
 * While this is on, the browser shows no native chooser, which the test could not operate.
 */
const intercept = (options: { enabled: boolean; cancel?: boolean }) =>
  send('Page.setInterceptFileChooserDialog', options)

beforeAll(async () => {
  document.body.append(button)
  await send('Page.enable', {})
})
// Set anew each time, because one test switches to cancelling.
beforeEach(() => intercept({ enabled: true }))
afterAll(() => intercept({ enabled: false }))

/** Taps the button and picks files in the chooser that opens. */
async function pickByTap(open: () => Promise<PickResult>, files: File[]) {
  let result: Promise<PickResult> | undefined
  // The picker has to open inside the click handler, while the tap still counts as the user's.
  button.onclick = () => (result = open())
  await userEvent.click(button)
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  const { accept, multiple } = input
  if (files.length > 0) await userEvent.upload(input, files)
  return { ...(await result!), accept, multiple }
}

const photo = (name: string) => new File(['pixels'], name, { type: 'image/jpeg' })
const pdf = new File(['%PDF'], 'Договор.pdf', { type: 'application/pdf' })

test('a picker that the browser refuses, since nobody tapped, has failed', async () => {
  // Any text that is not empty will do as the error; an empty one stands for a cancelled picker.
  expect(await pickImages()).toEqual({ files: [], error: expect.stringMatching(/./) })
})

test('never gives more pictures than asked for, and only pictures', async () => {
  const { files, multiple } = await pickByTap(
    () => pickImages({ count: 2 }),
    [photo('a.jpg'), pdf, photo('b.jpg'), photo('c.jpg')],
  )
  // The PDF is dropped before the limit of 2 is applied; the other way round only a.jpg would be
  // left. The size 6 is the length of "pixels".
  expect(multiple).toBe(true)
  expect(files).toEqual([
    { path: expect.stringMatching(/^\/media\/\d+\/a\.jpg$/), name: 'a.jpg', size: 6 },
    { path: expect.stringMatching(/\/b\.jpg$/), name: 'b.jpg', size: 6 },
  ])
  // With nothing usable among the chosen files the result is an error, unlike after a cancel.
  expect(await pickByTap(() => pickVideo(), [pdf])).toMatchObject({
    files: [],
    error: expect.stringMatching(/./),
  })
})

test('offers documents by extension', async () => {
  const picked = await pickByTap(() => pickDocuments({ extensions: ['pdf', 'docx'] }), [pdf])
  expect(picked).toMatchObject({ accept: '.pdf,.docx', multiple: false, error: '' })
  expect(picked.files).toMatchObject([{ name: 'Договор.pdf', size: 4 }])
})

test('a cancelled picker is no failed one', async () => {
  await intercept({ enabled: true, cancel: true })
  let result: Promise<PickResult> | undefined
  button.onclick = () => (result = pickImages())
  await userEvent.click(button)
  expect(await result).toEqual({ files: [], error: '' })
  // The input must be gone from the page after a cancel too.
  expect(document.querySelector('input[type=file]')).toBeNull()
})
