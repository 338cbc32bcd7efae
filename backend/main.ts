import { once } from 'node:events'
import { createServer } from 'node:net'
import { resolve } from 'node:path'
import { sampleAccounts } from './accounts/sample'
import { createBackend } from './server'
import { readSettings, type Settings } from './settings'

/** Asked before the state is opened: an older one gets today's tables then, under the feet of a running service. */
async function isPortTaken({ port, host }: Settings): Promise<boolean> {
  const probe = createServer()
  try {
    await once(probe.listen({ port, host }), 'listening')
    return false
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
    return true
  } finally {
    probe.close()
  }
}

const settings = readSettings()
if (await isPortTaken(settings)) {
  console.error(`Port ${settings.port} is taken. Set PORT to use another one.`)
  process.exit(1)
}
// The built app lies beside the built backend.
const appFolder = resolve(import.meta.dirname, '../app')
const { server } = await createBackend({ ...settings, appFolder })
await server.listen({ port: settings.port, host: settings.host })

const address = `http://${settings.host}:${settings.port}`
console.log(`\nVelmor runs at ${address}\nE-mails and text messages are at ${address}/outbox\n`)
console.table(sampleAccounts)

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => void server.close().then(() => process.exit(0)))
