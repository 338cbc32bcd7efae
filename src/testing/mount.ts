import { afterEach } from 'vitest'
import { h, shallowReactive, type Component } from 'vue'
import { clearScreen, show } from '@/platform/elements/testing'
/* eslint-disable-next-line velmor/layers -- What a test shows has the look of the app. */
import '../fonts.css'

export { doubleTap, dragFinger, dragMouse, wait } from '@/platform/elements/testing'

afterEach(clearScreen)

/**
 * Shows a component alone on the screen until the test ends. A change of the returned props draws it anew; a listener
 * is a prop too, as in `{ onClick: … }`.
 */
export function mount<Props extends object>(
  component: Component,
  props: Props = {} as Props,
  slots: Record<string, (slot: never) => unknown> = {},
) {
  const bound = shallowReactive({ ...props })
  const host = show(() => h(component, { ...bound }, slots))
  return { host, props: bound }
}
