/*
 * Keeps a fixed tree of categories for each content type and answers questions about it in one
 * language. The stored form holds ids and texts; `categoryTree` turns it into nodes with parent
 * and position, and the other functions work on those nodes. A path is searched from the top down,
 * and the filter for a subtree starts from the last node of such a path.
 */
import type { CategoryNode, CategoryType } from '../../src/api/dictionaries'
import { texts, type Lang, type Texts } from '../core/texts'

/**
 * Parent and sort order are not stored, since both follow from where an entry stands in the tree.
 */
interface Category {
  id: number
  name: Texts
  children?: Category[]
}

const category = (id: number, name: Texts, children: Category[] = []): Category => ({
  id,
  name,
  children,
})

/**
 * An id must be unique within its type, because the search stops at the first match. The order of
 * entries is the order clients are told.
 */
const CATEGORIES: Record<CategoryType, Category[]> = {
  article: [
    category(101, texts('行业动态', 'Industry', 'Отрасль')),
    category(102, texts('新车上市', 'New models', 'Новинки')),
    category(103, texts('出口政策', 'Export rules', 'Правила экспорта'), [
      category(111, texts('俄罗斯', 'Russia', 'Россия')),
      category(112, texts('中亚', 'Central Asia', 'Центральная Азия')),
      category(113, texts('中东', 'Middle East', 'Ближний Восток')),
    ]),
    category(104, texts('购车指南', 'Buying guides', 'Как выбрать')),
    category(105, texts('物流运价', 'Freight', 'Перевозки')),
  ],
  post: [
    category(201, texts('求购', 'Looking for', 'Ищу автомобиль'), [
      category(211, texts('新车', 'New cars', 'Новые')),
      category(212, texts('二手车', 'Used cars', 'С пробегом')),
      category(213, texts('配件', 'Parts', 'Запчасти')),
    ]),
    category(202, texts('用车体验', 'Experience', 'Опыт владельцев')),
    category(203, texts('物流清关', 'Shipping and customs', 'Доставка и таможня')),
    category(204, texts('问答', 'Questions', 'Вопросы')),
  ],
  video: [
    category(301, texts('新车评测', 'Reviews', 'Обзоры')),
    category(302, texts('实拍看车', 'Walkarounds', 'Осмотры')),
    category(303, texts('工厂探访', 'Factory tours', 'На заводе')),
    category(304, texts('出口流程', 'How export works', 'Как идёт экспорт')),
  ],
  service: [
    category(401, texts('车辆检测', 'Inspection', 'Проверка автомобиля'), [
      category(411, texts('整车检测', 'Full inspection', 'Полная проверка')),
      category(412, texts('电池检测', 'Battery check', 'Проверка батареи')),
    ]),
    category(402, texts('出口文件', 'Export papers', 'Экспортные документы')),
    category(403, texts('国内运输', 'Transport in China', 'Перевозка по Китаю')),
    category(
      404,
      texts('改装与车机语言', 'Accessories and display language', 'Доработка и русификация'),
    ),
  ],
}

export function categoryTree(type: CategoryType, lang: Lang): CategoryNode[] {
  // Each level passes its own id down as the parent: 103 gets parent 0 and sort order 2, and 111
  // below it gets parent 103 and sort order 0. Leaves end the recursion with an empty list.
  const nodes = (categories: Category[], parentId: number): CategoryNode[] =>
    categories.map(({ id, name, children = [] }, sortOrder) => ({
      id,
      name: name[lang],
      type,
      parentId,
      sortOrder,
      children: nodes(children, id),
    }))
  // Zero marks the top level, so no category may use it as an id.
  return nodes(CATEGORIES[type], 0)
}

/** The categories from the top down to one, none when there is no such id. */
export function categoryPath(type: CategoryType, id: number, lang: Lang): CategoryNode[] {
  // Depth first, where an empty list means "not in this branch". For article 112, the branches 101
  // and 102 give nothing, then 103 finds it below and puts itself in front: 103, 112.
  const find = (nodes: CategoryNode[]): CategoryNode[] => {
    for (const node of nodes) {
      if (node.id === id) return [node]
      const below = find(node.children)
      if (below.length) return [node, ...below]
    }
    return []
  }
  return find(categoryTree(type, lang))
}

/** The names of a category and those around it, as records of articles and videos carry them. */
export const categoryPathText = (type: CategoryType, id: number, lang: Lang): string =>
  categoryPath(type, id, lang)
    .map(({ name }) => name)
    .join('>')

/** A category and all below it: what a filter by it lets through. */
export function categoryWithin(type: CategoryType, id: number): number[] {
  const idsOf = (nodes: CategoryNode[]): number[] =>
    nodes.flatMap((node) => [node.id, ...idsOf(node.children)])
  // The last node of the path is the category itself, with its children still attached: 103 gives
  // 103, 111, 112 and 113. An unknown id gives an empty list. The language has no effect on ids,
  // so any would do.
  return idsOf(categoryPath(type, id, 'zh').slice(-1))
}
