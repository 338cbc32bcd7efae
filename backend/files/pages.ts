import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import type { Backend } from '../core/backend'
import { API } from '../core/http'
import { drawPicture } from '../pictures'
import { DRAWN, isAddressValid } from './keys'
import { DOWNLOAD_TYPE, findFile, hasBytes, openFile, type StoredFile } from './store'

const DAY_IN_CACHE = 'private, max-age=86400'
const FOREVER_IN_CACHE = 'public, max-age=31536000, immutable'

/** The bytes that a player asks for, the whole file without such a wish; undefined when there are none. */
export function readRange(header: string | undefined, size: number) {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!first && !last) return { start: 0, end: size - 1, isPart: false }
  const start = first ? Number(first) : Math.max(size - Number(last), 0)
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1
  return start <= end ? { start, end, isPart: true } : undefined
}

function findOrMake(backend: Backend, key: string): StoredFile | undefined {
  const file = findFile(backend, key)
  if (file) return file
  for (const { makeFile } of backend.domains) makeFile?.(backend, key)
  return findFile(backend, key)
}

function sendStored(backend: Backend, key: string, request: FastifyRequest, reply: FastifyReply) {
  const file = findOrMake(backend, key)
  if (!file || !hasBytes(backend, file)) return reply.code(404).send()
  const range = readRange(request.headers.range, file.size)
  if (!range) return reply.code(416).header('Content-Range', `bytes */${file.size}`).send()
  const { start, end, isPart } = range
  const disposition = file.type === DOWNLOAD_TYPE ? 'attachment' : 'inline'
  void reply
    .type(file.type)
    .header(
      'Content-Disposition',
      `${disposition}; filename*=UTF-8''${encodeURIComponent(file.name)}`,
    )
    .header('Cache-Control', DAY_IN_CACHE)
    .header('Accept-Ranges', 'bytes')
    .header('Content-Length', end - start + 1)
  if (isPart) void reply.code(206).header('Content-Range', `bytes ${start}-${end}/${file.size}`)
  return reply.send(file.size ? openFile(backend, file, { start, end }) : '')
}

async function sendDrawn(key: string, reply: FastifyReply) {
  const picture = await drawPicture(key)
  if (!picture) return reply.code(404).send()
  if (picture.encoding) void reply.header('Content-Encoding', picture.encoding)
  // Of these only a drawing could hold scripts, and browsers show no PDF under this rule.
  if (picture.type === 'image/svg+xml')
    void reply.header('Content-Security-Policy', "default-src 'none'")
  return reply.type(picture.type).header('Cache-Control', FOREVER_IN_CACHE).send(picture.bytes)
}

/** Files at their signed addresses, and by their key alone where documents are opened without a session. */
export function filePages(server: FastifyInstance, backend: Backend): void {
  server.addHook('onSend', async (_request, reply) => {
    // A file is only ever what its type says, never a page with scripts.
    void reply.header('X-Content-Type-Options', 'nosniff')
  })
  server.get<{ Params: { '*': string } }>('/files/*', (request, reply) => {
    const key = request.params['*']
    if (key.startsWith(DRAWN)) return sendDrawn(key, reply)
    if (!isAddressValid(backend, key, request.query as object)) return reply.code(403).send()
    return sendStored(backend, key, request, reply)
  })
  server.get<{ Querystring: { key?: string } }>(`${API}/common/oss/proxy`, (request, reply) => {
    const key = String(request.query.key ?? '')
    return key.startsWith(DRAWN) ? sendDrawn(key, reply) : sendStored(backend, key, request, reply)
  })
}
