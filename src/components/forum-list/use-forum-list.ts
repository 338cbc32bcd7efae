/*
 * Keeps a paged list of posts in step with the filters and the order a user picks. `choose` writes
 * to one reactive choice; the watcher on it reloads the posts, while the labels of the filters are
 * computed from the same choice. Signals from the forum stores refresh the list or change a single
 * row. The names of categories and tags come from loaders of their own, so nothing is named until
 * `load` has been called.
 */
import { computed, reactive, watch } from 'vue'
import { fetchCategories } from '@/api/dictionaries'
import { fetchForumPosts, fetchForumTags } from '@/api/forum'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { forumRefreshTick, lastCommentChange } from '@/stores/forum-signals'
import type { DropdownOption } from '../filter-dropdown/dropdown-option'
import {
  SUBCATEGORY_ALL_VALUE,
  buildSubCategoryOptions,
  categoriesToOptions,
  forumFilterLabel,
} from './forum-filter'

export const FORUM_SORT_OPTIONS = [
  { key: 'latest', labelKey: 'enum.forumFilter.sortLatest' },
  { key: 'hot', labelKey: 'enum.forumFilter.sortHot' },
  { key: 'reply', labelKey: 'enum.forumFilter.sortComment' },
] as const

/**
 * A filter ready to be drawn. Its `key` is also the field of `choice` that it reads and sets, so
 * the two must keep the same names.
 */
interface ForumFilter {
  key: 'category' | 'subCategory' | 'tag'
  options: readonly DropdownOption[]
  value: string
  label: string
}

/** The posts of the forum, and by what the user chooses among them. */
export function useForumList() {
  const choice = reactive({
    category: SUBCATEGORY_ALL_VALUE,
    subCategory: SUBCATEGORY_ALL_VALUE,
    tag: SUBCATEGORY_ALL_VALUE,
    sort: 'latest' as (typeof FORUM_SORT_OPTIONS)[number]['key'],
  })

  const posts = useListLoader({
    // The narrower choice wins: category "2" with sub-category "21" asks for 21, and with "0" for
    // 2. As `Number('0')` is falsy, the choice of all turns into `undefined`.
    query: () => ({
      categoryId: Number(choice.subCategory) || Number(choice.category) || undefined,
      tagId: Number(choice.tag) || undefined,
      sort: choice.sort,
    }),
    fetchPage: (paging, query) => fetchForumPosts({ ...query, ...paging }),
    keyOf: ({ id }) => id,
    reloadOn: [currentLocale],
  })
  // A reactive object is watched deeply, so this hears of each field. The two writes in `choose`
  // happen in one go and lead to one load.
  watch(choice, posts.load)
  watch(forumRefreshTick, posts.refresh)
  // Only the count of the post concerned is replaced; the list is not read again for it.
  watch(lastCommentChange, (change) => {
    if (!change) return
    const { postId, replyCount } = change
    posts.updateRow(postId, (post) => ({ ...post, replyCount }))
  })

  const named = { reloadOn: [currentLocale], untilAnswered: true }
  const categoryNames = useRecordLoader(() => fetchCategories({ type: 'post' }), named)
  const tagNames = useRecordLoader(fetchForumTags, named)

  /** The filters in their order; one without options is not offered. */
  const filters = computed(() => {
    // Until the names arrive, category and tag offer just their choice of all, and the
    // sub-category, having no options, drops out below.
    const categories = categoryNames.record.value?.list ?? []
    const tags = tagNames.record.value?.list ?? []
    const all = translate('common.filter.all')
    const anyTag = translate('enum.forumFilter.anyTag')
    const offered: (Pick<ForumFilter, 'key' | 'options'> & { name: string })[] = [
      {
        key: 'category',
        name: translate('buyerForumList.filter.category'),
        options: [{ value: SUBCATEGORY_ALL_VALUE, label: all }, ...categoriesToOptions(categories)],
      },
      {
        key: 'subCategory',
        name: all,
        options: buildSubCategoryOptions(categories, choice.category, all),
      },
      {
        key: 'tag',
        name: translate('buyerForumList.filter.tag'),
        options: [{ value: SUBCATEGORY_ALL_VALUE, label: anyTag }, ...categoriesToOptions(tags)],
      },
    ]
    return offered
      .filter(({ options }) => options.length > 0)
      .map(({ name, ...filter }): ForumFilter => {
        const value = choice[filter.key]
        return { ...filter, value, label: forumFilterLabel(filter.options, value, name) }
      })
  })

  // The category is the first filter and has at least the choice of all, so it is not filtered out
  // and index 0 exists.
  const currentCategory = computed(() =>
    choice.category === SUBCATEGORY_ALL_VALUE ? '' : filters.value[0]!.label,
  )

  function choose(key: ForumFilter['key'], value: string): void {
    choice[key] = value
    // A sub-category belongs to one category. Were "21" kept, it would go before the new category
    // in the query.
    if (key === 'category') choice.subCategory = SUBCATEGORY_ALL_VALUE
  }

  /** Loads the posts; the names of the filters, too, when they did not come before. */
  async function load(): Promise<boolean> {
    // Not awaited: the posts need not wait for the names, and the answer tells of the posts alone.
    for (const names of [categoryNames, tagNames]) if (!names.record.value) void names.load()
    return posts.load()
  }

  return {
    choice,
    filters,
    currentCategory,
    choose,
    posts: {
      ...posts,
      load,
      /** None while they load, also after a pull: their skeleton shows in their place. */
      rows: computed(() => (posts.loading.value ? [] : posts.rows.value)),
    },
  }
}
