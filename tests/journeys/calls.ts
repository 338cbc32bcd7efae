import type { Page } from 'playwright'

// What goes on in a call behind the screen.

interface Watched {
  links: RTCPeerConnection[]
  tracks: MediaStreamTrack[]
}

/** Follows what the app sends, gets and turns on; the page starts anew for it. */
export async function watchMedia(page: Page) {
  await page.addInitScript(() => {
    const links: RTCPeerConnection[] = []
    const tracks: MediaStreamTrack[] = []
    Object.assign(window, { watched: { links, tracks } })
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration)
        links.push(this)
      }
    }
    const devices = navigator.mediaDevices
    const open = devices.getUserMedia.bind(devices)
    devices.getUserMedia = async (constraints) => {
      const stream = await open(constraints)
      tracks.push(...stream.getTracks())
      return stream
    }
  })
  await page.reload()
}

/** What comes from the other one now: whether there is any sound, and any picture. */
export const received = (page: Page) =>
  page.evaluate(async () => {
    const { links } = (window as unknown as { watched: Watched }).watched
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
    (window as unknown as { watched: Watched }).watched.tracks
      .filter(({ readyState }) => readyState === 'live')
      .map(({ kind }) => kind)
      .sort(),
  )
