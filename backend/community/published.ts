import type { CategoryType } from '../../src/api/dictionaries'
import type { PageQuery, PageResult } from '../../src/api/paging'
import type { AdjacentItem, VideoPage } from '../../src/api/videos'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { searchWords } from '../core/texts'
import { categoryPathText, categoryWithin } from '../dictionaries/categories'
import { pictureAddress } from '../files/keys'

/** What the editors publish. */
type Table = 'articles' | 'videos'

/** The columns that articles and videos share; author, title and summary are texts in three languages. */
export const publishedColumns = `
  id integer primary key,
  categoryId integer,
  author text,
  title text,
  summary text,
  coverUrl text,
  viewCount integer,
  search text,
  publishedAt text`

/** The same as a record has them; takes :lang. */
const selectHead = `
  id, categoryId, author ->> :lang as author, title ->> :lang as title, summary ->> :lang as summary, coverUrl,
  viewCount, publishedAt`

export interface PublishedHead {
  id: number
  categoryId: number
  categoryPath: string
  author: string
  title: string
  summary: string
  coverUrl: string
  viewCount: number
  publishedAt: string
}

export interface PublishedQuery extends PageQuery {
  keyword?: string
  categoryId?: number
  /** Articles only. */
  tagId?: number
  sort?: 'hot'
}

const CATEGORY_TYPES: Record<Table, CategoryType> = { articles: 'article', videos: 'video' }

const withHead = <Row extends Omit<PublishedHead, 'categoryPath'>>(
  call: Call,
  table: Table,
  row: Row,
) => ({
  ...row,
  coverUrl: pictureAddress(call)(row.coverUrl),
  categoryPath: categoryPathText(CATEGORY_TYPES[table], row.categoryId, call.lang),
})

/** One page, the newest first unless the most read are asked for; `more` names the table's own columns. */
export function listPublished<More extends object>(
  call: Call,
  table: Table,
  more: string,
  { keyword, categoryId, tagId, sort, ...paging }: PublishedQuery,
): PageResult<PublishedHead & More> {
  const { list, ...page } = selectPage<PublishedHead & More>(
    call,
    `select ${selectHead}, ${more} from ${table}
     where (:categories is null or categoryId in (select value from json_each(:categories)))
       ${table === 'articles' ? 'and (:tagId is null or :tagId in (select value from json_each(tagIds)))' : ''}
       and not exists (select 1 from json_each(:words) where not instr(search, value))
     order by ${sort === 'hot' ? 'viewCount desc, id' : 'publishedAt desc, id'}`,
    {
      lang: call.lang,
      categories: categoryId ? categoryWithin(CATEGORY_TYPES[table], categoryId) : null,
      ...(table === 'articles' && { tagId }),
      words: searchWords(keyword),
    },
    paging,
  )
  return { ...page, list: list.map((row) => withHead(call, table, row)) }
}

/** The shape in which the app reads both lists. */
export const asVideoPage = <T>(
  page: PageResult<T>,
  { pageSize = 20 }: PageQuery,
): VideoPage<T> => ({
  ...page,
  pageSize,
})

const neighbour = (
  { db, lang }: Call,
  table: Table,
  { id, publishedAt }: PublishedHead,
  side: 'newer' | 'older',
): AdjacentItem | undefined =>
  db.one(
    side === 'newer'
      ? `select id, title ->> :lang as title from ${table}
         where (publishedAt, -id) > (:publishedAt, -:id) order by publishedAt, id desc limit 1`
      : `select id, title ->> :lang as title from ${table}
         where (publishedAt, -id) < (:publishedAt, -:id) order by publishedAt desc, id limit 1`,
    { lang, id, publishedAt },
  )

/** Gives one of them to a reader, whom it counts, with those before and behind it in the list. */
export function readPublished<More extends object>(
  call: Call,
  table: Table,
  more: string,
  id: number,
) {
  call.db.tally(table, id, 'viewCount')
  const row = call.db.one<PublishedHead & More>(
    `select ${selectHead}, ${more} from ${table} where id = :id`,
    { id, lang: call.lang },
  )
  return (
    row && {
      record: withHead(call, table, row),
      previous: neighbour(call, table, row, 'newer'),
      next: neighbour(call, table, row, 'older'),
    }
  )
}
