/*
 * Holds the sample videos as a list that is built once, when the module loads. Street clips pass
 * through fromEachCar twice, under two titles, so each of those cars appears in two sections. The
 * factory and port videos are written out as pairs of clip and title, and their position decides
 * details such as the long description or an unfinished state. The constants are evaluated from
 * top to bottom, so the shared descriptions and CARS have to stand above VIDEOS.
 */
import { fill, texts, type Texts } from '../core/texts'

/**
 * What addVideos needs to write one row. Views, cover angle and date are not part of it; they are
 * worked out when the row is inserted.
 */
export interface VideoSeed {
  /**
   * Name of the footage, from which both the cover and the address of the film are made. It does
   * not identify a video: 'works-sedan' alone serves three of them.
   */
  clip: string
  /** While a video is new, its better quality is still being made, or all of it. */
  isMade?: 'in part' | 'not yet'
  /**
   * Section of the video. In VIDEOS the street clips use 302 and 301, the factory 303 and the port
   * 304.
   */
  category: number
  /**
   * More than a label: addVideos passes the English title to spread for the view count and the
   * Chinese one for the age. Rewording a title can therefore change how old or popular the video
   * looks.
   */
  title: Texts
  /**
   * Stored twice by addVideos, as summary and as description, so a long text turns up in both
   * places.
   */
  description: Texts
}

/** The cars of the clips that were filmed in the street. */
const CARS: Record<string, Texts> = {
  'suv-red': texts('吉利星越 L', 'Geely Monjaro', 'Geely Monjaro'),
  'hatchback-orange': texts('比亚迪海豚', 'BYD Dolphin', 'BYD Dolphin'),
  'suv-white': texts('理想 L7', 'Li Auto L7', 'Li Auto L7'),
  'coupe-yellow': texts('长安 UNI-V', 'Changan UNI-V', 'Changan UNI-V'),
  'mpv-black': texts('岚图梦想家', 'Voyah Dream', 'Voyah Dream'),
  'suv-green': texts('坦克 300', 'Tank 300', 'Tank 300'),
  'pickup-sand': texts('长城炮', 'Great Wall Poer', 'Great Wall Poer'),
  'sedan-blue': texts('比亚迪汉', 'BYD Han', 'BYD Han'),
  'van-teal': texts('江淮星锐', 'JAC Sunray', 'JAC Sunray'),
  'sedan-silver': texts('红旗 H9', 'Hongqi H9', 'Hongqi H9'),
}

/**
 * Shared by every video made from CARS, in both sections, so it must not mention anything peculiar
 * to one car.
 */
const ABOUT_CAR = texts(
  '车身一圈、驾驶席和后备厢，各看一眼。想看更多角度，可以在车辆详情里联系车商视频看车。',
  'Once around the body, then the driver’s seat and the trunk. For more, ask a dealer for a video call from the page of a car.',
  'Один круг вокруг кузова, место водителя и багажник. Хотите больше — попросите дилера о видеозвонке на странице машины.',
)

/**
 * Makes one video per entry of CARS, in the order they are written there. The car's name is a
 * plain string when it goes into fill, so the title is filled once per language and only the
 * matching language is kept: 'suv-red' gives "Geely Monjaro: outside, cabin and trunk" in English
 * and the Chinese name in the Chinese title.
 */
const fromEachCar = (category: number, title: Texts): VideoSeed[] =>
  Object.entries(CARS).map(([clip, { zh, en, ru }]) => ({
    clip,
    category,
    title: texts(fill(title, zh).zh, fill(title, en).en, fill(title, ru).ru),
    description: ABOUT_CAR,
  }))

/**
 * Describes four of the five factory videos and also opens the long version below, so a change
 * here shows in both.
 */
const WORKS = texts(
  '出厂前的最后一站：灯光、缝隙、漆面和功能逐项检查，合格后才会贴上出口标签。',
  'The last stop in the factory: lamps, gaps, paint and functions are checked before a car gets its export label.',
  'Последняя остановка на заводе: свет, зазоры, краску и функции проверяют, прежде чем наклеить экспортную метку.',
)

/**
 * Goes to the first factory video only, where the index is 0; the others get WORKS. The line
 * breaks inside the templates are part of the text, so indenting these lines to match the code
 * would put spaces into the description.
 */
