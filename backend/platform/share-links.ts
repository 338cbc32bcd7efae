import type { FastifyInstance } from 'fastify'

/** The app's page for each kind of thing that people share. */
const PAGES = new Map([
  ['new-cars', '/pages/buyer/vehicle/detail/detail'],
  ['vehicles', '/pages/buyer/vehicle/detail-used/detail-used'],
  ['dealers', '/pages/buyer/dealer/detail/detail'],
  ['service-products', '/pages/buyer/service/detail/detail'],
  ['news', '/pages/buyer/news/detail/detail'],
  ['videos', '/pages/buyer/video/detail/detail'],
])

/** Stands in for the public web site: a shared link opens the thing in the app. */
export function shareLinks(server: FastifyInstance): void {
  for (const lang of ['zh', 'en', 'ru'])
    server.get<{ Params: { kind: string; id: string } }>(`/${lang}/:kind/:id`, (request, reply) => {
      const { kind, id } = request.params
      const page = PAGES.get(kind)
      return reply.redirect(page && /^\d+$/.test(id) ? `/#${page}?id=${id}` : '/')
    })
  // A forum post is shared as an address of the app itself, whose part after "#" the browser keeps.
  server.get('/m/', (_request, reply) => reply.redirect('/'))
}
