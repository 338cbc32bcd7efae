/*
 * Runs the post editor against a mocked api, from loading through filling in to saving. The tests
 * cover the order of the refusals, a post that could not be read, and the merge with a version
 * changed elsewhere. No locale is set, so the toasts show message keys.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { CategoryNode, fetchCategories } from '@/api/dictionaries'
import { fetchForumPost, PostDetail, updateForumPost } from '@/api/forum'
import { showToast } from '@/platform/device/toast'
import { fillHoles } from '@/utils/record'
import { usePostEditor } from './use-post-editor'

const createForumPost = vi.fn(async () => ({ id: 8 }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/composables/navigation/login-guard', () => ({ ensureSignedIn: () => true }))
vi.mock('@/composables/actions/use-leave-page', () => ({ useLeavePage: () => async () => {} }))
vi.mock('@/api/dictionaries', async (original) => ({
  ...(await original<object>()),
  fetchCategories: vi.fn(),
}))
vi.mock('@/api/forum', async (original) => ({
  ...(await original<object>()),
  // The real function takes flags and returns the sender, hence the extra arrow. It also delays
  // reading the constant, because vi.mock is hoisted above its declaration.
  createForumPost: () => createForumPost,
  updateForumPost: vi.fn(async () => {}),
  fetchForumPost: vi.fn(),
  fetchForumTags: async () => ({ list: [] }),
}))

const categories = [{ id: 2, children: [{ id: 21 }] }, { id: 3 }]
const stored = {
  ...{ id: 7, title: 'Winter', category: { id: 3 }, tags: [{ id: 5 }, { id: 6 }] },
  content: [
    { type: 'text', data: { text: 'Cold.' } },
    { type: 'image', data: { url: 'posts/a.jpg' } },
  ],
}

// Each test counts only its own calls. The answers set here are the default, which a "Once" answer
// replaces for a single request.
beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(fetchCategories).mockResolvedValue({
    list: categories.map((category) => fillHoles(category, CategoryNode)),
  })
  vi.mocked(fetchForumPost).mockResolvedValue(fillHoles(stored, PostDetail))
})

/**
 * The watchers need a scope, as there is no component around them. run() gives undefined only for
 * a stopped scope, hence the "!".
 */
const edit = (id: number) => effectScope().run(() => usePostEditor(id))!

test('what is missing is told one after the other; a sub-category counts in place of its category', async () => {
  const editor = edit(0)
  await editor.source.load()
  await editor.submit()
  editor.title.value = ' Tyres '
  await editor.submit()
  editor.selectCategory('2')
  await editor.submit()
  editor.contentText.value = ' Which? '
  // The sub key is read first, so 21 is sent and not 2.
  editor.subCategoryKey.value = '21'
  await editor.submit()
  expect(vi.mocked(showToast).mock.calls.map(([text]) => text)).toEqual([
    'buyerForumPost.errTitle',
    'buyerForumPost.errCategory',
    'buyerForumPost.errContent',
    'buyerForumPost.publishOk',
  ])
  // The title is trimmed, while the text keeps its spaces.
  expect(createForumPost.mock.calls).toEqual([
    [
      {
        ...{ title: 'Tyres', categoryId: 21, tagIds: [] },
        content: [{ type: 'text', data: { text: ' Which? ' } }],
      },
    ],
  ])
})

test('a post that was not read cannot be saved, and "Retry" reads it', async () => {
  vi.mocked(fetchForumPost).mockRejectedValueOnce(new ApiError(-1, ''))
  const editor = edit(7)
  await editor.source.load()
  editor.title.value = 'Mine'
  editor.contentText.value = 'Mine'
  editor.selectCategory('2')
  // Every field is filled, yet submit stops at its first check, because an existing post without a
  // record could be overwritten unseen.
  expect([editor.source.failed.value, await editor.submit()]).toEqual([true, false])
  expect(updateForumPost).not.toHaveBeenCalled()

  // It may have gone meanwhile.
  vi.mocked(fetchForumPost).mockResolvedValueOnce(null)
  await editor.source.load()
  expect(editor.source.record.value).toBeUndefined()

  // The first load that succeeds fills the editor and replaces "Mine" with the stored values, so
  // the title becomes "Winter tyres".
  await editor.source.load()
  editor.title.value += ' tyres'
  // Another language brings other names, and leaves alone what was written.
  await editor.source.refresh()
  await editor.submit()
  expect(vi.mocked(updateForumPost).mock.calls).toEqual([
    [7, { title: 'Winter tyres', categoryId: 3, tagIds: [5, 6], content: stored.content }],
  ])
})

test('what the author has added to a post on his other phone stays', async () => {
  const editor = edit(7)
  await editor.source.load()
  editor.title.value += ' tyres'
  editor.topics.dropTopic(5)
  const image = (url: string) => ({ type: 'image', data: { url } })
  // The other phone has rewritten the text and added a second picture. The first is the same file
  // under another form of its address, so it must not be taken for a new one.
  const content = [
    { type: 'text', data: { text: 'Very cold.' } },
    ...[image('https://files.example/posts/a.jpg?Expires=1'), image('posts/b.jpg')],
  ]
  // The stored topics are now 5, 6 and 9. This editor dropped 5, so 6 and 9 remain.
  const changed = { ...stored, content, tags: [...stored.tags, { id: 9 }] }
  vi.mocked(fetchForumPost).mockResolvedValueOnce(fillHoles(changed, PostDetail))
  await editor.submit()
  // The title comes from this editor, which changed it; text and pictures come from the store, as
  // they were not touched here.
  expect(vi.mocked(updateForumPost).mock.calls).toEqual([
    [7, { title: 'Winter tyres', categoryId: 3, tagIds: [6, 9], content }],
  ])
})
