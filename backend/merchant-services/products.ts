/*
 * Keeps the services of a shop in the table serviceProducts. The shop is taken from the caller and
 * not from the request, and an existing row is looked up by id and shop before it is changed or
 * deleted. Adding and changing share one function that checks the form and builds the columns.
 * Title and description are stored as JSON with a text per language, from which the list picks the
 * caller's language along with English and Russian.
 */
import type { CreatedRecord } from '../../src/api/create-once'
import type { PageResult } from '../../src/api/paging'
import type {
  ServiceProduct,
  ServiceProductQuery,
  ServiceProductRequest,
  ServiceProductStatusRequest,
} from '../../src/api/service-products'
import { timeFromNow } from '../core/clock'
import { notFound, refusal } from '../core/failures'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { rewritten, searchText, searchWords, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { categoryPath } from '../dictionaries/categories'
import { pictureAddress } from '../files/keys'
import { checkPrice } from '../orders/money'

/** The products of the caller's shop. */
export function listProducts(
  call: Call<User>,
  { keyword, status, ...paging }: ServiceProductQuery,
): PageResult<ServiceProduct> {
  const { lang, user } = call
  const address = pictureAddress(call)
  // Each search word has to occur in the column search, and an empty list of words excludes
  // nothing. Many services can share a sortOrder, so the id settles their order; without it a row
  // could turn up on two pages or on none.
  const page = selectPage<Omit<ServiceProduct, 'images' | 'categoryName'> & { images: string }>(
    call,
    `select id, dealerId, categoryId, title ->> :lang as title, title ->> 'en' as titleEn, title ->> 'ru' as titleRu,
       description ->> :lang as description, description ->> 'en' as descriptionEn, description ->> 'ru' as descriptionRu,
       price, externalUrl, coverImage, images, status, sortOrder, createdAt, updatedAt
     from serviceProducts
     where dealerId = :dealerId and (:status is null or status = :status)
       and not exists (select 1 from json_each(:words) where not instr(search, value))
     order by sortOrder, id`,
    { dealerId: user.dealerId, lang, status, words: searchWords(keyword) },
    paging,
  )
  // The rows hold file keys, and the images as JSON text; both become addresses here. A category
  // that cannot be found gets an empty name, so the service stays in the list.
  return {
    ...page,
    list: page.list.map((row) => ({
      ...row,
      categoryName: categoryPath('service', row.categoryId, lang).at(-1)?.name ?? '',
      coverImage: address(row.coverImage),
      images: (JSON.parse(row.images) as string[]).map(address),
    })),
  }
}

/** The columns of a product from its form; texts that stayed as they were keep their translations. */
function columnsOf(call: Call, form: ServiceProductRequest, title?: Texts, description?: Texts) {
  const { lang } = call
  // An id that is not a service category has an empty path.
  if (!categoryPath('service', form.categoryId, lang).length)
    throw refusal('请选择服务分类', 'Please select a service category', 'Выберите категорию услуги')
  if (!form.title.trim())
    throw refusal('请填写服务标题', 'Please enter a service title', 'Введите название услуги')
  checkPrice(form.price)
  // The search text is made from the title alone, so a keyword that occurs only in the description
  // finds nothing.
  const named = rewritten(title, lang, form.title.trim())
  return {
    ...form,
    title: named,
    description: rewritten(description, lang, form.description),
    search: searchText(named),
    updatedAt: timeFromNow(call),
  }
}

/** A new product is on sale at once. */
export const addProduct = (call: Call<User>, form: ServiceProductRequest): CreatedRecord => ({
  id: call.db.insert('serviceProducts', {
    ...columnsOf(call, form),
    dealerId: call.user.dealerId,
    createdAt: timeFromNow(call),
  }),
})

/**
 * An unknown id and one of another shop end in the same failure. The writes that follow name the
 * row by its id alone, so this has to run before each of them.
 */
function ownProduct({ db, user }: Call<User>, id: number) {
  const product = db.one<{ title: string; description: string }>(
    'select title, description from serviceProducts where id = :id and dealerId = :dealerId',
    { id, dealerId: user.dealerId },
  )
  if (!product) throw notFound()
  return product
}

export function changeProduct(call: Call<User>, id: number, form: ServiceProductRequest): void {
  const { title, description } = ownProduct(call, id)
  // The form carries no status, so a service that is off sale stays off when it is changed.
  const columns = columnsOf(call, form, JSON.parse(title), JSON.parse(description))
  call.db.update('serviceProducts', id, columns)
}

export function setProductStatus(
  call: Call<User>,
  id: number,
  { status }: ServiceProductStatusRequest,
): void {
  ownProduct(call, id)
  call.db.update('serviceProducts', id, { status, updatedAt: timeFromNow(call) })
}

/** Orders and messages about it have copies of what they show. */
export function removeProduct(call: Call<User>, id: number): void {
  // Called for its failure only: the statement below would delete a row of whichever shop.
  ownProduct(call, id)
  call.db.run('delete from serviceProducts where id = :id', { id })
}
