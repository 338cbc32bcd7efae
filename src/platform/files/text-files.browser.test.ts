/*
 * Runs the file modules as several app starts side by side: openTab loads them in an iframe with a
 * file table of its own, while IndexedDB and localStorage are shared by origin. A test writes
 * through one tab and learns what reached the database by opening another, since a tab reads
 * stored files only while it loads. The cleanup after each test works the same way, through a tab
 * without patches.
 */
import { afterEach, expect, test } from 'vitest'

type Files = typeof import('./text-files') &
  typeof import('./folders') &
  typeof import('./file-store')

const tabs: HTMLIFrameElement[] = []

/** A start of the app of its own, as in another tab; on a crowded machine, what is stored comes later than a start waits. */
async function openTab({ prepare = '', waits = true } = {}) {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  tabs.push(frame)
  // Evaluated in the frame, import() makes module instances of its own, and a patch changes only
  // that frame's prototypes.
  const run = (script: string) => (frame.contentWindow as Window & typeof globalThis).eval(script)
  // Must come before loadFiles, which opens the database that a patch alters.
  run(prepare)
  const modules = ['text-files', 'folders', 'file-store'].map(
    (name) => run(`import('${new URL(`./${name}.ts`, import.meta.url).href}')`) as Promise<object>,
  )
  const files = Object.assign({}, ...(await Promise.all(modules))) as Files
  await files.loadFiles()
  // loadFiles gives up after 500 ms, or at once when localStorage has no flag, while the reading
  // may still go on.
  if (waits) await files.allFilesLoaded()
  return { files, close: () => frame.remove() }
}

/** As on a full disk: the browser takes the writing and drops it later. */
const FULL_DISK = `
  const { put } = IDBObjectStore.prototype
  IDBObjectStore.prototype.put = function (...file) {
    this.transaction.commit = this.transaction.abort
    return put.apply(this, file)
  }`

/** It answers when the start has long gone on. */
const SLOW_DATABASE = `
  const { open } = IDBFactory.prototype
  IDBFactory.prototype.open = function (...name) {
    const request = {}
    setTimeout(() => {
      const real = open.apply(this, name)
      real.onsuccess = () => Object.assign(request, { result: real.result }).onsuccess()
    }, 1500)
    return request
  }`

afterEach(async () => {
  tabs.splice(0).forEach((frame) => frame.remove())
  // The test's own tabs may have a patched database, so a fresh one does the removing; its frame
  // stays until the next cleanup.
  const { files } = await openTab()
  files.removePath(files.CACHE_FOLDER)
  files.removePath(files.DATA_FOLDER)
})

test('what a tab has written is there at the next start', async () => {
  const first = await openTab()
  first.files.writeTextFile('/cache/api/a.json.tmp', 'цена ¥')
  // These changes fall into one task: the removal of the temporary file replaces its queued text,
  // so that only its deletion is written.
  expect(first.files.moveTextFile('/cache/api/a.json.tmp', '/cache/api/a.json')).toBe(true)
  first.files.writeTextFile('/cache/api/.index', 'a')

  // Its reading waits for the writing that is under way.
  const { files } = await openTab()
  first.close()
  expect(files.readTextFile('file:///cache/api/a.json')).toBe('цена ¥')
  expect(files.listFolder('/cache/api').sort()).toEqual(['.index', 'a.json'])
  expect(files.listFolder('/cache/')).toEqual(['api'])
  // Bytes, not characters: four Cyrillic letters at 2, a space at 1 and "¥" at 2 make 11, and the
  // "a" of the index adds 1.
  expect(files.filesAt('/cache').reduce((sum, { size }) => sum + size, 0)).toBe(12)
})

test('two tabs keep each other’s files, and removing a folder removes what the other has stored', async () => {
  const [first, second] = [await openTab(), await openTab()]
  first.files.writeTextFile('/cache/api/1', 'one')
  second.files.writeTextFile('/cache/api/2', 'two')
  second.files.writeTextFile('/cache/api-other', 'stays')
  expect((await openTab()).files.listFolder('/cache/api')).toEqual(['1', '2'])

  // The first tab's table never held "2". The key range from "/cache/api/" up to "/cache/api0"
  // deletes it in the database, and "/cache/api-other" sorts before that range.
  first.files.removePath('/cache/api')
  const { files } = await openTab()
  expect(files.listFolder('/cache')).toEqual(['api-other'])
  expect(files.removePath('/cache/api/1')).toBe(false)
})

test.each([
  ['blocked', 'IDBFactory.prototype.open = () => { throw new DOMException("", "SecurityError") }'],
  ['silent', 'IDBFactory.prototype.open = () => ({})'],
])('a %s database delays no start, and files last for the run', async (_, prepare) => {
  const start = performance.now()
  // With the silent database, waiting for all files would take the full ten seconds.
  const { files } = await openTab({ prepare, waits: false })
  expect(performance.now() - start).toBeLessThan(10_000)
  expect(files.writeTextFile('/data/log/today', 'text')).toBe(true)
  expect(files.readTextFile('/data/log/today')).toBe('text')
})

test('files that come after the start are waited for by who counts them', async () => {
  const first = await openTab()
  first.files.writeTextFile('/cache/list', 'text')
  await expect.poll(() => localStorage.getItem('files')).toBe('yes')
  // The stored flag makes loadFiles wait, but its 500 ms end before the database is even opened at
  // 1500 ms.
  const { files } = await openTab({ prepare: SLOW_DATABASE, waits: false })
  expect(files.listFolder('/cache')).toEqual([])
  await files.allFilesLoaded()
  expect(files.listFolder('/cache')).toEqual(['list'])
})

test('a full disk keeps the app running and brings no replaced text back', async () => {
  const stored = async () => (await openTab()).files.readTextFile('/cache/list')
  const { files: before } = await openTab()
  before.writeTextFile('/cache/list', 'old')
  await expect.poll(stored).toBe('old')

  const { files } = await openTab({ prepare: FULL_DISK })
  files.writeTextFile('/cache/list', 'new')
  expect(files.readTextFile('/cache/list')).toBe('new')
  // The aborted writing is followed by one that only deletes the path. It calls no put, so its
  // commit is the real one, and "old" goes too.
  await expect.poll(stored).toBe('')
})

test('texts are written in the two folders only, and an empty path removes nothing', async () => {
  const { files } = await openTab()
  expect(files.writeTextFile('/media/1/a.txt', 'text')).toBe(false)
  files.writeTextFile('/data/log', 'text')
  // As a folder, an empty path would become "/" and match every file in the table, hence the early
  // false.
  expect(files.removePath('')).toBe(false)
  expect(files.filesAt('/data/log')).toMatchObject([{ path: '/data/log', size: 4 }])
})
