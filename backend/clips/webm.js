// Writes WebM files of one VP9 track: as much of the format as a short clip needs.

/** @param {number} value */
function unsigned(value) {
  const bytes = []
  for (let rest = value; rest > 0 || !bytes.length; rest = Math.floor(rest / 256))
    bytes.unshift(rest % 256)
  return Buffer.from(bytes)
}

/** @param {number} value */
function float(value) {
  const buffer = Buffer.alloc(8)
  buffer.writeDoubleBE(value)
  return buffer
}

/** An element: its id, the length of its content in eight bytes, and the content. */
function element(id, ...content) {
  const body = Buffer.concat(content)
  const length = Buffer.alloc(8)
  length.writeBigUInt64BE(0x0100000000000000n | BigInt(body.length))
  return Buffer.concat([unsigned(id), length, body])
}

const number = (id, value) => element(id, unsigned(value))
const text = (id, value) => element(id, Buffer.from(value))

function frameBlock({ data, isKey, time }, clusterTime) {
  const head = Buffer.from([0x81, 0, 0, isKey ? 0x80 : 0])
  head.writeInt16BE(time - clusterTime, 1)
  return element(0xa3, head, data)
}

/**
 * @param {{width: number, height: number, duration: number, frames: {data: Buffer, isKey: boolean, time: number}[]}} clip
 *   times in milliseconds; the first frame is a key frame
 */
export function webmFile({ width, height, duration, frames }) {
  const header = element(
    0x1a45dfa3,
    number(0x4286, 1),
    number(0x42f7, 1),
    number(0x42f2, 4),
    number(0x42f3, 8),
    text(0x4282, 'webm'),
    number(0x4287, 4),
    number(0x4285, 2),
  )
  const info = element(
    0x1549a966,
    number(0x2ad7b1, 1_000_000),
    element(0x4489, float(duration)),
    text(0x4d80, 'velmor'),
    text(0x5741, 'velmor'),
  )
  const tracks = element(
    0x1654ae6b,
    element(
      0xae,
      number(0xd7, 1),
      number(0x73c5, 1),
      number(0x9c, 0),
      number(0x83, 1),
      text(0x86, 'V_VP9'),
      element(0xe0, number(0xb0, width), number(0xba, height)),
    ),
  )

  // Each key frame begins a cluster, to which a player can jump.
  const starts = frames.flatMap(({ isKey }, index) => (isKey ? [index] : []))
  const clusters = starts.map((start, index) => {
    const { time } = frames[start]
    const blocks = frames.slice(start, starts[index + 1]).map((frame) => frameBlock(frame, time))
    return { time, bytes: element(0x1f43b675, number(0xe7, time), ...blocks) }
  })

  // The index stands before the clusters and tells where they lie, so its own length must not depend on that.
  const cuesAt = (offset) => {
    let position = offset
    const points = clusters.map(({ time, bytes }) => {
      const place = Buffer.alloc(4)
      place.writeUInt32BE(position)
      position += bytes.length
      return element(0xbb, number(0xb3, time), element(0xb7, number(0xf7, 1), element(0xf1, place)))
    })
    return element(0x1c53bb6b, ...points)
  }
  const before = info.length + tracks.length
  const cues = cuesAt(before + cuesAt(0).length)
  const segment = element(0x18538067, info, tracks, cues, ...clusters.map(({ bytes }) => bytes))
  return Buffer.concat([header, segment])
}
