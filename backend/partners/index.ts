/*
 * Keeps firms abroad in a table and lets anyone list them by filters or read a single one. Sample
 * firms are written once with their texts in all languages, their region codes and a prepared
 * search text. Both routes select from that table in the language of the call and pass their rows
 * through asPartner, which adds region names, picture addresses and the parsed services. The list
 * goes page by page along the id and leaves out the contact details, which only the route for a
 * single firm selects.
 */
import type {
  ForeignPartner,
  ForeignPartnerListItem,
  ForeignPartnerQuery,
} from '../../src/api/partners'
import type { CursorPage } from '../../src/api/paging'
import type { Backend, Domain } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { notFound } from '../core/failures'
import { filter, list, text, whole } from '../core/readers'
import { route, type Call } from '../core/route'
import { fill, searchText, searchWords, sentences, texts } from '../core/texts'
import { anyone } from '../core/who'
import { pictureAddress } from '../files/keys'
import { avatarKey, bannerKey } from '../pictures'
import { regionCodes, regionTexts, withNames } from '../regions/regions'
import { PARTNERS, STRENGTHS, type PartnerSeed } from './sample-data'

/**
 * The columns companyIntro and serviceTypes hold JSON in text: the first is read by language with
 * ->>, the second by json_each in the filter and by JSON.parse in asPartner. The search column is
 * never sent out; it exists for the keyword filter.
 */
const schema = `
  create table partners (
    id integer primary key,
    enterpriseName text,
    countryCode text,
    provinceCode text,
    cityCode text,
    districtCode text,
    logo text,
    banner text,
    companyAddress text,
    latitude real,
    longitude real,
    -- Texts in three languages.
    companyIntro text,
    contactName text,
    contactPhone text,
    contactEmail text,
    contactWhatsapp text,
    contactTelegram text,
    contactInstagram text,
    serviceTypes text,
    search text,
    createdAt text,
    updatedAt text
  );
`

/**
 * The placeholders stand for the name, the first year and the city. They are numbered because the
 * languages need them in a different order: English has the city before the year, Chinese and
 * Russian after it.
 */
const ABOUT = texts(
  '{0} 自 {1} 年起服务于{2}的车主。',
  '{0} has looked after the drivers of {2} since {1}.',
  '{0}: на рынке с {1} года. Город: {2}.',
)

/**
 * Taken in turn for the car on a banner, so the fifth firm has the colour of the first again.
 */
const COLOURS = ['2f5fb3', '767c86', '45604d', 'a81e2b']

/**
 * Much follows from the index alone, to give varied yet repeatable data. Ids start at 1, so the
 * first firm of the list has id 1. Every sixth firm, beginning with index 5, goes without a logo,
 * as does one whose latitude is 0. Moving a firm within the list therefore changes its id, banner,
 * channels and times.
 */
function addPartner(backend: Backend, seed: PartnerSeed, index: number): void {
  const [name, region, [latitude, longitude], address, services, since, contact, phone] = seed
  const codes = regionCodes(region)
  const city = regionTexts(codes.cityCode)
  // Leaves the bare number for WhatsApp: "+7 423 200-14-01" becomes 74232001401, and the plus is
  // put back below.
  const digits = phone.replace(/\D/g, '')
  // Firms without a logo show their initial.
  const hasLogo = index % 6 !== 5 && latitude !== 0
  // True for index 0 and then for every nth: with 2 the firms 0, 2 and 4 have Telegram, with 5 the
  // firms 0, 5 and 10 have Instagram. WhatsApp works the other way round and is missing at 3, 7
  // and 11.
  const isReachable = (everyNth: number) => index % everyNth === 0
  // The first firm was created 200 days ago and each later one a day earlier. Updates lie 0 to 59
  // days back, for instance 63 % 60 = 3 days at index 9, so no firm is updated before it was
  // created.
  backend.db.insert('partners', {
    id: index + 1,
    enterpriseName: name,
    ...codes,
    logo: hasLogo ? avatarKey(name) : '',
    banner: bannerKey({ body: 'suv', colour: COLOURS[index % COLOURS.length]!, seed: 700 + index }),
    companyAddress: address,
    latitude,
    longitude,
    companyIntro: sentences(
      fill(ABOUT, name, since, city),
      ...services.map((code) => STRENGTHS[code]!),
    ),
    contactName: contact,
    contactPhone: phone,
    contactEmail: `partner${index + 1}@example.com`,
    contactWhatsapp: index % 4 === 3 ? '' : `+${digits}`,
    contactTelegram: isReachable(2) ? `@velmor_partner_${index + 1}` : '',
    contactInstagram: isReachable(5) ? `velmor.partner${index + 1}` : '',
    serviceTypes: services,
    search: searchText(name, city, address),
    createdAt: timeFromNow(backend, -(200 + index) * DAY),
    updatedAt: timeFromNow(backend, -((index * 7) % 60) * DAY),
  })
}

