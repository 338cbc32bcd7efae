import { inject, provide, ref, type Ref } from 'vue'

export const FILTER_PANEL_GUARD_KEY = 'velmor-filter-panel-guard'
export const PAGER_TOUCH_LOCK_KEY = 'velmor-pager-touch-lock'

/** What a filter inside a home channel gets from the shell around it. */
export interface FilterPanelGuard {
  /** Registers how to find out whether the filter's panel is open. */
  setOpenOf(isOpen: () => boolean): void
  /** An open panel closes each time this changes. */
  readonly closeTick: Readonly<Ref<number>>
  /** True when a tap has closed an open panel, and must do nothing else. */
  blockSwitch(): boolean
}

export interface FilterPanelGuardHost {
  blockSwitch(): boolean
  closeFilterPanel(): void
}

/** For the shell: a tap beside an open filter panel closes it first. */
export function provideFilterPanelGuard(): FilterPanelGuardHost {
  const openChecks: (() => boolean)[] = []
  const closeTick = ref(0)

  function blockSwitch() {
    const isOpen = openChecks.some((check) => check())
    if (isOpen) closeTick.value++
    return isOpen
  }

  provide<FilterPanelGuard>(FILTER_PANEL_GUARD_KEY, {
    setOpenOf: (isOpen) => void openChecks.push(isOpen),
    closeTick,
    blockSwitch,
  })
  return { blockSwitch, closeFilterPanel: () => void blockSwitch() }
}

const noGuard = (): FilterPanelGuard => ({
  setOpenOf() {},
  closeTick: ref(0),
  blockSwitch: () => false,
})

/** For a filter; outside of the shell the guard does nothing. */
export const useFilterPanelGuard = () =>
  inject<FilterPanelGuard>(FILTER_PANEL_GUARD_KEY, noGuard, true)

/** For what lies around a pager: while the flag is true, the pager takes no swipes. */
export function providePagerTouchLock(): Ref<boolean> {
  const locked = ref(false)
  provide(PAGER_TOUCH_LOCK_KEY, locked)
  return locked
}

/** For what handles a gesture inside a pager; outside of one the setter does nothing. */
export function usePagerTouchLock(): (locked: boolean) => void {
  const lock = inject<Ref<boolean>>(PAGER_TOUCH_LOCK_KEY, () => ref(false), true)
  return (locked) => {
    lock.value = locked
  }
}
