import { once } from 'node:events'
import { createServer } from 'node:net'

/** A port that nobody uses: what runs beside a test stays out of its way. */
export async function freePort() {
  const server = createServer().listen(0)
  await once(server, 'listening')
  const { port } = server.address()
  server.close()
  await once(server, 'close')
  return port
}