/**
 * A row as it is selected, before asPartner: the services are still JSON text, and the region
 * names are missing because the table has only codes.
 */
type Row = Omit<
  ForeignPartner,
  'serviceTypes' | 'countryName' | 'provinceName' | 'cityName' | 'districtName'
> & {
  serviceTypes: string
}

/**
 * Whoever uses these columns must bind :lang, which picks one language of the introduction. Both
 * the list and the single firm select them, so a column added here appears in both answers.
 */
const HEAD = `
  id, countryCode, provinceCode, cityCode, districtCode, enterpriseName, logo, banner, companyAddress, latitude, longitude,
  companyIntro ->> :lang as companyIntro, serviceTypes, createdAt, updatedAt`
const CONTACT =
  'contactName, contactPhone, contactEmail, contactWhatsapp, contactTelegram, contactInstagram'

/**
 * The order of the spreads matters: logo, banner and serviceTypes come after the row in order to
 * replace its raw values. The type parameter lets the contact columns of a single firm pass
 * through with their types, while rows of the list need not have them.
 */
function asPartner<R extends Omit<Row, `contact${string}`>>(call: Call, row: R) {
  const address = pictureAddress(call)
  return {
    ...row,
    ...withNames(row, call.lang),
    logo: address(row.logo),
    banner: address(row.banner),
    serviceTypes: JSON.parse(row.serviceTypes) as string[],
  }
}

const MOST_ROWS = 100

/**
 * The cursor is the last id already read, not an offset, so firms added or removed between two
 * calls neither shift nor repeat the others. With the 48 sample firms and a limit of 20, the pages
 * hold 20, 20 and 8 rows, and their cursors are 20, 40 and 48.
 */
function listPartners(
  call: Call,
  { keyword, cursor = 0, limit = 20, serviceTypes, ...regions }: ForeignPartnerQuery,
): CursorPage<ForeignPartnerListItem> {
  // Any limit is brought into the range from 1 to 100: 0 gives 1 and 500 gives 100.
  const count = Math.min(Math.max(limit, 1), MOST_ROWS)
  // A region filter that is null lets every firm pass. One wanted service is enough for a match,
  // but of the search words none may be missing. An empty list of services is bound as null, since
  // as a list it would match no firm. One row more than the page needs is asked for, to learn
  // whether others follow.
  const rows = call.db.all<Row>(
    `select ${HEAD} from partners
     where id > :cursor
       and (:countryCode is null or countryCode = :countryCode)
       and (:provinceCode is null or provinceCode = :provinceCode)
       and (:cityCode is null or cityCode = :cityCode)
       and (:districtCode is null or districtCode = :districtCode)
       and (:wanted is null or exists (select 1 from json_each(serviceTypes)
         where value in (select value from json_each(:wanted))))
       and not exists (select 1 from json_each(:words) where not instr(search, value))
     order by id limit :more`,
    {
      countryCode: regions.countryCode,
      provinceCode: regions.provinceCode,
      cityCode: regions.cityCode,
      districtCode: regions.districtCode,
      cursor,
      wanted: serviceTypes?.length ? serviceTypes : null,
      words: searchWords(keyword),
      lang: call.lang,
      more: count + 1,
    },
  )
  // Drops the extra row, which only tells that there is more. A page without rows hands back the
  // cursor it was given, so a client does not start again from 0.
  const page = rows.slice(0, count)
  return {
    list: page.map((row) => asPartner(call, row)),
    nextCursor: page.at(-1)?.id ?? cursor,
    hasMore: rows.length > count,
  }
}

/** Firms abroad that help with cars when they have arrived. */
export const partners: Domain = {
  schema,
  sample: (backend) => PARTNERS.forEach((seed, index) => addPartner(backend, seed, index)),
  routes: [
    route(
      'GET /common/foreign-partner/list',
      anyone,
      {
        countryCode: filter(text),
        provinceCode: filter(text),
        cityCode: filter(text),
        districtCode: filter(text),
        serviceTypes: filter(list(text)),
        keyword: filter(text),
        cursor: filter(whole),
        limit: filter(whole),
      },
      (call) => listPartners(call, call.query),
    ),
    route('GET /common/foreign-partner/:id', anyone, (call) => {
      // The named columns keep the search text out of the answer.
      const row = call.db.one<Row>(`select ${HEAD}, ${CONTACT} from partners where id = :id`, {
        ...call.params,
        lang: call.lang,
      })
      // Without this check, asPartner would run on an undefined row and fail in a way that does
      // not tell the caller the firm is unknown.
      if (!row) throw notFound()
      return { partner: asPartner(call, row) }
    }),
  ],
}
