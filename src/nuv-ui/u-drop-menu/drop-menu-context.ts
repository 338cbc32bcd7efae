import type { Ref, ShallowRef } from 'vue'

/** What an item shows of itself in the bar. */
export interface DropMenuTitle {
  readonly id: string
  readonly label: string
  /** The kit icon of the arrow. */
  readonly icon: string
  readonly iconSize?: number | string
  readonly disabled: boolean
  /** Looks active while the panel is closed too. */
  readonly applied: boolean
  /** The title was tapped. */
  readonly toggle: (tap: Event) => void
}

/** What the menu lends its items and everything in their panels. */
export interface DropMenuContext {
  /** The id of the open item, "" when none is; writing "" closes it. */
  readonly openId: Ref<string>
  /** Px from the window's top to the bar's lower edge, for a menu that opens upwards from the bottom to its upper one. */
  readonly offset: Readonly<Ref<number>>
  /** The bar has been measured. */
  readonly measured: Readonly<Ref<boolean>>
  readonly direction: 'up' | 'down'
  readonly duration: number
  readonly zIndex: number
  /** What the panels hang in: it covers the page from the bar on. */
  readonly layer: Readonly<ShallowRef<HTMLElement | null>>
  /** Adds a title, or replaces the one with its id. */
  readonly sync: (title: DropMenuTitle) => void
  readonly unregister: (id: string) => void
}

export const DROP_MENU_KEY = 'u-drop-menu'
