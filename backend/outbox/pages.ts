/*
 * Serves the desk where a tester reads sent messages and app reports, chooses which app version is
 * offered, and freezes accounts. Each GET route builds its page anew from the backend's current
 * state, and deskPage puts the common frame around it. The two POST routes change that state and
 * then redirect to the page they came from, which shows the result. Forms need the content type
 * parser registered here, and the onRequest hook looks at a POST before its body is read.
 */
import type { FastifyInstance, FastifyReply } from 'fastify'
import { setFrozen } from '../accounts/freeze'
import { USER_ACTIVE, USER_DELETED, USER_FROZEN } from '../accounts/users'
import type { Backend } from '../core/backend'
import { appOffer, setAppOffer, type AppOffer } from '../platform/app-version'
import { lastLogged } from '../platform/app-log'
import { deskPage, html } from './html'
import { lastMessages } from './messages'

/**
 * The last argument makes the browser load the page again every five seconds, so new codes turn up
 * unasked. The replace puts spaces where T and Z stood: a time that ends in 10:30:00Z reads
 * "10:30:00 UTC".
 */
const messagesPage = (backend: Backend) => {
  const messages = lastMessages(backend)
  return deskPage(
    '/outbox',
    html`<h1>E-mails and text messages</h1>
      ${messages.length ? '' : html`<p>Nothing yet. Codes that the app sends appear here.</p>`}
      ${messages.map(
        ({ channel, target, subject, body, sentAt }) =>
          html`<article>
            <small>${channel} to ${target}, ${sentAt.replace(/[TZ]/g, ' ')}UTC</small>
            <p><strong>${subject}</strong></p>
            <p>${body}</p>
          </article>`,
      )}`,
    true,
  )
}

/**
 * Labels the radio buttons and also serves as the list of kinds that the form may send. The Record
 * type makes the compiler ask for a label when AppOffer gains a kind.
 */
const OFFERS: Record<AppOffer['kind'], string> = {
  none: 'No newer version',
  optional: 'A newer version that can be put off',
  forced: 'A newer version that everybody must install',
}

/**
 * The form starts from the offer in force, so saving it untouched keeps the same values. It has no
 * action and therefore posts to the page's own address. The page does not refresh itself, as that
 * would throw away what the tester is typing.
 */
const versionPage = (backend: Backend) => {
  const offer = appOffer(backend)
  return deskPage(
    '/outbox/version',
    html`<h1>What the update check of the app finds</h1>
      <form method="post">
        ${Object.entries(OFFERS).map(
          ([kind, title]) =>
            html`<label>
              <input
                type="radio"
                name="kind"
                value="${kind}"
                ${kind === offer.kind ? 'checked' : ''}
              />
              ${title}
            </label>`,
        )}
        <label>Version <input name="version" value="${offer.version}" /></label>
        <label
          >Release notes, one a line <textarea name="notes" rows="4">${offer.notes}</textarea>
        </label>
        <button class="main">Save</button>
      </form>`,
  )
}

/**
 * The columns as the query below renames them, not as the table has them: name is the nickname,
 * and contact is the phone number where the e-mail address is an empty string.
 */
interface AccountRow {
  id: number
  name: string
  contact: string
  type: string
  status: number
}

/**
 * Deleted users are left out, in line with toggleFrozen, which would not touch them. Each row has
 * a form of its own that sends just the hidden id; the label of the button tells what a click will
 * do but is not sent.
 */
const accountsPage = ({ db }: Backend) => {
  const accounts = db.all<AccountRow>(
    `select id, nickname as name, iif(email = '', phone, email) as contact, type, status
     from users where status <> :gone order by id`,
    { gone: USER_DELETED },
  )
  return deskPage(
    '/outbox/accounts',
    html`<h1>Accounts</h1>
      <table>
        ${accounts.map(
          ({ id, name, contact, type, status }) =>
            html`<tr>
              <td>${name}<br /><small>${contact}</small></td>
              <td>${type.replace('_', ' ')}</td>
              <td>
                <form method="post">
                  <input type="hidden" name="id" value="${id}" />
                  <button>${status === USER_FROZEN ? 'Unfreeze' : 'Freeze'}</button>
                </form>
              </td>
            </tr>`,
        )}
      </table>`,
  )
}

/**
 * Messages and paths come from the apps as they were reported, so they go in as plain values and
 * are escaped by the html tag.
 */
const logPage = (backend: Backend) =>
  deskPage(
    '/outbox/log',
    html`<h1>What the apps have reported</h1>
      ${lastLogged(backend).map(
        ({ occurredAt, logType, level, message, pagePath }) =>
          html`<article>
            <small>${logType}, ${level}, ${pagePath}, ${occurredAt}</small>
            <p>${message}</p>
          </article>`,
      )}`,
  )

/**
 * Reads the status afresh instead of relying on the page, which may be old: a second click on a
 * stale "Freeze" button unfreezes the account again. The transaction keeps the reading and the
 * change together. An id without a user, or of a deleted one, changes nothing.
 */
function toggleFrozen(backend: Backend, id: number): void {
  const { db } = backend
  db.transaction(() => {
    const user = db.one<{ status: number }>('select status from users where id = :id', { id })
    // The last argument is true for an active user and false for any other status that gets this
    // far, so a frozen account is released.
    if (user && user.status !== USER_DELETED) setFrozen(backend, id, user.status === USER_ACTIVE)
  })
}

/** The tester's desk: what the backend has sent out, and what an operator would decide. */
export function outboxPages(server: FastifyInstance, backend: Backend): void {
  // Makes a route handler out of a page function. The page is built within the request, so it
  // shows the state of that moment.
  const show = (page: (backend: Backend) => string) => (_request: unknown, reply: FastifyReply) =>
    reply.type('text/html; charset=utf-8').send(page(backend))

  // Nobody signs in here: a form on any other web site could otherwise freeze accounts through the browser of a tester.
  server.addHook('onRequest', async ({ method, headers }, reply) => {
    // Browsers set this header themselves, and scripts of a page cannot change it. A form on the
    // desk itself sends same-origin and goes through. Returning the reply after sending it tells
    // Fastify to stop here, before the body is parsed.
    if (method === 'POST' && headers['sec-fetch-site'] === 'cross-site')
      return reply.code(403).send()
  })
  // Fastify reads JSON and plain text by itself but not the format of HTML forms. Every field
  // arrives as a string, so "id=7" becomes an object whose id is "7", and of a repeated field the
  // last value stays.
  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    (_request, body, done) => done(null, Object.fromEntries(new URLSearchParams(body as string))),
  )
  server.get('/outbox', show(messagesPage))
  server.get('/outbox/version', show(versionPage))
  server.post<{ Body: AppOffer }>('/outbox/version', (request, reply) => {
    const { kind, version, notes } = request.body
    // The type of the body is not checked at run time, so an unknown kind is caught here and
    // leaves the offer as it was. hasOwn also turns down names that every object inherits, such as
    // toString, which the in operator would accept.
    if (Object.hasOwn(OFFERS, kind))
      setAppOffer(backend, { kind, version: String(version), notes: String(notes) })
    // Status 303 makes the browser fetch the page with GET, so reloading it does not send the form
    // again.
    return reply.redirect('/outbox/version', 303)
  })
  server.get('/outbox/log', show(logPage))
  server.get('/outbox/accounts', show(accountsPage))
  server.post<{ Body: { id: string } }>('/outbox/accounts', (request, reply) => {
    // Form fields are strings, while toggleFrozen looks for a number.
    toggleFrozen(backend, Number(request.body.id))
    return reply.redirect('/outbox/accounts', 303)
  })
}
