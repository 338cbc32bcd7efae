import type { BrowserContext, Page } from 'playwright'
import { expect } from 'vitest'

// The messages that show for a moment and then go by themselves.

type Told = typeof globalThis & { toasts: string[] }

/** Writes down what the pages of a phone tell, for `tells` to read. */
export const keepToasts = (phone: BrowserContext) =>
  phone.addInitScript(() => {
    const toasts: string[] = []
    Object.assign(globalThis, { toasts })
    // Each one is brought to the front anew, also when it says the same as the one that still stands there.
    const keep = ({ target, newState }: ToggleEvent) => {
      if (newState !== 'open' || !(target as Element).matches('.system-toast')) return
      // Its text follows.
      queueMicrotask(() => toasts.push((target as Element).lastElementChild!.textContent))
    }
    addEventListener('beforetoggle', keep as EventListener, true)
  })

/**
 * Waits for a toast with this text. Each counts once: that of an earlier step never stands for a later one, and on a slow
 * machine it may be gone again by now.
 */
export const tells = (page: Page, text: string) =>
  expect
    .poll(() =>
      page.evaluate((part) => {
        const { toasts } = globalThis as Told
        const found = toasts.findIndex((toast) => toast.includes(part))
        return found < 0 ? toasts.join('\n') : toasts.splice(0, found + 1).at(-1)
      }, text),
    )
    .toContain(text)
