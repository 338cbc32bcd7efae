import { sentences, texts, type Texts } from '../core/texts'

/** What sellers write of a car that has the tag or the feature with this id. */
const CLAIMS: Readonly<Record<number, Texts>> = {
  2: texts(
    '一手车，从新车开到现在没有换过车主。',
    'It has had one owner since it was new.',
    'Один владелец с момента покупки.',
  ),
  3: texts(
    '保养记录齐全，可以逐次查看。',
    'The service history is complete, and we gladly show it.',
    'Сервисная история полная, с удовольствием покажем.',
  ),
  4: texts('没有事故记录。', 'It has no accidents on record.', 'Аварий в истории нет.'),
  7: texts(
    '仍在原厂质保期内。',
    'It is still under the maker’s warranty.',
    'Гарантия завода ещё действует.',
  ),
  24: texts(
    '座椅可以加热，冬天开也舒服。',
    'Heated seats make it a good car for cold winters.',
    'Сиденья с подогревом, зимой в машине тепло.',
  ),
  31: texts(
    '三排座椅，一大家人出行也够坐。',
    'With three rows of seats, a large family fits in.',
    'Три ряда сидений: поместится большая семья.',
  ),
}

/** What they offer besides. */
const OFFERS = [
  texts(
    '可以安排视频看车。',
    'We can show you the car in a video call.',
    'Покажем автомобиль по видеосвязи.',
  ),
  texts(
    '支持第三方检测，发车前可以再次验车。',
    'Independent inspection is welcome, and you can check the car again before it ships.',
    'Можно провести независимую проверку и ещё раз осмотреть автомобиль перед отправкой.',
  ),
  texts(
    '需要更多照片，请在聊天中告诉我们。',
    'If you would like more photos, ask for them in the chat.',
    'Если нужны ещё фото, напишите в чат.',
  ),
]

/** A description that claims only what the car's record holds. */
export const descriptionOf = (tagIds: number[], highlightIds: number[], index: number): Texts =>
  sentences(
    ...[...tagIds, ...highlightIds].flatMap((id) => CLAIMS[id] ?? []),
    OFFERS[index % OFFERS.length]!,
  )
