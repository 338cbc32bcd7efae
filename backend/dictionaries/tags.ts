/*
 * Holds the tags for cars and their equipment and gives them out in one language. `dictTags` lists
 * them, by type if asked, and `tagsOf` builds on it to turn stored ids into tags.
 */
import type { Tag, TagQuery } from '../../src/api/dictionaries'
import { texts, type Lang, type Texts } from '../core/texts'

type TagType = NonNullable<TagQuery['type']>

/**
 * Ids must be unique across both types, because `tagsOf` looks them up without regard to type.
 */
const TAGS: [id: number, type: TagType, name: Texts][] = [
  [1, 'vehicle_tag', texts('已检测', 'Inspected', 'Проверен')],
  [2, 'vehicle_tag', texts('一手车', 'One owner', 'Один владелец')],
  [3, 'vehicle_tag', texts('保养记录齐全', 'Service history', 'Сервисная история')],
  [4, 'vehicle_tag', texts('无事故', 'No accidents', 'Без аварий')],
  [5, 'vehicle_tag', texts('准新车', 'Nearly new', 'Почти новый')],
  [6, 'vehicle_tag', texts('可立即出口', 'Ready for export', 'Готов к экспорту')],
  [7, 'vehicle_tag', texts('原厂质保', 'Under warranty', 'На гарантии')],
  [21, 'highlight_config', texts('全景天窗', 'Panoramic roof', 'Панорамная крыша')],
  [22, 'highlight_config', texts('360° 影像', '360° camera', 'Камера 360°')],
  [23, 'highlight_config', texts('空气悬架', 'Air suspension', 'Пневмоподвеска')],
  [24, 'highlight_config', texts('座椅加热', 'Heated seats', 'Подогрев сидений')],
  [25, 'highlight_config', texts('座椅通风', 'Ventilated seats', 'Вентиляция сидений')],
  [26, 'highlight_config', texts('自适应巡航', 'Adaptive cruise', 'Адаптивный круиз')],
  [27, 'highlight_config', texts('抬头显示', 'Head-up display', 'Проекционный дисплей')],
  [28, 'highlight_config', texts('高级音响', 'Premium audio', 'Премиальная акустика')],
  [29, 'highlight_config', texts('真皮座椅', 'Leather seats', 'Кожаный салон')],
  [30, 'highlight_config', texts('电动尾门', 'Power tailgate', 'Электропривод багажника')],
  [31, 'highlight_config', texts('三排座椅', 'Third row', 'Третий ряд')],
]

/**
 * Without a wanted type, tags of both types are returned, in the order of the table.
 */
export const dictTags = (lang: Lang, wanted?: TagType): Tag[] =>
  TAGS.filter(([, type]) => !wanted || type === wanted).map(([id, type, name]) => ({
    id,
    type,
    name: name[lang],
  }))

/** The tags with these ids, in their order; ids that name none are left out. */
export function tagsOf(lang: Lang, ids: number[]): Tag[] {
  const tags = dictTags(lang)
  // An empty list stands for an unknown id and disappears when `flatMap` flattens the result: 22,
  // 99, 1 gives tags 22 and 1. An id given twice yields its tag twice.
  return ids.flatMap((id) => tags.find((tag) => tag.id === id) ?? [])
}
