import { pinyin } from 'pinyin-pro'
import { texts, type Texts } from '../core/texts'

// Chinese names in Latin letters, and in Cyrillic ones as Palladius has laid down.

// prettier-ignore
const INITIALS: Record<string, string> = {
  b: 'б', p: 'п', m: 'м', f: 'ф', d: 'д', t: 'т', n: 'н', l: 'л', g: 'г', k: 'к', h: 'х', j: 'цз', q: 'ц', x: 'с',
  zh: 'чж', ch: 'ч', sh: 'ш', r: 'ж', z: 'цз', c: 'ц', s: 'с',
}
// prettier-ignore
const FINALS: Record<string, string> = {
  a: 'а', ai: 'ай', an: 'ань', ang: 'ан', ao: 'ао', e: 'э', ei: 'эй', en: 'энь', eng: 'эн', er: 'эр', i: 'и', ia: 'я',
  ian: 'янь', iang: 'ян', iao: 'яо', ie: 'е', in: 'инь', ing: 'ин', iong: 'юн', iu: 'ю', o: 'о', ong: 'ун', ou: 'оу',
  u: 'у', ua: 'уа', uai: 'уай', uan: 'уань', uang: 'уан', ui: 'уй', un: 'унь', uo: 'о', ü: 'юй', üe: 'юэ',
  üan: 'юань', ün: 'юнь',
}
// prettier-ignore
const WHOLE: Record<string, string> = {
  zi: 'цзы', ci: 'цы', si: 'сы', hui: 'хуэй', ya: 'я', yan: 'янь', yang: 'ян', yao: 'яо', ye: 'е', yi: 'и', yin: 'инь',
  ying: 'ин', yong: 'юн', you: 'ю', yu: 'юй', yuan: 'юань', yue: 'юэ', yun: 'юнь', wa: 'ва', wai: 'вай', wan: 'вань',
  wang: 'ван', wei: 'вэй', wen: 'вэнь', weng: 'вэн', wo: 'во', wu: 'у',
}

function cyrillic(syllable: string): string {
  const [, initial = '', final = ''] = /^([zcs]h|[b-df-hj-np-tv-xz])?(.*)$/.exec(syllable) ?? []
  // After these three, the u is an ü.
  const vowels = /[jqx]/.test(initial) ? final.replace(/^u/, 'ü') : final
  return WHOLE[syllable] ?? (INITIALS[initial] ?? '') + (FINALS[vowels] ?? vowels)
}

const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1)

function spelled(name: string): Texts {
  const syllables = pinyin(name, { toneType: 'none', type: 'array', v: true }).map((syllable) =>
    syllable.replace('v', 'ü'),
  )
  // A mark parts what would be read as one: Xi’an, Чанъань.
  const latin = syllables.reduce((word, next) => word + (/^[aeo]/.test(next) ? '’' : '') + next)
  const russian = syllables
    .map(cyrillic)
    .reduce((word, next) => word + (/н$/.test(word) && /^[аэоуяеюи]/.test(next) ? 'ъ' : '') + next)
  return texts(name, capital(latin), capital(russian))
}

// prettier-ignore
/** Places that the world does not call by their Chinese name, or whose characters are read in a way of their own. */
const KNOWN_AS: Record<string, [en: string, ru: string]> = {
  北京: ['Beijing', 'Пекин'],
  南京: ['Nanjing', 'Нанкин'],
  哈尔滨: ['Harbin', 'Харбин'],
  吉林: ['Jilin', 'Гирин'],
  齐齐哈尔: ['Qiqihar', 'Цицикар'],
  大兴安岭: ['Greater Khingan', 'Большой Хинган'],
  呼和浩特: ['Hohhot', 'Хух-Хото'],
  鄂尔多斯: ['Ordos', 'Ордос'],
  呼伦贝尔: ['Hulunbuir', 'Хулун-Буир'],
  巴彦淖尔: ['Bayannur', 'Баян-Нур'],
  乌兰察布: ['Ulanqab', 'Уланчаб'],
  兴安: ['Hinggan', 'Хинган'],
  锡林郭勒: ['Xilingol', 'Шилин-Гол'],
  阿拉善: ['Alxa', 'Алашань'],
  拉萨: ['Lhasa', 'Лхаса'],
  日喀则: ['Shigatse', 'Шигадзе'],
  昌都: ['Chamdo', 'Чамдо'],
  林芝: ['Nyingchi', 'Ньингчи'],
  那曲: ['Nagchu', 'Нагчу'],
  阿里: ['Ngari', 'Нгари'],
  果洛: ['Golog', 'Голог'],
  甘孜: ['Garze', 'Гардзе'],
  乌鲁木齐: ['Urumqi', 'Урумчи'],
  克拉玛依: ['Karamay', 'Карамай'],
  吐鲁番: ['Turpan', 'Турфан'],
  博尔塔拉: ['Bortala', 'Боро-Тала'],
  巴音郭楞: ['Bayingolin', 'Баян-Гол'],
  阿克苏: ['Aksu', 'Аксу'],
  克孜勒苏: ['Kizilsu', 'Кызылсу'],
  喀什: ['Kashgar', 'Кашгар'],
  和田: ['Hotan', 'Хотан'],
  伊犁: ['Ili', 'Или'],
  阿勒泰: ['Altay', 'Алтай'],
  阿拉尔: ['Aral', 'Арал'],
  图木舒克: ['Tumxuk', 'Тумшук'],
  可克达拉: ['Kokdala', 'Кокдала'],
  台北: ['Taipei', 'Тайбэй'],
  新北: ['New Taipei', 'Новый Тайбэй'],
  高雄: ['Kaohsiung', 'Гаосюн'],
  台中: ['Taichung', 'Тайчжун'],
  金门: ['Kinmen', 'Цзиньмэнь'],
  基隆: ['Keelung', 'Цзилун'],
  新竹: ['Hsinchu', 'Синьчжу'],
  嘉义: ['Chiayi', 'Цзяи'],
  彰化: ['Changhua', 'Чжанхуа'],
  屏东: ['Pingtung', 'Пиндун'],
  台东: ['Taitung', 'Тайдун'],
  花莲: ['Hualien', 'Хуалянь'],
  连江: ['Lienchiang', 'Ляньцзян'],
  香港岛: ['Hong Kong Island', 'Остров Гонконг'],
  九龙: ['Kowloon', 'Коулун'],
  新界: ['New Territories', 'Новые Территории'],
  澳门半岛: ['Macao Peninsula', 'Полуостров Макао'],
  离岛: ['Islands', 'Острова'],
  新都: ['Xindu', 'Синьду'],
  郫都: ['Pidu', 'Пиду'],
  花都: ['Huadu', 'Хуаду'],
  闵行: ['Minhang', 'Миньхан'],
  六合: ['Luhe', 'Лухэ'],
  高新: ['Hi-Tech Zone', 'Зона высоких технологий'],
  开发: ['Development Zone', 'Зона развития'],
  工业园: ['Industrial Park', 'Индустриальный парк'],
}

/** What a place is, and which peoples live there, stands behind its name: 延边朝鲜族自治州 is called 延边. */
const KIND =
  /(((朝鲜|土家|苗|藏|羌|彝|布依|侗|哈尼|壮|傣|白|景颇|傈僳|回|黎|蒙古|柯尔克孜|哈萨克)族?)+自治[州县]|市|地区|盟|县|林区)$/

/** The names of a place in three languages, given the official one. */
export function namesOf(official: string): Texts {
  const name = official.replace(KIND, '')
  const known = KNOWN_AS[name]
  return known ? texts(name, ...known) : spelled(name)
}
