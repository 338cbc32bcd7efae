import { buildWhenChanged, setUp } from './lib/setup.mjs'

await setUp()
await buildWhenChanged()
await import('../dist/backend/main.js')
