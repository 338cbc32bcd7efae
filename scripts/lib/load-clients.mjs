import { Agent, request } from 'node:http'
import { parentPort, workerData } from 'node:worker_threads'

const CART = '/user/buyer/v2/cart'
const LISTS = [
  '/common/vehicles?pageSize=20',
  '/common/vehicles?pageSize=20&page=2&sort=price_asc',
  '/common/vehicles/new?pageSize=20',
  '/common/recommend?type=used_car&pageSize=20',
  '/common/dealers?pageSize=20',
  '/common/post/posts?pageSize=20',
]
const SUCCESS = '{"code":0,'

/** One app with its own connection. */
function openClient(port, token) {
  const agent = new Agent({ keepAlive: true, maxSockets: 1 })
  const headers = {
    authorization: `Bearer ${token}`,
    'content-type': 'application/json',
    'accept-encoding': 'gzip',
  }
  return (method, path, body) =>
    new Promise((resolve, reject) => {
      const call = request({ agent, port, method, path: `/api${path}`, headers }, (reply) => {
        let start = ''
        reply.on('data', (chunk) => (start ||= chunk.toString('latin1', 0, 300)))
        reply.on('error', reject)
        reply.on('end', () =>
          // A failure is too short to be compressed.
          reply.headers['content-encoding'] || start.startsWith(SUCCESS)
            ? resolve()
            : reject(new Error(`${method} ${path}: ${start}`)),
        )
      })
      call.on('error', reject)
      call.end(body && JSON.stringify(body))
    })
}

/** Of a process that has just started the first second tells nothing. */
const countFrom = performance.now() + 1000
const times = []

/** Reads lists, and after each puts a car into the cart or takes it out again; tells whether it lies there in the end. */
async function browse({ token, car }, port, until) {
  const call = openClient(port, token)
  let isInCart
  try {
    for (let step = 0; Date.now() < until; step++) {
      const sentAt = performance.now()
      await call('GET', LISTS[step % LISTS.length])
      if (sentAt > countFrom) times.push(performance.now() - sentAt)
      const adds = step % 2 === 0
      // Of a write that gets no answer nobody knows whether it was stored.
      isInCart = undefined
      if (adds) await call('POST', CART, { item: { itemType: 'used_car', itemId: car, qty: 1 } })
      else await call('DELETE', `${CART}/used_car/${car}`)
      isInCart = adds
    }
    return { isInCart }
  } catch (error) {
    return { isInCart, failure: String(error) }
  }
}

const { clients, port, seconds } = workerData
const until = Date.now() + seconds * 1000
const results = await Promise.all(clients.map((client) => browse(client, port, until)))
parentPort.postMessage({
  times,
  clients: clients.map((client, index) => ({ ...client, ...results[index] })),
})
