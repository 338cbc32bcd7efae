/*
 * Drives useLayer in a real browser through three panels on one page, each opened by its flag in a
 * shared reactive object. Setting a flag makes the panel's watcher register a layer; Back or
 * Escape calls `back`, which clears the flag and so closes it. The flags and the page stack
 * outlive a test, so both are reset before the next one mounts.
 */
import { defineComponent, h, reactive } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount } from '@/testing/mount'
import { closeTopLayer } from './layers'
import { goBack, openPage, relaunch } from './navigation'
import PageLayer from './page-layer.vue'
import PageLayers from './page-layers.vue'
import { defineRoutes } from './route-table'
import { useLayer } from './use-layer'

// Vitest hoists this above the imports, so the modules imported earlier get the replacement too.
vi.mock('./browser-history', () => import('@/testing/still-history'))

type Name = 'question' | 'sheet' | 'menu'

/** Which are open, in the order of the template. */
const open: Record<Name, boolean> = reactive({ question: false, sheet: false, menu: false })

const Panel = defineComponent({
  props: { name: { type: String, required: true } },
  setup({ name }) {
    // A plain variable is enough, since useLayer calls the getter only when it needs the element,
    // after the ref below has filled it.
    let panel: HTMLElement | null = null
    const { zIndex } = useLayer({
      isOpen: () => open[name as Name],
      back: () => (open[name as Name] = false),
      element: () => panel,
    })
    const style = () => ({ position: 'fixed', inset: 0, zIndex: zIndex.value })
    return () =>
      h(PageLayer, () =>
        open[name as Name]
          ? h(
              'div',
              {
                ref: (element) => (panel = element as HTMLElement),
                ariaModal: 'true',
                tabindex: -1,
                style: style(),
              },
              [
                h('button', `${name} first`),
                h('button', { disabled: true }, 'disabled'),
                h('button', `${name} last`),
              ],
            )
          : [],
      )
  },
})

const Page = () => [
  h('button', 'opener'),
  ...Object.keys(open).map((name) => h(Panel, { key: name, name })),
  h('button', 'page last'),
]

beforeAll(() =>
  defineRoutes([{ path: 'page' }, { path: 'other' }], {
    page: async () => ({ default: Page }),
    other: async () => ({ default: () => 'Other page' }),
  }),
)

const named = (text: string) =>
  [...document.querySelectorAll('button')].find((button) => button.textContent === text)!
const focused = () => document.activeElement?.textContent
/**
 * An open panel fills the window, so the element hit at this point tells which one is stacked
 * highest.
 */
const onTop = () => document.elementFromPoint(200, 400)?.textContent

beforeEach(async () => {
  Object.assign(open, { question: false, sheet: false, menu: false })
  await relaunch('/page')
  mount(PageLayers)
  await expect.poll(() => named('opener')).toBeTruthy()
  // A layer remembers what has the focus when it opens, so the opener must hold it beforehand.
  named('opener').focus()
})

async function openAll(...names: Name[]) {
  for (const name of names) {
    open[name] = true
    // The wait fixes the order of opening and makes each panel the opener of the next. The panel
    // itself has the focus, and its text runs on after its first button, hence a match on a part.
    await expect.poll(focused).toContain(`${name} first`)
  }
}

test('what opened last lies on top and closes first, wherever it stands in the template', async () => {
  // The template's order is question, sheet, menu. Opened last, question gets the highest number
  // in its z-index although it stands first.
  await openAll('sheet', 'menu', 'question')
  await expect.poll(onTop).toContain('question')
  closeTopLayer()
  await expect.poll(onTop).toContain('menu')
  await userEvent.keyboard('{Escape}')
  await expect.poll(onTop).toContain('sheet')
  closeTopLayer()
  await expect.poll(focused).toBe('opener')
  expect(closeTopLayer()).toBe(false)
})

test('Tab stays in the layer on top, and a screen reader finds nothing beneath', async () => {
  await openAll('sheet', 'question')
  const visited: unknown[] = []
  // From the panel Tab goes to the first button, skips the disabled one to the last, and wraps to
  // the first; Shift+Tab there wraps back to the last.
  for (const key of ['{Tab}', '{Tab}', '{Tab}', '{Shift>}{Tab}{/Shift}']) {
    await userEvent.keyboard(key)
    visited.push(focused())
  }
  expect(visited).toEqual(['question first', 'question last', 'question first', 'question last'])
  expect(named('opener').closest('[aria-hidden=true]')).toBeTruthy()
  await userEvent.keyboard('{Escape}{Escape}')
  await expect.poll(() => named('opener').closest('[aria-hidden]')).toBeNull()
})

test('a page that opens from a sheet has Back for itself, and the sheet is there again after it', async () => {
  await openAll('sheet')
  await openPage('/other')
  // Layers hang on their page, so the sheet still open on the page beneath is not found from here.
  expect(closeTopLayer()).toBe(false)
  await goBack()
  await expect.poll(focused).toContain('sheet first')
  expect(closeTopLayer()).toBe(true)
})

test('the focus is caught when what had it goes with its layer, or cannot be reached any more', async () => {
  await openAll('sheet', 'menu')
  open.sheet = false
  await expect.poll(focused).toContain('menu first')
  // The menu's opener was the sheet's panel, which is gone by now, so the focus falls back to the
  // page's own element.
  open.menu = false
  await expect.poll(() => document.activeElement!.role).toBe('group')
})
