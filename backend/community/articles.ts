/*
 * Serves news articles as a list and one by one, in the language of the call. The shared code for
 * published records does the reading, and this adds what articles have besides: topics and HTML
 * content. Topic ids, stored as JSON text, become tags on both paths, while content is read for a
 * single article only.
 */
import type { ArticleQuery, NewsArticle, NewsListItem } from '../../src/api/articles'
import type { PageResult } from '../../src/api/paging'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { listPublished, publishedColumns, readPublished } from './published'
import { editorialTopic, topicsOf } from './topics'

export const articlesSchema = `
  create table articles (${publishedColumns},
    tagIds text,
    -- HTML in three languages, with object keys in place of the addresses of pictures.
    content text
  );
`

const withTags = <Row extends { tagIds: string }>({ lang }: Call, { tagIds, ...row }: Row) => ({
  ...row,
  tags: topicsOf(lang, JSON.parse(tagIds)),
})

export function listArticles(
  call: Call,
  { tagType, ...query }: ArticleQuery,
): PageResult<NewsListItem> {
  // A tagType wins over a tagId sent along with it.
  const tagId = tagType ? editorialTopic(tagType) : query.tagId
  const page = listPublished<{ tagIds: string }>(call, 'articles', 'tagIds', { ...query, tagId })
  return { ...page, list: page.list.map((row) => withTags(call, row)) }
}

export function readArticle(call: Call, id: number): NewsArticle {
  const found = readPublished<{ tagIds: string; content: string }>(
    call,
    'articles',
    'tagIds, content ->> :lang as content',
    id,
  )
  if (!found) throw notFound()
  // Turns the object key in each src into an address made for this call.
  const address = pictureAddress(call)
  const article = withTags(call, found.record)
  return {
    ...article,
    content: article.content.replace(/src="([^"]+)"/g, (_, key: string) => `src="${address(key)}"`),
    prevArticle: found.previous,
    nextArticle: found.next,
  }
}
