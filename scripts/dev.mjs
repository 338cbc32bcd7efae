/*
 * Serves the app on PORT, or 5180, and prints the sample accounts, loaded through Vite because
 * they are TypeScript.
 */
import { setUp } from './lib/setup.mjs'

await setUp()
const { createServer } = await import('vite')
const server = await createServer({ server: { port: Number(process.env.PORT ?? 5180) } })
await server.listen()
server.printUrls()
const { sampleAccounts } = await server.ssrLoadModule('/backend/accounts/sample.ts')
console.table(sampleAccounts)
