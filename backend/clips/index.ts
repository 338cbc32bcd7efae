import type { Domain } from '../core/backend'
import { readRange } from '../files/pages'
import { carKey, type CarView } from '../pictures'
import { CLIP_LOOKS } from './looks.js'

/** Seconds that each clip lasts. */
export const CLIP_SECONDS = 8

export const CLIPS = Object.keys(CLIP_LOOKS)

/** The key of a dealer's words, spoken in Chinese, of a car that has gone aboard. */
export const VOICE_MESSAGE = 'clips/voice-message.mp3'

/** The object key of a clip, which goes wherever that of an uploaded video does. */
export const clipKey = (name: string): string => `clips/${name}.webm`

/** The key of a picture of the car that a clip shows. */
export const clipCover = (name: string, view?: CarView): string =>
  carKey(CLIP_LOOKS[name]!, view, CLIP_LOOKS[name]!.scene)

/** The files beside this one, each loaded when somebody plays it, and part of the built backend. */
const files = import.meta.glob<string>('./*.{webm,mp3}', { query: '?inline', import: 'default' })
const loaded = new Map<string, Promise<Buffer>>()

async function loadClip(file: string): Promise<Buffer | undefined> {
  const load = files[`./${file}`]
  if (!load) return undefined
  if (!loaded.has(file))
    loaded.set(
      file,
      load().then((address) => Buffer.from(address.slice(address.indexOf(',') + 1), 'base64')),
    )
  return loaded.get(file)
}

/** Short videos of cars, and a voice, which the sample data uses. */
export const clips: Domain = {
  pages(server) {
    server.get<{ Params: { file: string } }>('/files/clips/:file', async (request, reply) => {
      const clip = await loadClip(request.params.file)
      if (!clip) return reply.code(404).send()
      const range = readRange(request.headers.range, clip.length)
      if (!range) return reply.code(416).header('Content-Range', `bytes */${clip.length}`).send()
      const { start, end, isPart } = range
      if (isPart)
        void reply.code(206).header('Content-Range', `bytes ${start}-${end}/${clip.length}`)
      return reply
        .type(request.params.file.endsWith('.mp3') ? 'audio/mpeg' : 'video/webm')
        .header('Accept-Ranges', 'bytes')
        .header('Cache-Control', 'public, max-age=86400')
        .send(clip.subarray(start, end + 1))
    })
  },
}
