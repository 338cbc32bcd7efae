/*
 * Checks the tabs, the active tab and the section heads that follow from the number of hits, with
 * the English texts.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import {
  buildSearchTabs,
  buildSectionHead,
  resolveActiveTab,
  type SearchGroup,
  type SearchKind,
  type SearchTotals,
} from './search-groups'

beforeAll(() => setLocale('en'))

/**
 * Each case names only the groups it cares about; the spread over these zeros supplies the rest.
 */
const NONE: SearchTotals = { usedCar: 0, newCar: 0, article: 0, video: 0, dealer: 0 }

// The third case is the special one: dealers are the only hits, so choosing "all" still shows the
// dealer tab.
test.each<[Partial<SearchTotals>, tabs: string, chosen: SearchKind, active: SearchKind]>([
  [{ usedCar: 12, article: 3 }, 'All, Used 12, News 3', 'article', 'article'],
  [{ usedCar: 12, article: 3 }, 'All, Used 12, News 3', 'all', 'all'],
  [{ dealer: 4 }, 'All, Dealers 4', 'all', 'dealer'],
  [{}, 'All', 'all', 'all'],
])('%j has the tabs "%s", and with "%s" chosen shows "%s"', (hits, tabs, chosen, active) => {
  const totals = { ...NONE, ...hits }
  // The overview has a count of 0, which is printed as nothing; the trim below removes the space
  // that is left.
  const texts = buildSearchTabs(totals).map(({ labelText, count }) => `${labelText} ${count || ''}`)
  expect(texts.map((text) => text.trim()).join(', ')).toBe(tabs)
  expect(resolveActiveTab(chosen, totals)).toBe(active)
})

// Only cars change their wording, to "on sale", in their own tab.
test.each<[SearchGroup, inOverview: string, inTab: string]>([
  ['usedCar', '12 cars · View all', '12 cars on sale'],
  ['article', '12 items · View all', '12 items'],
  ['dealer', '12 dealers · View all', '12 dealers'],
])('the head of "%s" tells "%s", in its own tab "%s"', (kind, inOverview, inTab) => {
  expect(buildSectionHead(kind, 12, true).rightText).toBe(inOverview)
  expect(buildSectionHead(kind, 12, false).rightText).toBe(inTab)
})
