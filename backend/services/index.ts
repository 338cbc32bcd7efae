/*
 * Offers the services of dealers to everybody, one by its id or all of one dealer. Both routes
 * share one select, which picks the texts of the caller's language out of JSON and leaves out
 * dealers that are not certified. Each row then goes through publicProduct, which turns picture
 * keys into addresses. The sample fills the same table when the state is new.
 */
import type { PublicServiceProduct } from '../../src/api/service-products'
import { frozenDealers } from '../accounts/freeze'
import { PAINT } from '../catalogue/colours'
import type { Backend, Domain } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { MOST_ROWS } from '../core/paging'
import { route, type Call } from '../core/route'
import { searchText } from '../core/texts'
import { anyone } from '../core/who'
import { pictureAddress } from '../files/keys'
import { carKey, paperKey, type CarLook } from '../pictures'
import { SERVICES } from './sample-data'

/**
 * The column `search` also puts this table among those that renewSearchTexts writes anew; under
 * another name it would be passed over.
 */
const schema = `
  create table serviceProducts (
    id integer primary key autoincrement,
    dealerId integer references dealers,
    categoryId integer,
    -- Texts in three languages.
    title text,
    description text default '{}',
    price real,
    externalUrl text default '',
    coverImage text default '',
    images text default '[]',
    -- 1 on sale, 0 off sale.
    status integer default 1,
    sortOrder integer default 0,
    search text default '',
    createdAt text,
    updatedAt text
  );
  create index serviceProducts_dealer on serviceProducts (dealerId);
`

const LOOKS: Pick<CarLook, 'body' | 'colour'>[] = [
  { body: 'suv', colour: PAINT.Grey },
  { body: 'sedan', colour: PAINT.Blue },
  { body: 'hatchback', colour: PAINT.White },
  { body: 'mpv', colour: PAINT.Green },
]

/**
 * Each dealerId must be that of a certified dealer, or the join in selectServices hides the offer.
 */
function sample(backend: Backend): void {
  // One offer for each dealer of a service: the third service with two dealers gives two offers,
  // both of kind 2.
  const offers = SERVICES.flatMap((service, kind) =>
    service.dealers.map((dealerId) => ({ ...service, kind, dealerId })),
  )
  // What is taken out here has no column of its own; all the rest goes into the row as it stands.
  offers.forEach(({ kind, picture, dealers: _, ...service }, index) => {
    // A seed of its own for each offer, so no two ask for a picture with the same one.
    const seed = 500 + index
    // The looks go round: offer 5 gets the second one, a blue sedan.
    const look = { ...LOOKS[index % LOOKS.length]!, seed }
    const image = picture === 'paper' ? paperKey('licence', seed) : carKey(look, picture)
    // Later offers are older: the first is 20 days old, the sixth 25.
    const createdAt = timeFromNow(backend, -(20 + index) * DAY)
    // The status is left to its default, on sale. The kind as sortOrder lists a dealer's offers in
    // the order of SERVICES.
    backend.db.insert('serviceProducts', {
      ...service,
      coverImage: image,
      images: [image],
      sortOrder: kind,
      search: searchText(service.title),
      createdAt,
      updatedAt: createdAt,
    })
  })
}

/**
 * As read from the table, where the images are still one JSON text.
 */
type ServiceRow = Omit<PublicServiceProduct, 'images'> & { images: string }

/** Products of certified dealers; takes :lang. */
const selectServices = `
  select serviceProducts.id, dealerId, categoryId, title ->> :lang as title, description ->> :lang as description, price,
    externalUrl, coverImage, images
  from serviceProducts join dealers on dealers.id = dealerId and dealers.auditStatus = 1`

/**
 * The address maker is bound to the call once and serves the cover and all images.
 */
function publicProduct(call: Call, row: ServiceRow): PublicServiceProduct {
  const address = pictureAddress(call)
  const images = (JSON.parse(row.images) as string[]).map(address)
  return { ...row, coverImage: address(row.coverImage), images }
}

/** What dealers do for buyers besides selling cars. */
export const services: Domain = {
  schema,
  sample,
  routes: [
    route('GET /common/v2/service-products/:id', anyone, (call) => {
      // Its own shop looks at it as buyers will, also before it is on sale.
      const row = call.db.one<ServiceRow>(
        `${selectServices} where serviceProducts.id = :id and (status = 1 or dealerId = :ownDealerId)`,
        { ...call.params, lang: call.lang, ownDealerId: call.user?.dealerId ?? 0 },
      )
      // Without a row the item is undefined and no error is thrown. That is so for an unknown id,
      // for an offer off sale seen by others, and for any offer of a dealer not certified, even to
      // its own shop.
      return { item: row && publicProduct(call, row) }
    }),
    route('GET /common/v2/dealers/:id/service-products', anyone, (call) => ({
      list: call.db
        .all<ServiceRow>(
          `${selectServices} where status = 1 and dealerId = :id and dealerId not in ${frozenDealers}
           order by sortOrder, serviceProducts.id limit :most`,
          { ...call.params, lang: call.lang, most: MOST_ROWS },
        )
        .map((row) => publicProduct(call, row)),
    })),
  ],
}
