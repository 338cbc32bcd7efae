import type { Page } from 'playwright'
import { expect } from 'vitest'
import { startApp } from './app'
import { ALEXEY, DEALER } from './people'
import { button } from './screen'
import { onTop } from './visit'

// Two phones that call each other, and what goes on behind their screens.

export const CHAT = '/pages/common/message/chat/chat?conversationId=1'
export const SHOP = '/pages/merchant/shell/shell'

/** What one can get from the other, as `received` tells it. */
export const ALL = { sound: true, picture: true }
export const SOUND = { sound: true, picture: false }

type Device = 'audio' | 'video'

interface Watched {
  links: RTCPeerConnection[]
  tracks: MediaStreamTrack[]
  /** The errors of devices that cannot be had. */
  failures: Partial<Record<Device, string>>
}
type WatchedWindow = typeof globalThis & { watched: Watched }

/** Follows what the app sends, gets and turns on; the page starts anew for it. */
export async function watchMedia(page: Page) {
  await page.addInitScript(() => {
    const watched: Watched = { links: [], tracks: [], failures: {} }
    Object.assign(window, { watched })
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration)
        watched.links.push(this)
      }
    }
    const devices = navigator.mediaDevices
    const open = devices.getUserMedia.bind(devices)
    devices.getUserMedia = async (wish = {}) => {
      const { audio, video } = watched.failures
      const failure = (wish.audio && audio) || (wish.video && video)
      if (failure) throw new DOMException('', failure)
      const stream = await open(wish)
      watched.tracks.push(...stream.getTracks())
      return stream
    }
    const query = navigator.permissions.query.bind(navigator.permissions)
    navigator.permissions.query = async (asked) => {
      const device = { microphone: 'audio', camera: 'video' }[asked.name as string] as Device
      const isBlocked = watched.failures[device] === 'NotAllowedError'
      return isBlocked ? ({ state: 'denied' } as PermissionStatus) : query(asked)
    }
  })
  await page.reload()
}

/** A buyer in the chat with a dealer, who is somewhere else in the app. */
export async function startPhones() {
  const app = await startApp()
  const [buyer, dealer] = [await app.openAs(ALEXEY, CHAT), await app.openAs(DEALER, SHOP)]
  await Promise.all([buyer.clock.install(), dealer.clock.install()])
  await Promise.all([watchMedia(buyer), watchMedia(dealer)])
  await onTop(dealer).locator('.app-tabbar').waitFor()
  return { app, buyer, dealer }
}

export async function call(page: Page, kind: 'Voice call' | 'Video call') {
  const tool = onTop(page).locator('.chat-tools').getByRole('button', { name: kind })
  if (!(await tool.isVisible())) await button(page, 'Attach').click()
  const screen = onTop(page).locator('.call')
  // On a fast machine it comes so soon after the last call that the app takes it for the second of two quick taps.
  const isCalling = async () => {
    if (!(await screen.isVisible())) await tool.click({ timeout: 1000 }).catch(() => {})
    return screen.isVisible()
  }
  await expect.poll(isCalling).toBe(true)
}

export const lastRecord = (page: Page) => onTop(page).locator('.chat-row').last()
export const isOver = (page: Page) => onTop(page).locator('.call').waitFor({ state: 'detached' })

/** What comes from the other one now: whether there is any sound, and any picture. */
export const received = (page: Page) =>
  page.evaluate(async () => {
    const { links } = (globalThis as WatchedWindow).watched
    const read = async () => {
      const got = { audio: 0, video: 0 }
      const link = links.at(-1)
      if (!link || link.signalingState === 'closed') return got
      for (const report of (await link.getStats()).values()) {
        if (report.type !== 'inbound-rtp') continue
        if (report.kind === 'audio') got.audio += report.totalAudioEnergy ?? 0
        else got.video += report.framesDecoded ?? 0
      }
      return got
    }
    const before = await read()
    // The test device beeps once a second.
    await new Promise((resolve) => setTimeout(resolve, 1500))
    const after = await read()
    return { sound: after.audio > before.audio, picture: after.video > before.video }
  })

/** The devices that are on: "audio" for the microphone, "video" for the camera. */
export const devicesOn = (page: Page) =>
  page.evaluate(() =>
    (globalThis as WatchedWindow).watched.tracks
      .filter(({ readyState }) => readyState === 'live')
      .map(({ kind }) => kind)
      .sort(),
  )

export async function expectSilence(...pages: Page[]) {
  for (const page of pages) await expect.poll(() => devicesOn(page)).toEqual([])
}

/** Says which devices a phone lacks from now on, as `{ audio: 'NotFoundError' }`; a "NotAllowedError" is blocked. */
export const lackDevices = (page: Page, failures: Watched['failures']) =>
  page.evaluate((lacking) => {
    ;(globalThis as WatchedWindow).watched.failures = lacking
  }, failures)

/** Unplugs the device that is on. */
export const unplug = (page: Page, device: Device) =>
  page.evaluate((kind) => {
    for (const track of (globalThis as WatchedWindow).watched.tracks) {
      if (track.kind !== kind || track.readyState === 'ended') continue
      track.stop()
      track.dispatchEvent(new Event('ended'))
    }
  }, device)
