// Writes the committed ring tone of src/static/audio. Run it after changing a note: node scripts/assets/play-ring.mjs
import { mkdirSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'

const AUDIO = resolve(import.meta.dirname, '../../src/static/audio')
const RATE = 16_000
/** The tone begins anew without a gap, so the pause between two rings belongs to it. */
const SECONDS = 3

/** A rising chord, played twice: pitch in Hz and when it is struck. */
const NOTES = [0, 0.75].flatMap((start) =>
  [659.3, 830.6, 987.8, 1318.5].map((pitch, index) => ({ pitch, at: start + index * 0.12 })),
)

/** A soft bell: a second, higher tone in it dies away faster. */
function strike(pitch, time) {
  if (time < 0) return 0
  const wave = (factor) => Math.sin(2 * Math.PI * pitch * factor * time)
  const attack = Math.min(1, time / 0.004)
  return attack * (wave(1) * Math.exp(-time * 4.5) + 0.35 * wave(2.76) * Math.exp(-time * 12))
}

const length = SECONDS * RATE
const wav = Buffer.alloc(44 + length * 2)
wav.write('RIFF', 0)
wav.writeUInt32LE(36 + length * 2, 4)
wav.write('WAVEfmt ', 8)
wav.writeUInt32LE(16, 16)
wav.writeUInt16LE(1, 20)
wav.writeUInt16LE(1, 22)
wav.writeUInt32LE(RATE, 24)
wav.writeUInt32LE(RATE * 2, 28)
wav.writeUInt16LE(2, 32)
wav.writeUInt16LE(16, 34)
wav.write('data', 36)
wav.writeUInt32LE(length * 2, 40)

const samples = Array.from({ length }, (_, index) =>
  NOTES.reduce((sum, { pitch, at }) => sum + strike(pitch, index / RATE - at), 0),
)
const loudest = Math.max(...samples.map(Math.abs))
samples.forEach((sample, index) =>
  wav.writeInt16LE(Math.round((sample / loudest) * 0.9 * 32_767), 44 + index * 2),
)

mkdirSync(AUDIO, { recursive: true })
writeFileSync(join(AUDIO, 'ring.wav'), wav)
