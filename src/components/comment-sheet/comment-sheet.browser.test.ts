/*
 * Opens the comment sheet to answer a comment and measures in a real browser whether that comment
 * and the text field can both be seen. `answer` mounts the sheet through `useCommentSheet`, and
 * its `isInSight` compares the boxes of list, comment and field with the upper edge of whatever
 * covers the bottom: first the keyboard, then the emoji grid.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { fetchPostComments, PostComment } from '@/api/forum'
import { resetKeyboardHeight, setKeyboardHeight } from '@/composables/forms/use-keyboard-height'
import { setLocale } from '@/locale/locale'
import { mount } from '@/testing/mount'
import { fillHoles } from '@/utils/record'
import CommentSheet from './comment-sheet.vue'
import { useCommentSheet } from './use-comment-sheet'

// Only the fetch is replaced; `PostComment` has to stay real, as the fake comments are built from
// it.
vi.mock('@/api/forum', async (original) => ({
  ...(await original<object>()),
  fetchPostComments: vi.fn(),
}))

const KEYBOARD_PX = 300

beforeEach(async () => {
  await setLocale('en')
  vi.mocked(fetchPostComments).mockImplementation(async (_id, { page = 1 } = {}) => {
    // Ids tell the page: 100 to 119 on the first, 200 to 219 on the second, 40 in all.
    const ids = Array.from({ length: 20 }, (_, index) => page * 100 + index)
    const list = ids.map((id) =>
      fillHoles({ id, content: [{ type: 'text', data: { text: `No ${id}` } }] }, PostComment),
    )
    return { total: 40, page, list }
  })
})
// The height is shared by all who read it and would otherwise last into the next test.
afterEach(resetKeyboardHeight)

/** The sheet of a post, opened to answer a comment. */
function answer(id: number) {
  const { host } = mount(
    defineComponent(() => {
      const { openCommentSheet, commentSheet } = useCommentSheet()
      openCommentSheet(7, 40, { tall: true, start: 'field', replyTo: { id, authorName: 'Ann' } })
      return () => h(CommentSheet, { sheet: commentSheet })
    }),
  )
  const placeOf = (selector: string) => host.querySelector(selector)!.getBoundingClientRect()
  return {
    host,
    /** The comment lies in the part of the list that is in sight, and the field below that. */
    isInSight(bottom: number) {
      const [list, comment, field] = [
        placeOf('.comment-sheet__list'),
        placeOf(`#comment-${id}`),
        placeOf('textarea'),
      ]
      // One px is allowed for rounding at the top, and at least 20 px of the comment must show
      // above the end of the list.
      return (
        comment.top >= list.top - 1 &&
        comment.top < list.bottom - 20 &&
        list.bottom <= field.top &&
        field.bottom <= bottom
      )
    },
  }
}

// 103 is the fourth comment of the first page; 219 is the very last one, so the sheet has to get
// to the second page to show it.
test.each([103, 219])(
  'comment %i and its answer are in sight above the keyboard, and above the emoji',
  async (id) => {
    const { host, isInSight } = answer(id)
    await expect.poll(() => host.querySelector(`#comment-${id}`)).not.toBeNull()
    expect(document.activeElement).toBe(host.querySelector('textarea'))
    setKeyboardHeight(KEYBOARD_PX)
    await expect.poll(() => isInSight(window.innerHeight - KEYBOARD_PX)).toBe(true)

    await userEvent.click(host.querySelector('[aria-label=Emoji]')!)
    const emoji = () => host.querySelector('.emoji-grid')!.getBoundingClientRect().top
    // The grid is measured anew at each poll, as its upper edge can move while the sheet settles.
    await expect.poll(() => isInSight(emoji())).toBe(true)
    await userEvent.click(host.querySelector('[aria-label="👍"]')!)
    expect(host.querySelector('textarea')!.value).toBe('👍')
  },
)
