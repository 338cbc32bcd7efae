/*
 * Drives the confirmation form without a component, with the picture picker and the storage
 * mocked. Uploads stay pending until a test calls done or fail, so the states in between can be
 * observed. Nearly every check reads request(), which returns either the key of the first problem
 * or the body to send.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { DealerOrderDetail } from '@/api/orders'
import { fillHoles } from '@/utils/record'

/**
 * Vitest lifts vi.mock above the other statements, so the functions its factories use have to be
 * hoisted as well.
 */
const { chooseImages, uploadOssFile } = vi.hoisted(() => ({
  chooseImages: vi.fn(async () => ({ paths: ['/paper.jpg'], sizes: [1] })),
  uploadOssFile: vi.fn(),
}))
vi.mock('@/utils/choose-images', () => ({
  chooseImages,
  // An empty path stands for a picture that cannot be opened; the file name alone decides it.
  openablePicture: async (path: string) => (path.includes('damaged') ? '' : path),
}))
vi.mock('@/api/object-storage', () => ({ uploadOssFile, tryResolveImageUrl: async () => '' }))

const { useConfirmVehicleSheet } = await import('./use-confirm-vehicle-sheet')

const CAR = { itemRowId: 7, itemType: 'used_car', unitPrice: 30_000 }
const FREIGHT = { itemRowId: 8, itemType: 'LOGISTICS' }

/** The form for an order; every upload waits until it is settled. */
function setUp(changes: object = {}) {
  const order = { status: 'PENDING_PAYMENT', items: [CAR, FREIGHT], ...changes }
  const uploads: { done: (key: string) => void; fail: () => void }[] = []
  // Each setUp replaces the implementation, so uploads land in the list of the newest form.
  uploadOssFile.mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        uploads.push({ done: (key) => resolve({ key }), fail: () => reject(new ApiError(-1, '')) })
      }),
  )
  const form = effectScope().run(() =>
    useConfirmVehicleSheet(() => fillHoles(order, DealerOrderDetail)),
  )!
  return { ...form, uploads }
}

/**
 * A timer runs after the pending promise callbacks, so picking, uploading and the watchers they
 * trigger have caught up by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

async function withPapers(form: ReturnType<typeof setUp>) {
  // The order fixes the keys: the registration becomes paper-1, the licence paper-2.
  for (const slot of [form.regCert, form.drivingLicence]) {
    void slot.pick()
    await settle()
    form.uploads.at(-1)!.done(`paper-${form.uploads.length}`)
    await settle()
  }
  return form
}

const problem = (name: string) => `merchantOrderDetail.confirmVehicle${name}`

test('what is missing is told one thing at a time', async () => {
  const form = setUp()
  // Two things are wrong from here on, the port and the price; the port is told first.
  form.price.value = '0'
  expect(form.request()).toBe(problem('PortRequired'))
  form.port.value = 'CNSHA'
  expect(form.request()).toBe(problem('PriceInvalid'))
  form.price.value = '30.000.31'
  expect(form.request()).toBe('common.errFigure')
  form.price.value = ''
  expect(form.request()).toBe(problem('CertRequired'))
  void form.regCert.pick()
  await settle()
  expect(form.request()).toBe(problem('CertUploading'))
  // One paper is done, but the other slot is still empty, so the message goes back to
  // CertRequired.
  form.uploads[0]!.done('paper')
  await settle()
  expect(form.request()).toBe(problem('CertRequired'))
})

// The price counts only for a single line that is not locked: "31 000,50" goes out as 31000.5 with
// item 7. In the last two cases the typed "5" is ignored, and item and price are both 0.
test.each([
  ['a new price', {}, '31 000,50', { itemId: 7, unitPrice: 31_000.5 }],
  ['no new price', {}, '', { itemId: 0, unitPrice: 0 }],
  ['several lines', { items: [CAR, { ...CAR, itemRowId: 9 }] }, '5', { itemId: 0, unitPrice: 0 }],
  ['a paid order', { paymentOrder: { status: 'PAID' } }, '5', { itemId: 0, unitPrice: 0 }],
])('with %s', async (_, changes, price, expected) => {
  const form = await withPapers(setUp(changes))
  form.port.value = 'CNSHA'
  form.price.value = price
  expect(form.request()).toEqual({
    ...{ departurePort: 'CNSHA', offline: false, ...expected },
    ...{ regCertKey: 'paper-1', drivingLicenceKey: 'paper-2' },
  })
  form.offline.value = true
  // The port is still filled in, but leaving offline sends it as "".
  expect(form.request()).toMatchObject({ departurePort: '', offline: true })
})

test('a paper is replaced by the next pick, also by one that fails', async () => {
  const form = await withPapers(setUp())
  form.offline.value = true
  // A slot has room for two pictures, so repeated failures show that each new pick still finds a
  // place.
  for (let failure = 1; failure <= 3; failure++) {
    void form.regCert.pick()
    await settle()
    form.uploads.at(-1)!.fail()
    await settle()
    expect(form.regCert.status.value).toBe('error')
    // The failed pick has replaced the earlier paper, whose key no longer counts.
    expect(form.request()).toBe(problem('CertRequired'))
  }
  void form.regCert.pick()
  await settle()
  form.uploads.at(-1)!.done('sharper')
  await settle()
  expect(form.request()).toMatchObject({ regCertKey: 'sharper' })
})

test('a damaged picture leaves the paper that was there', async () => {
  const form = await withPapers(setUp())
  form.offline.value = true
  chooseImages.mockResolvedValueOnce({ paths: ['/damaged.jpg'], sizes: [1] })
  await form.regCert.pick()
  expect(form.request()).toMatchObject({ regCertKey: 'paper-1' })
})
