import type { Page } from 'playwright'
import { expect } from 'vitest'
import { onTop } from './visit'

// What a person finds on the page on top, by the words that stand there.

export const button = (page: Page, name: string) =>
  onTop(page).getByRole('button', { name, exact: true })

export const field = (page: Page, name: string) =>
  onTop(page).getByRole('textbox', { name, exact: true })

/** Waits for a text, also one that shows for a moment. */
export const says = (page: Page, text: string) => page.getByText(text).first().waitFor()

export const isAt = (page: Page, path: string) =>
  expect.poll(() => page.url(), { timeout: 10_000 }).toContain(`#${path}`)
