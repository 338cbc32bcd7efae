import type { Server } from 'node:http'
import type { Plugin, ViteDevServer } from 'vite'
import { isBackendPath } from '../backend/backend-paths.ts'
import type * as BackendModule from '../backend/server.ts'

type Backend = Awaited<ReturnType<typeof BackendModule.createBackend>>

/** Answers the backend's addresses from the development server itself, and starts the backend anew when its code changes. */
export function localBackend(): Plugin {
  let running: Promise<Backend> | undefined

  async function start(server: ViteDevServer) {
    const { createBackend } = (await server.ssrLoadModule(
      '/backend/server.ts',
    )) as typeof BackendModule
    const backend = await createBackend()
    await backend.ready()
    return backend
  }

  async function stop() {
    const previous = running
    running = undefined
    await previous?.then((backend) => backend.close()).catch(() => {})
  }

  return {
    name: 'velmor:local-backend',
    apply: 'serve',
    configureServer(server) {
      const current = () => (running ??= start(server))

      server.middlewares.use(async (request, response, next) => {
        if (!isBackendPath(request.url ?? '/')) return next()
        try {
          ;(await current()).routing(request, response)
        } catch (error) {
          running = undefined
          next(error)
        }
      })
      ;(server.httpServer as Server | null)?.on('upgrade', async (request, socket, head) => {
        if (!isBackendPath(request.url ?? '/')) return
        ;(await current()).server.emit('upgrade', request, socket, head)
      })
      server.watcher.on('change', (file) => {
        if (file.startsWith(`${server.config.root}/backend/`)) void stop()
      })
      server.httpServer?.on('close', () => void stop())
    },
  }
}
