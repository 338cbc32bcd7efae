import { h, shallowRef, type Component, type FunctionalComponent, type ShallowRef } from 'vue'
import { loadAhead } from '../idle'

export interface PageRoute {
  readonly path: string
  readonly disableScroll?: boolean
  readonly backgroundColorContent?: string
}

type PageModules = Readonly<Record<string, () => Promise<{ default: Component }>>>

let routes: ReadonlyMap<string, PageRoute> = new Map()
let modules: PageModules = {}
let plainPage: Component | undefined
const loaded = new Map<string, Component>()

/**
 * Hands the framework the app's pages. A page that is not built shows as the plain page; so does one whose code is on its
 * way, with the prop `loading`, or does not come, with the prop `failed`.
 */
export function defineRoutes(table: readonly PageRoute[], pages: PageModules, plain?: Component) {
  routes = new Map(table.map((route) => [route.path, route]))
  modules = pages
  plainPage = plain
  loaded.clear()
}

/** The table's entry for a path with or without a leading "/", and with or without a query. */
export function findRoute(address: string): PageRoute | undefined {
  return routes.get(address.replace(/^\//, '').split('?')[0] ?? '')
}

/** Loads a page's code; false when it is not built or does not come, in which case its opening tries again. */
export async function preloadPage(path: string): Promise<boolean> {
  if (loaded.has(path)) return true
  try {
    const module = await modules[path]?.()
    if (module) loaded.set(path, module.default)
    return Boolean(module)
  } catch {
    return false
  }
}

export interface PageCode {
  /** The page's component: at once when its code is there, else as soon as it has come. */
  readonly component: ShallowRef<Component | undefined>
  readonly loaded: Promise<boolean>
}

export function loadPage(path: string): PageCode {
  const component: ShallowRef<Component | undefined> = shallowRef()
  component.value = loaded.get(path)
  const arrival = preloadPage(path)
  if (!component.value) {
    void arrival.then(() => (component.value = loaded.get(path) ?? plainPageFor(path)))
  }
  return { component, loaded: arrival }
}

/** What stands in a page's place until its code has come. */
export const waitingPage = () => plainPage && h(plainPage as FunctionalComponent, { loading: true })

function plainPageFor(path: string): Component | undefined {
  const plain = plainPage
  return plain && (() => h(plain as FunctionalComponent, { failed: path in modules }))
}

/**
 * Loads the code of all pages ahead, in the order of the table, so that they open at once and without a network. Each gets
 * in line only after the one before it, so that the parts of what is in sight need not wait for them all.
 */
export async function preloadAllPages(): Promise<void> {
  for (const path of Object.keys(modules)) await loadAhead(() => preloadPage(path))
}
