import { isIPv6 } from 'node:net'
import { networkInterfaces } from 'node:os'
import { resolve } from 'node:path'
import { needPort } from '../scripts/lib/free-port.mjs'
import { sampleAccounts } from './accounts/sample'
import { createBackend } from './server'
import { readSettings, type Settings } from './settings'

/** Where the app can be opened: phones find it by the addresses of this machine, if it listens at all of them. */
function addressesOf({ port, host }: Settings): string[] {
  const own = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? [])
  const outer = own.filter(({ family, internal }) => family === 'IPv4' && !internal)
  const isAnywhere = ['0.0.0.0', '::'].includes(host)
  const hosts = isAnywhere ? ['localhost', ...outer.map(({ address }) => address)] : [host]
  return hosts.map((name) => `http://${isIPv6(name) ? `[${name}]` : name}:${port}`)
}

const settings = readSettings()
// Asked before the state is opened: an older one gets today's tables then, under the feet of a running service.
await needPort(settings.port, settings.host)
// The built app lies beside the built backend.
const appFolder = resolve(import.meta.dirname, '../app')
const { server } = await createBackend({ ...settings, appFolder })
await server.listen({ port: settings.port, host: settings.host })

const addresses = addressesOf(settings)
console.log(`\nVelmor runs at ${addresses.join(' and ')}`)
console.log(`E-mails and text messages are at ${addresses[0]}/outbox\n`)
console.table(sampleAccounts)

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => void server.close().then(() => process.exit(0)))
