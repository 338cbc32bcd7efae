// Draws the clips beside this file with the browser that the tests use: node backend/clips/make-clips.mjs
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { findBrowser } from '../../scripts/lib/browser.mjs'
import { carPicture } from '../pictures/car.js'
import { CLIP_LOOKS } from './looks.js'
import { turningCar } from './turning-car.js'
import { webmFile } from './webm.js'

const SIZE = { width: 640, height: 360 }
const FRAMES_PER_SECOND = 25
/**
 * A key frame every two seconds: 50 / 25. The 200 frames of a clip get four, at 0, 50, 100 and
 * 150, and webmFile begins a cluster at each.
 */
const FRAMES_PER_KEY = 50

/**
 * Starts and stops gently: 0 gives 0, 0.5 gives 0.5 and 1 gives 1.
 */
const ease = (share) => (1 - Math.cos(Math.PI * share)) / 2

/** A still picture that comes slowly nearer. */
function approach(svg, share) {
  const { width, height } = SIZE
  // Crops up to a tenth of each side around the centre: at share 1 the viewBox is 32 18 576 324.
  const [w, h] = [width, height].map((side) => side * (1 - 0.1 * share))
  const viewBox = [(width - w) / 2, (height - h) / 2, w, h].map((value) => value.toFixed(2))
  return svg.replace(/viewBox="[^"]*"/, `viewBox="${viewBox.join(' ')}"`)
}

/** What is shown one after another: for how many seconds, and the picture at each moment from 0 to 1. */
function shotsOf({ colour, ...clip }) {
  // Looks keep colours as bare hex digits, so the # is added here.
  const look = { ...clip, colour: `#${colour}`, ...SIZE }
  const still = (view) => carPicture({ ...look, view })
  // Drawn once per clip, since later only their viewBox changes; the turning car is drawn anew for
  // each frame.
  const [cabin, boot] = [still('interior'), still('boot')]
  // The seconds add up to 8, which CLIP_SECONDS in index.ts states separately, so change both
  // together. The car turns from 22 to 158 degrees.
  return [
    [4.6, (share) => turningCar({ ...look, turn: 22 + 136 * ease(share) })],
    [1.8, (share) => approach(cabin, share)],
    [1.6, (share) => approach(boot, share)],
  ]
}

function framesOf(look) {
  return shotsOf(look).flatMap(([seconds, draw]) => {
    const count = Math.round(seconds * FRAMES_PER_SECOND)
    // Dividing by count - 1 lets the last frame reach exactly 1, so a shot needs at least two
    // frames.
    return Array.from({ length: count }, (_, index) => draw(index / (count - 1)))
  })
}

/** Runs in the browser: draws the pictures and gives them back as compressed frames. */
async function encode({ pictures, width, height, fps, framesPerKey }) {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext('2d')
  const frames = []
  const encoder = new VideoEncoder({
    output(chunk) {
      const bytes = new Uint8Array(chunk.byteLength)
      chunk.copyTo(bytes)
      // Base64, because the result travels back to Node as serialised values.
      const data = btoa(bytes.reduce((text, byte) => text + String.fromCharCode(byte), ''))
      frames.push({ data, isKey: chunk.type === 'key', time: Math.round(chunk.timestamp / 1000) })
    },
    error: (error) => console.error(error),
  })
  encoder.configure({
    codec: 'vp09.00.21.08',
    width,
    height,
    bitrate: 180_000,
    framerate: fps,
    latencyMode: 'quality',
  })
  for (const [index, svg] of pictures.entries()) {
    const image = new Image()
    image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`
    await image.decode()
    context.drawImage(image, 0, 0, width, height)
    // Timestamps are in microseconds: frame 3 is at 120000, which output turns into 120 ms.
    const frame = new VideoFrame(canvas, { timestamp: (index * 1e6) / fps })
    encoder.encode(frame, { keyFrame: index % framesPerKey === 0 })
    frame.close()
  }
  // Waits for frames still in the encoder; without it the end of the clip could be missing.
  await encoder.flush()
  return frames
}

const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage()
// Browsers compress video for pages of a safe origin only.
await page.route('http://localhost/', (route) => route.fulfill({ body: '' }))
await page.goto('http://localhost/')
for (const [name, look] of Object.entries(CLIP_LOOKS)) {
  const pictures = framesOf(look)
  const frames = await page.evaluate(encode, {
    pictures,
    ...SIZE,
    fps: FRAMES_PER_SECOND,
    framesPerKey: FRAMES_PER_KEY,
  })
  const file = webmFile({
    ...SIZE,
    duration: (pictures.length / FRAMES_PER_SECOND) * 1000,
    frames: frames.map((frame) => ({ ...frame, data: Buffer.from(frame.data, 'base64') })),
  })
  writeFileSync(join(import.meta.dirname, `${name}.webm`), file)
  console.log(`${name}.webm ${Math.round(file.length / 1024)} KB`)
}
await browser.close()
