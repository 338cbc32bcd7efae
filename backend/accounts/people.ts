import type { Backend } from '../core/backend'
import { texts, type Lang, type Texts } from '../core/texts'

export interface Party {
  id: number
  name: string
  /** An object key. */
  avatar: string
  dealerId: number
}

const GONE = texts('已注销用户', 'Deleted account', 'Удалённый аккаунт')
const ownName = "iif(users.nickname = '', :gone, users.nickname)"

/** How others see these users: people of a shop go by its name, its staff with their own as well, also once they left. */
export function partiesOf({ db }: Backend, lang: Lang, userIds: number[]): Map<number, Party> {
  const rows = db.all<Party>(
    `select users.id, users.dealerId,
       case
         when dealers.id is null then ${ownName}
         when users.type = 'dealer' then dealers.enterpriseName ->> :lang
         else (dealers.enterpriseName ->> :lang) || ' · ' || ${ownName}
       end as name,
       iif(dealers.id is not null and users.type = 'dealer', dealers.logo, users.avatar) as avatar
     from users left join dealers on dealers.id = users.dealerId and dealers.auditStatus = 1
     where users.id in (select value from json_each(:userIds))`,
    { lang, gone: GONE[lang], userIds },
  )
  return new Map(rows.map((row) => [row.id, row]))
}

/** The name by which others know a user, in each language. */
export function nameOf(backend: Backend, userId: number): Texts {
  const name = (lang: Lang) => partiesOf(backend, lang, [userId]).get(userId)!.name
  return texts(name('zh'), name('en'), name('ru'))
}
