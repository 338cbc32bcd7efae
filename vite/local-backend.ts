import type { Server } from 'node:http'
import type { Plugin, ViteDevServer } from 'vite'
import type * as BackendModule from '../backend/server.ts'

type Backend = Awaited<ReturnType<typeof BackendModule.createBackend>>

/** Answers the backend's addresses from the development server itself, and starts the backend anew when its code changes. */
export function localBackend(): Plugin {
  let running: Promise<{ backend: Backend; owns: typeof BackendModule.isBackendPath }> | undefined

  async function start(server: ViteDevServer) {
    const { createBackend, isBackendPath } = (await server.ssrLoadModule(
      '/backend/server.ts',
    )) as typeof BackendModule
    const backend = await createBackend()
    await backend.ready()
    return { backend, owns: isBackendPath }
  }

  async function stop() {
    const previous = running
    running = undefined
    await previous?.then(({ backend }) => backend.close()).catch(() => {})
  }

  return {
    name: 'velmor:local-backend',
    apply: 'serve',
    configureServer(server) {
      const current = () => (running ??= start(server))

      server.middlewares.use(async (request, response, next) => {
        try {
          const { backend, owns } = await current()
          if (owns(request.url ?? '/')) backend.routing(request, response)
          else next()
        } catch (error) {
          running = undefined
          next(error)
        }
      })
      ;(server.httpServer as Server | null)?.on('upgrade', async (request, socket, head) => {
        if (request.headers['sec-websocket-protocol']?.startsWith('vite')) return
        const { backend, owns } = await current()
        if (owns(request.url ?? '/')) backend.server.emit('upgrade', request, socket, head)
      })
      server.watcher.on('change', (file) => {
        if (file.startsWith(`${server.config.root}/backend/`)) void stop()
      })
      server.httpServer?.on('close', () => void stop())
    },
  }
}
