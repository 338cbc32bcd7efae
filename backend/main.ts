import { resolve } from 'node:path'
import { sampleAccounts } from './accounts/sample'
import { createBackend } from './server'
import { readSettings } from './settings'

const settings = readSettings()
// The built app lies beside the built backend.
const appFolder = resolve(import.meta.dirname, '../app')
const { server } = await createBackend({ ...settings, appFolder })
await server.listen({ port: settings.port, host: settings.host })

const address = `http://${settings.host}:${settings.port}`
console.log(`\nVelmor runs at ${address}\nE-mails and text messages are at ${address}/outbox\n`)
console.table(sampleAccounts)

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => void server.close().then(() => process.exit(0)))
