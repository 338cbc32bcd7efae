import type { ArticleQuery } from '../../src/api/articles'
import type { Tag } from '../../src/api/dictionaries'
import { texts, type Lang, type Texts } from '../core/texts'

type EditorialList = NonNullable<ArticleQuery['tagType']>

/** What posts and articles are about, and the lists that the editors put articles on. */
const TOPICS: [id: number, type: 'topic' | EditorialList, name: Texts][] = [
  [501, 'topic', texts('清关', 'Customs', 'Таможня')],
  [502, 'topic', texts('运输', 'Shipping', 'Доставка')],
  [503, 'topic', texts('纯电', 'Electric cars', 'Электромобили')],
  [504, 'topic', texts('混动', 'Hybrids', 'Гибриды')],
  [505, 'topic', texts('家用车', 'Family cars', 'Семейные')],
  [506, 'topic', texts('越野', 'Off-road', 'Внедорожники')],
  [507, 'topic', texts('保养', 'Maintenance', 'Обслуживание')],
  [508, 'topic', texts('配件', 'Parts', 'Запчасти')],
  [509, 'topic', texts('付款', 'Payment', 'Оплата')],
  [510, 'topic', texts('车机语言', 'Menu language', 'Русификация')],
  [511, 'topic', texts('冬季用车', 'Winter', 'Зима')],
  [512, 'topic', texts('认证', 'Certificates', 'Сертификаты')],
  [521, 'daily_hot_list', texts('今日热门', 'Daily hot', 'Горячее')],
  [522, 'latest_deals', texts('最新优惠', 'Latest deals', 'Выгодно')],
  [523, 'heavyweight_new_cars', texts('重磅新车', 'Major new cars', 'Громкие новинки')],
]

const asTag = ([id, type, name]: (typeof TOPICS)[number], lang: Lang): Tag => ({
  id,
  type,
  name: name[lang],
})

/** What the writer of a post can choose from. */
export const postTopics = (lang: Lang): Tag[] =>
  TOPICS.filter(([, type]) => type === 'topic').map((topic) => asTag(topic, lang))

/** The topics with these ids, in their order; ids that name none are left out. */
export const topicsOf = (lang: Lang, ids: number[]): Tag[] =>
  ids.flatMap((id) => TOPICS.filter(([each]) => each === id).map((topic) => asTag(topic, lang)))

/** The id by which articles carry the mark of a list. */
export const editorialTopic = (list: EditorialList): number =>
  TOPICS.find(([, type]) => type === list)![0]
