/*
 * Taps the header's back button with the navigation mocked, so that each test step can decide
 * whether there is a page to go back to.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { goBack, relaunch } from '@/platform/pages/navigation'
import { mount } from '@/testing/mount'
import { PAGE_BUYER_SHELL } from '@/utils/page-paths'
import PageHeader from './page-header.vue'

vi.mock('@/platform/pages/navigation', () => ({
  goBack: vi.fn(),
  relaunch: vi.fn(),
  replacePage: vi.fn(),
}))

test('the way back leads to the buyer shell where there is no page below', async () => {
  const onBack = vi.fn()
  const { host, props } = mount(PageHeader, { title: 'Car', autoBack: false, onBack })
  const tap = () => userEvent.click(host.querySelector('button')!)

  await tap()
  expect(onBack).toHaveBeenCalledOnce()
  // With autoBack off the tap is only told to the parent.
  expect(goBack).not.toHaveBeenCalled()

  props.autoBack = true
  vi.mocked(goBack).mockResolvedValue(true)
  await tap()
  expect(goBack).toHaveBeenCalledOnce()
  expect(relaunch).not.toHaveBeenCalled()

  // False stands for no page below, and only then is the shell launched.
  vi.mocked(goBack).mockResolvedValue(false)
  await tap()
  expect(relaunch).toHaveBeenCalledWith(PAGE_BUYER_SHELL)
})
