import {
  hasInjectionContext,
  inject,
  onBeforeMount,
  onBeforeUnmount,
  watchEffect,
  type InjectionKey,
} from 'vue'
import type { Page, PageEvent } from './page-stack'
import type { PageQuery } from './page-url'

export const PAGE_KEY: InjectionKey<Page> = Symbol('page')

/** The page that the current component belongs to; undefined outside of pages. */
export function usePage(): Page | undefined {
  return hasInjectionContext() ? inject(PAGE_KEY, undefined) : undefined
}

function listen(event: PageEvent, listener: () => void) {
  const listeners = usePage()?.listeners
  if (!listeners) return
  if (!listeners.has(event)) listeners.set(event, new Set())
  listeners.get(event)!.add(listener)
  // The page's own unload comes before its parts are taken down, so nothing is missed here.
  onBeforeUnmount(() => listeners.get(event)?.delete(listener))
}

/** Runs once with the page's query, after set-up and before anything of the component is drawn. */
export function onPageLoad(listener: (query: PageQuery) => void) {
  const page = usePage()
  if (page) onBeforeMount(() => listener(page.query))
}

/** Runs each time the page comes into sight, the first time included. */
export const onPageShow = (listener: () => void) => listen('show', listener)

/** Runs each time another page covers the page. */
export const onPageHide = (listener: () => void) => listen('hide', listener)

/** Runs once, when the page is closed. */
export const onPageUnload = (listener: () => void) => listen('unload', listener)

/** Gives the page its title, which the window takes and screen readers tell; an empty one leaves what there is. */
export function usePageTitle(title: () => string | undefined) {
  const page = usePage()
  watchEffect(() => {
    const text = title()
    if (page && text) page.title.value = text
  })
}

/** Asks the component about a Back press; the answer true uses it up. The part that registered last is asked first. */
export function onBackPress(handler: () => boolean | void) {
  const handlers = usePage()?.backHandlers
  if (!handlers) return
  handlers.push(handler)
  onBeforeUnmount(() => void handlers.splice(handlers.indexOf(handler), 1))
}
