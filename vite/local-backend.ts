import type { Server } from 'node:http'
import type { Plugin, ViteDevServer } from 'vite'
import { isBackendPath } from '../backend/paths.ts'
import type * as BackendModule from '../backend/server.ts'
import type * as SettingsModule from '../backend/settings.ts'

/** Answers the backend's addresses from the development server itself, and starts the backend anew when its code changes. */
export function localBackend(): Plugin {
  let running: Promise<BackendModule.RunningBackend> | undefined

  async function start(vite: ViteDevServer): Promise<BackendModule.RunningBackend> {
    const { createBackend } = (await vite.ssrLoadModule(
      '/backend/server.ts',
    )) as typeof BackendModule
    const { readSettings } = (await vite.ssrLoadModule(
      '/backend/settings.ts',
    )) as typeof SettingsModule
    const settings = readSettings()
    // Tests begin with a state of their own and leave a developer's alone.
    if (process.env.VITEST) settings.stateFolder = undefined
    const backend = await createBackend(settings)
    await backend.server.ready()
    return backend
  }

  async function stop() {
    const previous = running
    running = undefined
    await previous?.then(({ server }) => server.close()).catch(() => {})
  }

  return {
    name: 'velmor:local-backend',
    apply: 'serve',
    configureServer(vite) {
      const current = () => (running ??= start(vite))

      vite.middlewares.use(async (request, response, next) => {
        if (!isBackendPath(request.url ?? '/')) return next()
        try {
          const { server } = await current()
          server.routing(request, response)
        } catch (error) {
          running = undefined
          next(error)
        }
      })
      ;(vite.httpServer as Server | null)?.on('upgrade', async (request, socket, head) => {
        if (!isBackendPath(request.url ?? '/')) return
        try {
          const { server } = await current()
          server.server.emit('upgrade', request, socket, head)
        } catch {
          // The next call tells the reason; the app connects again by itself.
          running = undefined
          socket.destroy()
        }
      })
      vite.watcher.on('all', (_event, file) => {
        if (file.startsWith(`${vite.config.root}/backend/`)) void stop()
      })
      vite.httpServer?.on('close', () => void stop())
    },
  }
}
