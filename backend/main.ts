import { resolve } from 'node:path'
import { sampleAccounts } from './accounts/sample'
import { createBackend } from './server'
import { readSettings } from './settings'

const settings = readSettings()
// The built app lies beside the built backend.
const appFolder = resolve(import.meta.dirname, '../app')
const { server } = await createBackend({ ...settings, appFolder })
try {
  await server.listen({ port: settings.port, host: settings.host })
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
  console.error(`Port ${settings.port} is taken. Set PORT to use another one.`)
  process.exit(1)
}

const address = `http://${settings.host}:${settings.port}`
console.log(`\nVelmor runs at ${address}\nE-mails and text messages are at ${address}/outbox\n`)
console.table(sampleAccounts)

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => void server.close().then(() => process.exit(0)))
