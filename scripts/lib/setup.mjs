import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { run } from './run.mjs'

export const ROOT = resolve(import.meta.dirname, '../..')
const STAMPS = join(ROOT, 'node_modules/.velmor')

const read = (file) => (existsSync(file) ? readFileSync(file, 'utf8') : '')

/** Runs a step only when what it depends on has changed since it last succeeded. */
export async function whenChanged(name, fingerprint, step) {
  const stamp = join(STAMPS, name)
  if (read(stamp) === fingerprint) return
  await step()
  mkdirSync(STAMPS, { recursive: true })
  writeFileSync(stamp, fingerprint)
}

/** Names, sizes and times of all files below the paths: cheap, and enough to notice an edit. */
export function fingerprintOf(...paths) {
  const hash = createHash('sha256')
  const visit = (path) => {
    const stat = statSync(path, { throwIfNoEntry: false })
    if (!stat) return
    if (stat.isDirectory())
      readdirSync(path)
        .sort()
        .forEach((name) => visit(join(path, name)))
    else hash.update(`${path} ${stat.size} ${stat.mtimeMs}\n`)
  }
  paths.forEach((path) => visit(join(ROOT, path)))
  return hash.digest('hex')
}

/** Installs the packages and makes the generated fonts and pictures, where any of them is missing or out of date. */
export async function setUp() {
  process.chdir(ROOT)
  const lock = createHash('sha256')
    .update(read(join(ROOT, 'package-lock.json')))
    .digest('hex')
  await whenChanged('packages', lock, () => {
    console.log('Installing packages …')
    run('npm', ['ci', '--no-audit', '--no-fund'])
  })
  await whenChanged('assets', `${lock} ${fingerprintOf('scripts/assets')}`, async () => {
    console.log('Making icon fonts and emoji pictures …')
    const { makeAssets } = await import('../assets/make-assets.mjs')
    await makeAssets()
  })
}
