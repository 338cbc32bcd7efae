import { readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { brotliCompressSync, gzipSync } from 'node:zlib'
import { build } from 'vite'
import { addNotices } from './notices.mjs'

const COMPRESSIBLE = /\.(js|css|html|json|svg|ttf|txt)$/
const NOTICES = 'notices.txt'
const WORTH_IT_BYTES = 1024

/** Writes compressed twins beside the files, which the server sends as they are. */
function compressFiles(folder) {
  for (const name of readdirSync(folder, { recursive: true })) {
    const file = join(folder, name)
    if (!COMPRESSIBLE.test(name) || statSync(file).size < WORTH_IT_BYTES) continue
    const content = readFileSync(file)
    writeFileSync(`${file}.br`, brotliCompressSync(content))
    writeFileSync(`${file}.gz`, gzipSync(content))
  }
}

/** Builds the app and its backend into dist/. */
export async function buildAll() {
  // A test run has set another one, with which Vue brings all that it checks for developers: a fifth more to load.
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = 'production'
  await build({ logLevel: 'warn', build: { license: { fileName: NOTICES } } })
  addNotices(`dist/app/${NOTICES}`)
  compressFiles('dist/app')
  await build({
    logLevel: 'warn',
    build: {
      ssr: 'backend/main.ts',
      outDir: 'dist/backend',
      target: 'node20',
      emptyOutDir: true,
    },
  })
  if (NODE_ENV === undefined) delete process.env.NODE_ENV
  else process.env.NODE_ENV = NODE_ENV
}
