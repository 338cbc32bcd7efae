import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import type { Plugin } from 'vite'
import { ROUTES } from '../src/utils/routes.ts'

const ID = 'virtual:page-modules'

/** Gives the app one lazy import for each route whose page exists, so that a new page needs no list of its own. */
export function pageModules(): Plugin {
  let root = process.cwd()
  return {
    name: 'velmor:page-modules',
    configResolved: (config) => void (root = config.root),
    resolveId: (id) => (id === ID ? `\0${ID}` : undefined),
    load(id) {
      if (id !== `\0${ID}`) return
      const built = ROUTES.filter((route) => existsSync(resolve(root, `src/${route.path}.vue`)))
      const entries = built.map(({ path }) => `'${path}': () => import('/src/${path}.vue')`)
      return `export default {\n${entries.join(',\n')}\n}`
    },
    configureServer({ watcher, moduleGraph, ws }) {
      const refresh = (file: string) => {
        if (!ROUTES.some((route) => file.endsWith(`/src/${route.path}.vue`))) return
        const module = moduleGraph.getModuleById(`\0${ID}`)
        if (module) moduleGraph.invalidateModule(module)
        ws.send({ type: 'full-reload' })
      }
      watcher.on('add', refresh).on('unlink', refresh)
    },
  }
}
