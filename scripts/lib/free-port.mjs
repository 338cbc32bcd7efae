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

/** Ends the process when somebody serves there already, before what they serve is touched. */
export async function needPort(port, host) {
  const probe = createServer()
  try {
    await once(probe.listen({ port, host }), 'listening')
  } catch (error) {
    if (error.code !== 'EADDRINUSE') throw error
    console.error(`Port ${port} is taken. Set PORT to use another one.`)
    process.exit(1)
  } finally {
    probe.close()
  }
}
