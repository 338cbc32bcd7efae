import { attempt } from './attempt'
import { leaveApp } from './pages/browser-history'
import { hostWindow } from './host'

export interface EnterOptions {
  /** The path of the page that the app was opened with, without a leading "/". */
  readonly path: string
  /** A link of the app's own scheme that opened the app or brought it to the front; empty when there was none. */
  readonly schemeLink: string
}

type AppEvents = {
  launch: EnterOptions
  show: EnterOptions
  hide: undefined
  lastPageBack: undefined
  exit: undefined
  close: undefined
  error: unknown
}

const listeners: { [E in keyof AppEvents]?: ((payload: AppEvents[E]) => void)[] } = {}

function on<E extends keyof AppEvents>(event: E) {
  return (listener: (payload: AppEvents[E]) => void) => {
    const known: ((payload: AppEvents[E]) => void)[] = listeners[event] ?? []
    listeners[event] = [...known, listener] as (typeof listeners)[E]
  }
}

/** Runs once, before the first page. */
export const onAppLaunch = on('launch')
/** Runs right after launch and each time the app comes to the front. */
export const onAppShow = on('show')
/** Runs each time the app goes to the back: a hidden browser tab, a locked phone. */
export const onAppHide = on('hide')
/** Runs when Back is pressed on the last open page and the page does not use the press. */
export const onLastPageBack = on('lastPageBack')
export const onAppExit = on('exit')
/** Runs when the window goes: closed, reloaded, or on its way to another site. What is sent at once still gets through. */
export const onAppClose = on('close')
/** Runs for each uncaught script error and each rejection that nobody handles. */
export const onAppError = on('error')

export function emitAppEvent<E extends keyof AppEvents>(event: E, payload: AppEvents[E]) {
  for (const listener of listeners[event] ?? []) attempt(() => listener(payload))
}

/** Leaves the app. A browser without an earlier page keeps showing it. */
export function exitApp() {
  emitAppEvent('exit', undefined)
  leaveApp()
}

/** Follows what the browser tells of the app as a whole. */
export function watchApp(enterOptions: () => EnterOptions) {
  hostWindow.document.addEventListener('visibilitychange', () => {
    if (hostWindow.document.hidden) emitAppEvent('hide', undefined)
    else emitAppEvent('show', enterOptions())
  })
  window.addEventListener('pagehide', () => emitAppEvent('close', undefined))
  window.addEventListener('error', ({ error, message }) => {
    // A size that has changed while sizes were being told is told in the next frame: nothing is wrong.
    if (!message.startsWith('ResizeObserver loop')) emitAppEvent('error', error ?? message)
  })
  window.addEventListener('unhandledrejection', ({ reason }) => emitAppEvent('error', reason))
}
