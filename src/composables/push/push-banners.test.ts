/*
 * Checks that open forms are counted, so that closing one of two does not let notifications back
 * onto the screen.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { showPushInFront } from '@/platform/device/push'
import { setMessageTabShowing, useNoBanners } from './push-banners'

vi.mock('@/platform/device/push', () => ({
  removeNotifications: vi.fn(),
  showPushInFront: vi.fn(),
}))
// Runs the callback at once, as if a page were already there.
vi.mock('../navigation/open-page-once', () => ({ whenAppPageReady: (run: () => void) => run() }))

test('as long as one long form is open, nothing comes over the screen, whichever page shows', () => {
  const forms = [effectScope(), effectScope()]
  for (const form of forms) form.run(useNoBanners)
  // Clears the only page flag touched here; with two forms still counted, the banners must stay
  // off.
  setMessageTabShowing(false)
  forms[0]!.stop()
  expect(showPushInFront).toHaveBeenLastCalledWith(false)
  forms[1]!.stop()
  expect(showPushInFront).toHaveBeenLastCalledWith(true)
})
