import { build } from 'vite'

/** Builds the app and its backend into dist/. */
export async function buildAll() {
  await build({ logLevel: 'warn' })
  await build({
    logLevel: 'warn',
    build: {
      ssr: 'backend/main.ts',
      outDir: 'dist/backend',
      target: 'node20',
      emptyOutDir: true,
    },
  })
}
