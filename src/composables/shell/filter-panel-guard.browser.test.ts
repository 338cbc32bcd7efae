/*
 * Mounts a small shell with a filter inside to check how a tap is held back while a panel is open,
 * then a filter with no shell around it.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, watch } from 'vue'
import { mount } from '@/testing/mount'
import {
  provideFilterPanelGuard,
  useFilterPanelGuard,
  type FilterPanelGuard,
  type FilterPanelGuardHost,
} from './filter-panel-guard'

test('the first tap beside an open panel closes it, the next one acts', () => {
  let shell!: FilterPanelGuardHost
  let filter!: FilterPanelGuard
  let open = true
  const Filter = defineComponent(() => {
    filter = useFilterPanelGuard()
    filter.setOpenOf(() => open)
    // The sync flush closes the panel while `blockSwitch` is still running; a later flush would
    // leave it open for the second call below.
    watch(filter.closeTick, () => (open = false), { flush: 'sync' })
    return () => null
  })
  mount(
    defineComponent(() => {
      shell = provideFilterPanelGuard()
      return () => h(Filter)
    }),
  )

  // The calls run left to right: the first finds the panel open and closes it, the second finds it
  // closed and lets the tap through.
  expect([shell.blockSwitch(), shell.blockSwitch(), open]).toEqual([true, false, false])
  open = true
  shell.closeFilterPanel()
  expect(open).toBe(false)
})

test('a filter outside of the shell is never in the way', () => {
  let filter!: FilterPanelGuard
  mount(
    defineComponent(() => {
      filter = useFilterPanelGuard()
      // Even a check that reports an open panel is ignored by the fallback guard.
      filter.setOpenOf(() => true)
      return () => null
    }),
  )
  expect(filter.blockSwitch()).toBe(false)
})
