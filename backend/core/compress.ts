import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import type { FastifyReply, FastifyRequest } from 'fastify'

const WORTH_IT_BYTES = 1024

const compress = promisify(gzip)
/** What is kept for many readers is compressed for the first of them. */
const compressed = new WeakMap<Buffer, Promise<Buffer>>()

/** The text of a reply as the line to this caller carries it fastest; another thread compresses it. */
export function fitToLine(request: FastifyRequest, reply: FastifyReply, text: Buffer) {
  const accepted = request.headers['accept-encoding']
  if (text.length < WORTH_IT_BYTES || !/\bgzip\b/.test(String(accepted))) return text
  void reply.headers({ 'Content-Encoding': 'gzip', Vary: 'Accept-Encoding' })
  const known = compressed.get(text) ?? compress(text)
  compressed.set(text, known)
  return known
}
