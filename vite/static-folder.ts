import { cp } from 'node:fs/promises'
import { resolve } from 'node:path'
import type { Plugin, ResolvedConfig } from 'vite'

/** Serves src/static at "static/", in development and in the build, under the names the code uses. */
export function staticFolder(): Plugin {
  let config: ResolvedConfig
  return {
    name: 'velmor:static-folder',
    configResolved: (resolved) => void (config = resolved),
    configureServer({ middlewares }) {
      middlewares.use((request, _response, next) => {
        if (request.url?.startsWith('/static/')) request.url = `/src${request.url}`
        next()
      })
    },
    async writeBundle({ dir }) {
      if (config.build.ssr || !dir) return
      await cp(resolve(config.root, 'src/static'), resolve(dir, 'static'), { recursive: true })
    },
  }
}