const WORKS_IN_FULL = texts(
  `${WORKS.zh}

视频里依次可以看到：
1. 灯光与雨刮：每个挡位各开一次，并与出口国的法规核对。
2. 车身缝隙：左右对称测量十二处，误差不超过半毫米。
3. 漆面：在冷光下绕车一周，厚度仪抽查八个点。
4. 底盘与制动：上检测线，四轮分别记录制动力。
5. 车机：切换到目标市场的语言，重启后再确认一次。

全部合格后，检验员签字，车辆才会进入出口停放区。任何一项不合格，都会退回对应工位，修好以后从第一步重新检查。整个过程大约需要四十分钟。`,
  `${WORKS.en}

In the order of the film:
1. Lamps and wipers: each setting once, compared with the rules of the country it goes to.
2. Gaps: twelve places, left against right, with half a millimeter to spare.
3. Paint: one round under cold light, and eight readings of its thickness.
4. Underside and brakes: the rolling road notes the force at each wheel.
5. Display: set to the language of the market, and checked again after a restart.

Only then does the inspector sign, and the car moves to the export yard. Whatever fails goes back to where it was made, and the inspection begins anew. All of it takes about forty minutes.`,
  `${WORKS.ru}

По порядку, как в ролике:
1. Свет и стеклоочистители: каждый режим по разу, со сверкой по правилам страны назначения.
2. Зазоры: двенадцать мест, левая сторона против правой, допуск полмиллиметра.
3. Краска: круг под холодным светом и восемь замеров толщины.
4. Днище и тормоза: стенд записывает усилие на каждом колесе.
5. Экран: включают язык рынка и проверяют ещё раз после перезапуска.

Только после этого контролёр ставит подпись, и машина уходит на экспортную площадку. Если что-то не прошло, её возвращают на свой пост, а проверку начинают сначала. Всё вместе занимает около сорока минут.`,
)

/**
 * Describes the five port videos, which also show the stages of processing: by position, the
 * second is 'in part' and the third 'not yet'. The first is undefined on purpose of the tuple, and
 * the fourth and fifth read past its end, which gives undefined too, so they count as finished.
 * Reordering them moves these states to other titles.
 */
const PORT = texts(
  '从堆场到装船，每一步都有照片存档。提车时照着同样的顺序再看一遍，交接就不会有争议。',
  'From the yard to the ship every step is photographed. Look at the car in the same order when you collect it, and there is nothing to argue about.',
  'От площадки до судна каждый шаг фотографируют. Осмотрите машину в том же порядке при получении — и спорить будет не о чем.',
)

/** Videos of the four sections, the newest of each first. */
export const VIDEOS: VideoSeed[] = [
  ...fromEachCar(
    302,
    texts(
      '{0} 实拍：外观、座舱、后备厢',
      '{0}: outside, cabin and trunk',
      '{0}: снаружи, салон, багажник',
    ),
  ),
  ...fromEachCar(
    301,
    texts(
      '{0} 短评：八秒看懂值不值',
      '{0} in eight seconds: is it worth the price?',
      '{0} за восемь секунд: стоит ли своих денег?',
    ),
  ),
  ...(
    [
      [
        'works-sedan',
        texts(
          '出厂终检：一台轿车下线前要过几关',
          'Final inspection: what a sedan passes before it leaves',
          'Финальный контроль: что проходит седан перед выпуском',
        ),
      ],
      [
        'works-hatchback',
        texts(
          '走进电动车工厂：从车身到充电口',
          'Inside an electric car factory: from body to charging port',
          'На заводе электромобилей: от кузова до зарядного порта',
        ),
      ],
      [
        'works-sedan',
        texts(
          '漆面缝隙怎么量？质检员演示',
          'How gaps are measured: an inspector shows it',
          'Как измеряют зазоры: показывает контролёр',
        ),
      ],
      [
        'works-hatchback',
        texts(
          '出口批次贴标：多语言车机在这里装好',
          'The export line: where menus learn your language',
          'Экспортная линия: здесь меню учат ваш язык',
        ),
      ],
      [
        'works-sedan',
        texts(
          '红色为什么最难喷？涂装车间的答案',
          'Why red is the hardest color to paint',
          'Почему красный — самый трудный цвет для покраски',
        ),
      ],
    ] as const
  ).map(([clip, title], index) => ({
    clip,
    category: 303,
    title,
    description: index ? WORKS : WORKS_IN_FULL,
  })),
  ...(
    [
      [
        'port-suv',
        texts(
          '提车验车：绕车一圈要看什么',
          'Collecting your car: what to look at in one round',
          'Получаете машину: что смотреть, обходя по кругу',
        ),
      ],
      [
        'port-pickup',
        texts(
          '皮卡怎么上船：绑扎点和检查点',
          'How a pickup goes aboard: where it is lashed and checked',
          'Как грузят пикап: где крепят и что проверяют',
        ),
      ],
      [
        'port-suv',
        texts(
          '堆场的一天：从卸车到封签',
          'A day in the yard: from the truck to the seal',
          'Один день на площадке: от автовоза до пломбы',
        ),
      ],
      [
        'port-pickup',
        texts(
          '出口文件贴在哪里？三处必拍',
          'Where the export papers go: three photos to take',
          'Где лежат экспортные бумаги: три обязательных фото',
        ),
      ],
      [
        'port-suv',
        texts(
          '滚装船和集装箱，现场对比',
          'Car carrier or container, side by side',
          'Паром или контейнер: сравниваем на месте',
        ),
      ],
    ] as const
  ).map(([clip, title], index) => ({
    clip,
    category: 304,
    title,
    description: PORT,
    isMade: ([undefined, 'in part', 'not yet'] as const)[index],
  })),
]
