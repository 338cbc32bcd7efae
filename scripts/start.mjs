import { fingerprintOf, setUp, whenChanged } from './lib/setup.mjs'

const SOURCES = ['src', 'backend', 'vite', 'index.html', 'vite.config.ts', 'package-lock.json']

await setUp()
await whenChanged('build', fingerprintOf(...SOURCES), async () => {
  console.log('Building …')
  const { buildAll } = await import('./lib/build.mjs')
  await buildAll()
})
await import('../dist/backend/main.js')
