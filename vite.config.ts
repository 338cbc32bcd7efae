import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { compileAhead } from './vite/compile-ahead.ts'
import { localBackend } from './vite/local-backend.ts'
import { pageModules } from './vite/page-modules.ts'
import { staticFolder } from './vite/static-folder.ts'
import packageJson from './package.json' with { type: 'json' }

export const alias = { '@': fileURLToPath(new URL('./src', import.meta.url)) }

export default defineConfig({
  // A relative base lets one build live at any address: all routes are hash addresses.
  base: './',
  publicDir: false,
  resolve: { alias },
  define: { __APP_VERSION__: JSON.stringify(packageJson.version) },
  plugins: [
    vue({
      // No component uses Vue's older way of writing them, so its code stays out.
      features: { optionsAPI: false },
      // A build that a test asks for would keep them, and a class does not reach a root that stands beside a comment.
      template: { compilerOptions: { comments: false } },
    }),
    pageModules(),
    compileAhead('start', 'home'),
    staticFolder(),
    localBackend(),
  ],
  build: {
    outDir: 'dist/app',
    target: 'es2022',
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      checks: { pluginTimings: false },
      // All that a start needs comes in one file, and so do the home, with the page that leads there, and what the other pages
      // share: on a phone line, each further request costs more than its content.
      output: {
        codeSplitting: {
          groups: [
            { name: 'start', test: /[\\/]src[\\/]main\.ts$/ },
            { name: 'home', test: /[\\/](launch[\\/]launch|buyer[\\/]shell[\\/]shell)\.vue$/ },
            { name: 'shared', test: /[\\/]src[\\/]/, minShareCount: 2 },
          ],
        },
      },
    },
  },
})
