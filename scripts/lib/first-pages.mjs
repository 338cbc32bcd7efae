import { Agent, request } from 'node:http'

/** The first pages that people open, by who opens them. */
const PAGES = {
  guest: [
    '/common/vehicles',
    '/common/vehicles?sort=price_asc',
    '/common/vehicles?sort=year_desc&energyType=Gasoline',
    '/common/vehicles?brandId=3&priceMax=150000',
    '/common/vehicles?keyword=byd',
    '/common/vehicles/best-value',
    '/common/vehicles/1001',
    '/common/vehicles/1001/comments',
    '/common/recommend?type=used_car',
    '/common/public/series/rank?type=used_car_series_rank',
    '/common/search?keyword=byd%20song',
    '/common/search?keyword=electric',
    '/common/search?keyword=%E5%AE%8B',
    '/common/search/suggest?keyword=monj',
    '/common/dealers',
    '/common/dealers?keyword=hangzhou',
    '/common/dealers/stats',
    '/common/dealers/1',
    '/common/post/posts',
    '/common/post/posts?sort=hot',
    '/common/post/posts?sort=reply',
    '/common/post/posts?keyword=customs',
    '/common/post/posts/1',
    '/common/post/posts/1/comments',
    '/common/articles',
  ],
  buyer: [
    '/user/stats',
    '/user/buyer/v2/orders',
    '/user/buyer/v2/orders?status=COMPLETED',
    '/common/vehicle-favorites',
    '/user/buyer/v2/cart',
    '/user/conversations',
    '/user/notifications',
    '/common/post/my/posts',
    '/user/comments',
  ],
  dealer: [
    '/user/dealer/dashboard',
    '/user/dealer/shop/stats',
    '/user/dealer/conversations/all',
    '/user/dealer/vehicles',
    '/user/dealer/vehicles?status=1&pageSize=1',
    '/user/dealer/v2/orders',
    '/user/dealer/v2/orders?status=PAID&pageSize=1',
    '/user/dealer/v2/orders?keyword=song',
    '/common/post/quick-select-vehicles',
  ],
}
const ROUNDS = 15

const agent = new Agent({ keepAlive: true })
let asked = 0

/** Asks at an address that nobody has used yet, so that no reply is kept for it; gives the milliseconds until it ended. */
function timeOf(port, path, token) {
  const headers = { host: `reader${++asked}.localhost`, authorization: `Bearer ${token}` }
  const sentAt = performance.now()
  return new Promise((resolve, reject) => {
    request({ agent, port, path: `/api${path}`, headers }, (reply) => {
      let start = ''
      reply.on('data', (chunk) => (start ||= chunk.toString('latin1', 0, 300)))
      reply.on('end', () =>
        start.startsWith('{"code":0,')
          ? resolve(performance.now() - sentAt)
          : reject(new Error(`${path}: ${start}`)),
      )
    })
      .on('error', reject)
      .end()
  })
}

const median = (times) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)]

/**
 * What each first page costs in milliseconds with the sample data and on the full platform. Both are asked in turns:
 * whatever else the machine does slows either.
 */
export async function compareFirstPages(sample, full) {
  const costs = []
  for (const [who, paths] of Object.entries(PAGES))
    for (const path of paths) {
      const times = [sample, full].map(() => [])
      for (let round = 0; round < ROUNDS; round++)
        for (const [index, { port, tokens }] of [sample, full].entries())
          times[index].push(await timeOf(port, path, tokens[who]))
      costs.push({ path, sample: median(times[0]), full: median(times[1]) })
    }
  return costs
}
