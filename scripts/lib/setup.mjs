import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { checkNode } from './check-node.mjs'
import { run } from './run.mjs'

checkNode()

export const ROOT = resolve(import.meta.dirname, '../..')
const STAMPS = join(ROOT, 'node_modules/.velmor')

const ASSET_SOURCES = [
  'scripts/assets',
  'src/nuv-ui/u-icon/kit-glyphs.json',
  'src/components/app-icon/app-glyphs.json',
  'package-lock.json',
]

const read = (file) => (existsSync(file) ? readFileSync(file, 'utf8') : '')

/** Runs a step only when what it depends on has changed since it last succeeded, or a folder that it fills is gone. */
export async function whenChanged(name, fingerprint, folders, step) {
  const stamp = join(STAMPS, name)
  if (read(stamp) === fingerprint && folders.every((folder) => existsSync(folder))) return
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

/** Whether node_modules holds what the lock file names; npm keeps its own list of what it put there. */
function packagesInstalled() {
  const installed = JSON.parse(read(join(ROOT, 'node_modules/.package-lock.json')) || '{}').packages
  const wanted = Object.entries(JSON.parse(read(join(ROOT, 'package-lock.json'))).packages)
  return wanted.every(
    ([path, { version, optional }]) => !path || optional || installed?.[path]?.version === version,
  )
}

/** Installs the packages and makes the generated fonts and pictures, where any of them is missing or out of date. */
export async function setUp() {
  process.chdir(ROOT)
  if (!packagesInstalled()) {
    console.log('Installing packages …')
    // The tools that build the app are needed under NODE_ENV=production, too.
    run('npm', [existsSync('node_modules') ? 'install' : 'ci', '--include=dev'])
  }
  const folders = ['src/static/fonts', 'src/static/twemoji']
  await whenChanged('assets', fingerprintOf(...ASSET_SOURCES), folders, async () => {
    console.log('Making icon fonts and emoji pictures …')
    const { makeAssets } = await import('../assets/make-assets.mjs')
    await makeAssets()
  })
}

const SOURCES = [
  'src',
  'backend',
  'vite',
  'index.html',
  'vite.config.ts',
  'scripts/lib/build.mjs',
  'scripts/lib/notices.mjs',
  'package-lock.json',
  ...['.env', '.env.local', '.env.production', '.env.production.local'],
]

/** Builds the app and its backend, unless dist/ still fits the sources. */
export async function buildWhenChanged() {
  const folders = ['dist/app', 'dist/backend']
  // They are written into the app, as those of the files above.
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('VITE_'))
  const fingerprint = `${fingerprintOf(...SOURCES)} ${JSON.stringify(settings.sort())}`
  await whenChanged('build', fingerprint, folders, async () => {
    const { buildAll } = await import('./build.mjs')
    await buildAll()
  })
}
