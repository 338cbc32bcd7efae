import type { FastifyInstance } from 'fastify'
import type { AccountCancelBlocker } from '../../src/api/account'
import type { OrderStatus, OrderType } from '../../src/api/order-status'
import type { SearchGroups, SearchQuery } from '../../src/api/search'
import type { ServiceFrame } from '../../src/native-modules/im-frames'
import type { Settings } from '../settings'
import type { Clock } from './clock'
import type { Database } from './database'
import type { Sockets } from './sockets'
import type { Lang, Texts } from './texts'
import type { UploadedFile } from './uploads'
import type { User } from './who'

/** What every part of the backend works with. Functions take it, or a `Call`, as their first argument. */
export interface Backend {
  settings: Settings
  db: Database
  clock: Clock
  /** Made for this state file; signs addresses and credentials. */
  secret: string
  /** Where uploaded files lie. */
  filesFolder: string
  domains: Domain[]
  routes: Map<string, Route>
  events: Map<string, LaterEvent<never>>
  wakeLater: () => void
  /** Open connections of signed-in users, theirs to the messaging service, and those of the push service's devices. */
  userSockets: Sockets<number>
  imSockets: Sockets<number, ServiceFrame>
  pushSockets: Sockets<string>
}

/** The backend as one caller meets it: who asks, in which language, and at which address. */
export interface Call<Who = User | undefined> extends Backend {
  user: Who
  lang: Lang
  /** As "http://localhost:5180". */
  origin: string
  /** The network address that the request comes from, "" for a simulated person's. */
  ip: string
  /** Whether a simulated person calls, whose photos and papers are drawn. */
  isSimulated?: boolean
}

/** What a request carries, not yet looked at. */
export interface RawInput {
  params?: unknown
  query?: unknown
  body?: unknown
  file?: UploadedFile
}

export interface Route {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  path: string
  upload: boolean
  /** Guests may call it as well. */
  open: boolean
  answer(call: Call, input: RawInput): unknown
}

/** Something that happens at its time, after a restart as well. A domain lists its events in `events`. */
export interface LaterEvent<Data extends object> {
  name: string
  run(backend: Backend, data: Data): void
}

/** What a chat shows of an order, or of its contract. */
export interface OrderCard {
  title: Texts
  /** An object key. */
  image: string
  orderNo: string
  contractNo: string
  orderType: OrderType
  status: OrderStatus
  totalPrice: number
  currency: string
  dealerSigned: boolean
  buyerSigned: boolean
}

/** One part of what the backend knows and does. Everything but its name in the list is optional. */
export interface Domain {
  /** SQL that makes the domain's tables in a new state file. */
  schema?: string
  /** Fills a new state file; the domains before it in the list have done so. */
  sample?: (backend: Backend) => void
  routes?: Route[]
  events?: LaterEvent<never>[]
  /** Addresses outside the API. `isBackendPath` lists their first words. */
  pages?: (server: FastifyInstance, backend: Backend) => void

  /** Open orders that keep these accounts from being deleted. */
  openOrders?: (call: Call, userIds: number[]) => AccountCancelBlocker[]
  /** Takes away what an account leaves behind when it is deleted. */
  forgetUser?: (backend: Backend, userId: number) => void
  /** Somebody of a shop's staff is about to be switched off or deleted; the shop goes on. */
  memberLeaves?: (backend: Backend, userId: number) => void
  /** All sessions of a user have been ended, or only those of one sign-in. */
  shutOut?: (backend: Backend, userId: number, signIn?: string) => void
  /** The id of the conversation of two users, 0 when they have none. */
  conversationOf?: (backend: Backend, userId: number, otherUserId: number) => number
  /** How much the user has not read of what the message centre lists. */
  unreadMessages?: (backend: Backend, userId: number) => number
  /** The user has marked everything as read. */
  readMessages?: (backend: Backend, userId: number) => void
  /** The card of an order that the first of these two users sends the other; undefined when it is none to send. */
  orderCard?: (
    backend: Backend,
    orderId: number,
    userIds: [number, number],
  ) => OrderCard | undefined
  /** Makes the file of this key, which a record of the sample data has had from the start, once somebody opens it. */
  makeFile?: (backend: Backend, key: string) => void
  /** A user has opened the app. */
  userArrives?: (backend: Backend, userId: number) => void
  search?: SearchedGroups
}

/** The groups of a search that a domain can answer, each asked by itself. */
export type SearchedGroups = {
  [Group in keyof SearchGroups]: (call: Call, query: SearchQuery) => SearchGroups[Group]
}
