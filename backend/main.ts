import { resolve } from 'node:path'
import { startBackend } from './server'

// The built app lies beside the built backend.
const appFolder = resolve(import.meta.dirname, '../app')
const port = Number(process.env.PORT ?? 5180)

const backend = await startBackend({ port, appFolder })
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => void backend.close().then(() => process.exit(0)))
}
