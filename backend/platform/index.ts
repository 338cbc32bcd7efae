/*
 * Joins the parts of this folder into one domain: their tables, their web pages and their routes.
 * Each route is open to anyone, so call.user may be missing, and reports from guests are stored
 * under user 0. Most handlers only pass the call on to a neighbouring module; page views alone are
 * written right here.
 */
import type { Domain } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { list, text, textUpTo } from '../core/readers'
import { route } from '../core/route'
import { anyone } from '../core/who'
import { appLogSchema, keepAppLog } from './app-log'
import { appOfferSchema, checkVersion } from './app-version'
import { contactInfo, messageTopics, takeContactMessage } from './contact'
import { currencyOptions, fxRates } from './currencies'
import { liveChat } from './live-chat'
import { shareLinks } from './share-links'

/**
 * The limit shared by the short fields below. A page path may be longer, and the content of a
 * contact message is read by a reader of its own.
 */
const word = textUpTo(200)
const pageViewsSchema = `
  create table pageViews (
    id integer primary key, pagePath text, deviceId text, lang text, platform text, userId integer, viewedAt text
  );
`

/** What the app needs of its operator: versions, rates, contact, and where its own reports go. */
export const platform: Domain = {
  schema: appOfferSchema + appLogSchema + pageViewsSchema,
  // Both tables that hold a userId are emptied of this user. A further table with one needs its
  // own line here, or its rows outlive the account.
  forgetUser({ db }, userId) {
    db.run('delete from appLog where userId = :userId', { userId })
    db.run('delete from pageViews where userId = :userId', { userId })
  },
  pages(server) {
    shareLinks(server)
    liveChat(server)
  },
  routes: [
    route(
      'GET /common/app-version',
      anyone,
      { appKey: word, platform: word, currentVersion: word, versionCode: word },
      (call) => checkVersion(call, call.query),
    ),
    route('GET /common/v2/fx-rates', anyone, fxRates),
    route('GET /common/v2/currency-options', anyone, currencyOptions),
    route('GET /common/contact-info', anyone, () => contactInfo),
    route('GET /common/message-topics', anyone, ({ lang }) => ({ topics: messageTopics(lang) })),
    route(
      'POST /common/contact-message',
      anyone,
      { subject: word, content: text, name: word, contact: word },
      (call) => takeContactMessage(call, call.body),
    ),
    route(
      'POST /common/page-view',
      anyone,
      { pagePath: textUpTo(512), deviceId: word, lang: word, platform: word },
      (call) => {
        const userId = call.user?.id ?? 0
        // The fields read from the body are named like the columns, so the spread fills them. The
        // id is left out, as SQLite assigns an integer primary key itself.
        call.db.insert('pageViews', { ...call.body, userId, viewedAt: timeFromNow(call) })
        return { ok: true }
      },
    ),
    route(
      'POST /common/app-log',
      anyone,
      {
        appKey: word,
        platform: word,
        appVersion: word,
        buildNo: word,
        osVersion: word,
        deviceModel: word,
        deviceId: word,
        lang: word,
        // Looked at one by one, since the app drops only those that are refused.
        logs: list((event) => event as never),
      },
      (call) => {
        // The body holds the device's fields beside the logs, and keepAppLog separates them. It
        // throws on an unreadable event, so ok is answered only when the whole batch has passed.
        keepAppLog(call, call.user?.id ?? 0, call.body)
        return { ok: true }
      },
    ),
  ],
}
