import { availableParallelism } from 'node:os'
import { setTimeout as wait } from 'node:timers/promises'
import { runnerImport } from 'vite'
import { startSampleApp } from './lib/sample-app.mjs'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

// Opens each page, makes each of its calls fail once, reports the network as back, pulls the page down, and tells what it
// then lacks. All pages take half an hour; `node scripts/faults.mjs order/detail` takes those with these words in their
// address.

const BUYER = 'alexey@example.com'
const DEALER = '13800000001'

/** The lists with the ids by which pages are opened. */
const ID_FROM = {
  'buyer/vehicle/detail/detail': '/common/vehicles/new',
  'buyer/vehicle/detail-used/detail-used': '/common/vehicles',
  'buyer/vehicle/config-new/config-new': '/common/vehicles/new',
  'buyer/vehicle/config-used/config-used': '/common/vehicles',
  'buyer/dealer/detail/detail': '/common/dealers',
  'buyer/order/down/down': '/common/vehicles',
  'buyer/order/detail/detail': '/user/buyer/v2/orders?status=SHIPPED',
  'buyer/order/sign/sign': '/user/buyer/v2/orders?status=PENDING_CONTRACT',
  'buyer/order/aftersale/aftersale': '/user/buyer/v2/orders?status=COMPLETED',
  'common/message/chat/chat': '/user/conversations',
  'common/message/interact/interact': '/user/comments',
  'common/message/notice/notice': '/user/notifications?cat=trade',
  'buyer/news/detail/detail': '/common/articles',
  'buyer/forum/detail/detail': '/common/post/posts',
  'buyer/forum/post/post': '/common/post/my/posts',
  'buyer/video/detail/detail': '/common/videos',
  'buyer/partner/detail/detail': '/common/foreign-partner/list',
  'buyer/service/detail/detail': '/common/v2/dealers/1/service-products',
  'merchant/publish/publish': '/user/dealer/vehicles',
  'merchant/goods/detail/detail': '/user/dealer/vehicles',
  'merchant/order/detail/detail': '/user/dealer/v2/orders',
  'merchant/service-publish/service-publish': '/user/dealer/v2/service-products',
}

const FAULTS = {
  'error 500': (route) => route.fulfill({ status: 500, json: { code: 500, message: '' } }),
  'no network': (route) => route.abort('internetdisconnected'),
}

const TAB = ':is(.app-tabbar__tab, [role=tab])'

await setUp()
await buildWhenChanged()
const { ROUTES } = (await runnerImport('./src/utils/routes.ts')).module
const app = await startSampleApp()

/** How a page is opened, without and with an id: by whom, and at which address. */
async function placesOf({ path, query = {}, optionalQuery = {} }) {
  const contact = path.includes('merchant/') ? DEALER : BUYER
  const list = ID_FROM[path.replace('pages/', '')]
  const idKey = 'conversationId' in query ? 'conversationId' : 'id'
  const ids = list ? [`?${idKey}=${await app.firstId(contact, list)}`] : []
  const none = Object.keys(query).length === 0 ? [''] : []
  if (!list && (none.length === 0 || 'id' in optionalQuery))
    console.log(`${path}: not tried with an id, for want of a line in ID_FROM`)
  return [...none, ...ids].map((search) => ({ contact, path: `/${path}${search}` }))
}

/** Opens the page and, where one is named, its tab. */
async function openPlace({ contact, path, tab = 0 }, onCall) {
  const opened = await app.open(contact, path, onCall)
  // What lies beside a pane is loaded before it is in reach, and pulled down there.
  await opened.page.addStyleTag({ content: '[inert] { visibility: hidden !important }' })
  if (tab > 0) {
    await opened.top.locator(TAB).nth(tab).click()
    await opened.settle()
  }
  return opened
}

const linesOf = async ({ top }) => (await top.ariaSnapshot()).split('\n').map((line) => line.trim())

/** What all looks at the faultless page have and this one lacks. */
const missingIn = async (opened, looks) => {
  const lines = await linesOf(opened)
  return looks[0].filter(
    (line) => !lines.includes(line) && looks.every((look) => look.includes(line)),
  )
}

/** Reports the network as back and pulls the page down; who then still reads "Retry" taps it. */
async function recover({ page, top, settle }) {
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await settle()
  const touch = await page.context().newCDPSession(page)
  const send = (type, ...touchPoints) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints })
  await send('touchStart', { x: 195, y: 250 })
  for (let y = 270; y <= 650; y += 20) await send('touchMove', { x: 195, y })
  await send('touchEnd')
  await settle()
  const retries = top.getByRole('button', { name: /(Retry|Reload)$/ })
  await retries.evaluateAll((buttons) => buttons.forEach((button) => button.click()))
}

/** Tells whether the page is as without a fault after one that hits this call. */
async function survives({ place, call, fault, looks }) {
  let isHit = false
  const opened = await openPlace(place, (asked, route) => {
    if (isHit || asked !== call) return undefined
    isHit = true
    return FAULTS[fault](route)
  })
  await recover(opened)
  let missing = await missingIn(opened, looks)
  for (let tries = 0; tries < 20 && missing.length > 0; tries++) {
    await wait(500)
    missing = await missingIn(opened, looks)
  }
  if (missing.length > 0) {
    // It may be something else that has changed the page: the views that are counted, notices that were unread, a pull.
    const faultless = await openPlace(place)
    await recover(faultless)
    looks.push(await linesOf(faultless))
    await faultless.close()
    missing = await missingIn(opened, looks)
  }
  await opened.close()
  const about = `${place.path} (tab ${place.tab}), ${call}, ${fault}`
  if (!isHit) console.log(`${about}: not asked for again, so not tried`)
  if (missing.length > 0) console.log(`${about}\n  ${missing.join('\n  ')}`)
  return missing.length === 0
}

/** Runs the tasks side by side, each as soon as there is room. */
async function each(items, task) {
  const left = [...items]
  const work = async () => {
    for (let item = left.shift(); item; item = left.shift()) await task(item)
  }
  await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, work))
}

try {
  const [, , wanted = ''] = process.argv
  const routes = ROUTES.filter(({ path }) => path.includes(wanted))
  const places = (await Promise.all(routes.map(placesOf))).flat()
  const tasks = []
  await each(places, async (place) => {
    const known = new Set()
    for (let tab = 0, tabs = 1; tab < tabs; tab++) {
      const opened = await openPlace({ ...place, tab })
      // Some only lead on to another page.
      if (opened.page.url().endsWith(place.path)) {
        const looks = [await linesOf(opened)]
        for (const call of opened.calls)
          if (!known.has(call))
            for (const fault in FAULTS) tasks.push({ place: { ...place, tab }, call, fault, looks })
        for (const call of opened.calls) known.add(call)
        tabs = await opened.top.locator(TAB).count()
      }
      await opened.close()
    }
  })
  console.log(`${tasks.length} faults`)
  let failed = 0
  await each(tasks, async (task) => (await survives(task)) || failed++)
  console.log(`${failed} of ${tasks.length} left a page that was not whole`)
  if (failed) process.exitCode = 1
} finally {
  await app.close()
}
