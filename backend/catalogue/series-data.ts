/*
 * A hand-written catalogue of cars, kept as a tree: a brand holds its series, and a series holds
 * its trims. What the trims of a series share, such as body, size, seats and colours, stands once
 * on the series, while engine, gearbox, drive and price stand on the trim. Trims are written as
 * bare tuples and handed to the series helper, which gives the values of a series their names; the
 * objects it returns fill BRANDS, the one value exported. Nothing is checked or sorted on loading,
 * so ids, order and units are only as right as they are typed.
 */
import type { Body, Colour, Drive, Energy, Gearbox } from '../dictionaries/options'

/** How far a trim is equipped; its name follows the technical part of a trim's name. */
export type Grade =
  'Comfort' | 'Luxury' | 'Premium' | 'Flagship' | 'Sport' | 'Pro' | 'Max' | 'Ultra'

/**
 * What a value means hangs on its place, and the compiler cannot see two numbers change places:
 * litres and powerHp swapped would still compile. The name alone does not tell trims apart, even
 * within a series: the three of the Li Auto L7 are all '1.5T' and differ by grade and price. Nor
 * does it tell the engine, as '45 TFSI' has 2 litres. Plug-in hybrids and range extenders keep
 * their litres, such as 1.5 beside 449 hp, so a test for 0 finds purely electric cars and not
 * everything with a plug. Prices are in whole yuan: 489800, not 48.98 ten-thousands.
 */
export type TrimSeed = [
  name: string,
  grade: Grade,
  energy: Energy,
  /** Displacement in litres, 0 for an electric car. */
  litres: number,
  powerHp: number,
  gearbox: Gearbox,
  drive: Drive,
  /** The maker's price in CNY. */
  guidePrice: number,
]

/**
 * A model line with all that its trims have in common. TrimSeed has no place for seats, size or
 * colours, so a trim cannot depart from its series in these; a longer or roomier version needs a
 * series of its own. The series helper below takes the same values in another order, with isNew
 * before body, so follow its parameters and not these fields when adding a row.
 */
export interface SeriesSeed {
  /**
   * The brand's id times 100, plus the place within the brand: BMW is 2, so its series are 201 and
   * 202, and Zeekr is 20, so 2001 and 2002. Ids stay unique across brands while a brand has at
   * most 99 series. A new series takes the next number at the end, as 306 would follow BYD's 305.
   */
  id: number
  /**
   * The name used in China, which may have no Chinese character in it: 'A6L' and 'UNI-V' are the
   * same here as in en, while '宋PLUS' mixes both scripts.
   */
  zh: string
  /**
   * Not always a translation of zh: '星越L' is 'Monjaro' and '瑞虎8 PLUS' is 'Tiggo 8 Pro', so neither
   * name can be worked out from the other. It is text even where it is all digits, since '001' as
   * a number would lose its zeros.
   */
  en: string
  /** As Russians type it, and nicknames. What differs from a name by a letter is found all the same. */
  alsoCalled: string[]
  /**
   * One shape for the whole series, which says nothing of its size or seats: an 'MPV' here has
   * from 6 to 8 seats, and an 'SUV' from 5 to 7.
   */
  body: Body
  /** Length, width, height and wheelbase in millimetres. */
  size: [number, number, number, number]
  /**
   * Counts the driver's seat too, from 3 in the Sunray van to 8 in the Refine M4.
   */
  seats: number
  /** Sold new as well; others only come up as used cars. */
  isNew: boolean
  /**
   * From two to four colours, offered for the series as a whole; which trim comes in which of them
   * is not recorded.
   */
  colours: Colour[]
  /**
   * Each series has at least one trim, and they go from the lowest price up, as 135800, 155800 and
   * 175800 for the Song Plus. Keep that order when adding one, since nothing sorts them here.
   * Grades may repeat within a series: two of these three are 'Flagship', one a hybrid and one
   * electric.
   */
  trims: TrimSeed[]
}

/**
 * The top of the tree. Whether cars are sold new is not said here but on each series, because a
 * brand can have both kinds: BYD's F3 comes up only as a used car, while its other four series are
 * sold new.
 */
export interface BrandSeed {
  /**
   * Counts from 1 in the order of BRANDS and forms the front of the ids of its series: 3 for BYD
   * gives 301 to 305. Changing it alone would break that link, so the ids below it have to change
   * along with it.
   */
  id: number
  /**
   * The Chinese name without the maker's Latin one, so a short form such as 'gwm' belongs in
   * alsoCalled.
   */
  zh: string
  /**
   * Its first letter sets where the brand stands in BRANDS: Haval, Hongqi and Honda come together,
   * after Great Wall and before JAC.
   */
  en: string
  /** As Russians type it, who write it in Latin letters, and short forms. */
  alsoCalled: string[]
  /**
   * A series has no field that points back to its brand, so code that walks this list has to carry
   * the brand along if it needs both.
   */
  series: SeriesSeed[]
}

/**
 * Names for the two values of isNew, so that a row of the table says which is meant where a bare
 * true or false among ten arguments would not.
 */
const NEW = true
/**
 * Stands for false, yet does not mean that a series is not for sale: such cars are still in the
 * catalogue, with a guide price and trims like the others.
 */
const USED_ONLY = false

/**
 * Gives names to the values of one row by shorthand properties, so a parameter has to be called
 * just as its field is. The type of size is taken from SeriesSeed, so a row with three or five
 * measures fails to compile. Neighbours of one type are not guarded: zh and en swapped would pass.
 * For the F3, 305 becomes id, USED_ONLY makes isNew false, and the last of [4533, 1705, 1490,
 * 2600] is its wheelbase. Arrays are passed on as they are, not copied.
 */
const series = (
  id: number,
  zh: string,
  en: string,
  alsoCalled: string[],
  isNew: boolean,
  body: Body,
  size: SeriesSeed['size'],
  seats: number,
  colours: Colour[],
  trims: TrimSeed[],
): SeriesSeed => ({ id, zh, en, alsoCalled, isNew, body, size, seats, colours, trims })

// prettier-ignore
/** Brands in the order of their letters. */
export const BRANDS: BrandSeed[] = [
  { id: 1, zh: '奥迪', en: 'Audi', alsoCalled: ['ауди'], series: [
    series(101, 'A6L', 'A6L', ['а6л'], USED_ONLY, 'Sedan', [5038, 1886, 1475, 3024], 5, ['Black', 'White', 'Grey'], [
      ['45 TFSI', 'Premium', 'Gasoline', 2, 245, 'Dual-clutch', 'FWD', 489800],
      ['55 TFSI quattro', 'Flagship', 'Gasoline', 3, 340, 'Dual-clutch', 'AWD', 653000]]),
    series(102, 'Q5L', 'Q5L', ['ку5'], USED_ONLY, 'SUV', [4770, 1893, 1667, 2907], 5, ['White', 'Blue', 'Black'], [
      ['40 TFSI', 'Luxury', 'Gasoline', 2, 190, 'Dual-clutch', 'AWD', 396800]]) ] },
  { id: 2, zh: '宝马', en: 'BMW', alsoCalled: ['бмв'], series: [
    series(201, '3系', '3 Series', ['3 серия', '宝马三系'], USED_ONLY, 'Sedan', [4829, 1827, 1463, 2961], 5, ['Blue', 'White', 'Black'], [
      ['325Li M', 'Sport', 'Gasoline', 2, 184, 'Automatic', 'RWD', 349900]]),
    series(202, 'X3', 'X3', [], USED_ONLY, 'SUV', [4737, 1891, 1689, 2864], 5, ['Grey', 'White', 'Black'], [
      ['xDrive30i', 'Luxury', 'Gasoline', 2, 245, 'Automatic', 'AWD', 449600]]) ] },
  { id: 3, zh: '比亚迪', en: 'BYD', alsoCalled: ['бид'], series: [
    series(301, '宋PLUS', 'Song Plus', ['сонг плюс'], NEW, 'SUV', [4775, 1890, 1670, 2765], 5, ['White', 'Grey', 'Blue', 'Red'], [
      ['DM-i 112 km', 'Luxury', 'Plug-in hybrid', 1.5, 163, 'CVT', 'FWD', 135800],
      ['DM-i 160 km', 'Flagship', 'Plug-in hybrid', 1.5, 163, 'CVT', 'FWD', 155800],
      ['EV 605 km', 'Flagship', 'Electric', 0, 218, 'Single-speed', 'FWD', 175800]]),
    series(302, '海豚', 'Dolphin', ['долфин', 'дельфин'], NEW, 'Hatchback', [4280, 1770, 1570, 2700], 5, ['Orange', 'Blue', 'White', 'Green'], [
      ['420 km', 'Comfort', 'Electric', 0, 95, 'Single-speed', 'FWD', 99800],
      ['520 km', 'Luxury', 'Electric', 0, 204, 'Single-speed', 'FWD', 125800]]),
    series(303, '汉', 'Han', ['хань'], NEW, 'Sedan', [4995, 1910, 1495, 2920], 5, ['Black', 'Red', 'Silver', 'Blue'], [
      ['DM-i 125 km', 'Luxury', 'Plug-in hybrid', 1.5, 197, 'CVT', 'FWD', 165800],
      ['EV 701 km', 'Flagship', 'Electric', 0, 517, 'Single-speed', 'AWD', 257800]]),
    series(304, '海豹', 'Seal', ['сил'], NEW, 'Coupe', [4800, 1875, 1460, 2920], 5, ['Blue', 'White', 'Grey'], [
      ['650 km', 'Premium', 'Electric', 0, 313, 'Single-speed', 'RWD', 199800],
      ['600 km AWD', 'Sport', 'Electric', 0, 530, 'Single-speed', 'AWD', 239800]]),
    series(305, 'F3', 'F3', ['ф3'], USED_ONLY, 'Sedan', [4533, 1705, 1490, 2600], 5, ['Silver', 'White', 'Red'], [
      ['1.5 MT', 'Comfort', 'Gasoline', 1.5, 109, 'Manual', 'FWD', 59900]]) ] },
  { id: 4, zh: '长安', en: 'Changan', alsoCalled: ['чанган'], series: [
    series(401, 'CS75 PLUS', 'CS75 Plus', ['цс75 плюс'], NEW, 'SUV', [4770, 1910, 1695, 2800], 5, ['White', 'Grey', 'Green'], [
      ['1.5T', 'Luxury', 'Gasoline', 1.5, 192, 'Automatic', 'FWD', 121900],
      ['2.0T', 'Flagship', 'Gasoline', 2, 233, 'Automatic', 'FWD', 150900]]),
    series(402, 'UNI-V', 'UNI-V', ['юни-ви'], NEW, 'Coupe', [4720, 1838, 1430, 2750], 5, ['Grey', 'Red', 'White'], [
      ['1.5T', 'Premium', 'Gasoline', 1.5, 188, 'Dual-clutch', 'FWD', 116900],
      ['2.0T', 'Sport', 'Gasoline', 2, 233, 'Automatic', 'FWD', 136900]]),
    series(403, '览拓者', 'Hunter', ['хантер'], NEW, 'Pickup', [5380, 1980, 1875, 3180], 5, ['Green', 'Black', 'Silver'], [
      ['2.0T 4×4', 'Luxury', 'Gasoline', 2, 233, 'Automatic', 'AWD', 169900]]) ] },
  { id: 5, zh: '奇瑞', en: 'Chery', alsoCalled: ['чери'], series: [
    series(501, '瑞虎8 PLUS', 'Tiggo 8 Pro', ['тигго 8 про'], NEW, 'SUV', [4730, 1860, 1747, 2710], 7, ['Black', 'White', 'Blue'], [
      ['1.6T', 'Luxury', 'Gasoline', 1.6, 197, 'Dual-clutch', 'FWD', 129900],
      ['2.0T AWD', 'Flagship', 'Gasoline', 2, 254, 'Dual-clutch', 'AWD', 169900]]),
    series(502, '艾瑞泽8', 'Arrizo 8', ['арризо 8'], NEW, 'Sedan', [4780, 1843, 1469, 2790], 5, ['White', 'Grey', 'Red'], [
      ['1.6T', 'Premium', 'Gasoline', 1.6, 197, 'Dual-clutch', 'FWD', 122900]]) ] },
  { id: 6, zh: '星途', en: 'Exeed', alsoCalled: ['эксид'], series: [
    series(601, '揽月', 'VX', ['вх'], NEW, 'SUV', [4970, 1940, 1792, 2900], 7, ['Black', 'White', 'Brown'], [
      ['2.0T AWD', 'Flagship', 'Gasoline', 2, 261, 'Automatic', 'AWD', 229900]]),
    series(602, '凌云', 'TXL', ['тхл'], NEW, 'SUV', [4780, 1885, 1730, 2800], 5, ['Grey', 'White', 'Red'], [
      ['1.6T', 'Premium', 'Gasoline', 1.6, 197, 'Dual-clutch', 'FWD', 129900],
      ['2.0T AWD', 'Flagship', 'Gasoline', 2, 261, 'Dual-clutch', 'AWD', 156900]]) ] },
  { id: 7, zh: '吉利', en: 'Geely', alsoCalled: ['джили'], series: [
    series(701, '星越L', 'Monjaro', ['монжаро'], NEW, 'SUV', [4770, 1895, 1689, 2845], 5, ['Green', 'White', 'Black', 'Grey'], [
      ['2.0TD', 'Luxury', 'Gasoline', 2, 218, 'Dual-clutch', 'FWD', 149700],
      ['2.0TD AWD', 'Flagship', 'Gasoline', 2, 238, 'Automatic', 'AWD', 185700]]),
    series(702, '博越L', 'Atlas', ['атлас'], NEW, 'SUV', [4670, 1900, 1705, 2777], 5, ['White', 'Blue', 'Silver'], [
      ['1.5TD', 'Luxury', 'Gasoline', 1.5, 181, 'Dual-clutch', 'FWD', 115700],
      ['2.0TD', 'Premium', 'Gasoline', 2, 218, 'Dual-clutch', 'FWD', 135700]]),
    series(703, '几何E', 'Geometry E', ['геометрия е'], NEW, 'Hatchback', [4006, 1765, 1550, 2485], 5, ['White', 'Green', 'Orange'], [
      ['401 km', 'Comfort', 'Electric', 0, 82, 'Single-speed', 'FWD', 86800]]) ] },
  { id: 8, zh: '长城', en: 'Great Wall', alsoCalled: ['gwm', 'грейт волл'], series: [
    series(801, '炮', 'Poer', ['поер', 'пао'], NEW, 'Pickup', [5410, 1934, 1886, 3230], 5, ['Grey', 'White', 'Black'], [
      ['2.0T diesel 4×4', 'Luxury', 'Diesel', 2, 166, 'Automatic', 'AWD', 147800],
      ['2.4T diesel 4×4', 'Flagship', 'Diesel', 2.4, 184, 'Automatic', 'AWD', 176800]]),
    series(802, '风骏5', 'Wingle 5', ['вингл 5'], USED_ONLY, 'Pickup', [5095, 1800, 1760, 3050], 5, ['Silver', 'White'], [
      ['2.0T diesel', 'Comfort', 'Diesel', 2, 143, 'Manual', 'RWD', 76800]]) ] },
  { id: 9, zh: '哈弗', en: 'Haval', alsoCalled: ['хавал', 'хавейл'], series: [
    series(901, 'H6', 'H6', [], NEW, 'SUV', [4683, 1886, 1730, 2738], 5, ['White', 'Blue', 'Red'], [
      ['1.5T', 'Luxury', 'Gasoline', 1.5, 184, 'Dual-clutch', 'FWD', 113900],
      ['2.0T AWD', 'Flagship', 'Gasoline', 2, 238, 'Dual-clutch', 'AWD', 143900]]),
    series(902, '大狗', 'Dargo', ['дарго'], NEW, 'SUV', [4620, 1890, 1780, 2738], 5, ['Green', 'Orange', 'Grey'], [
      ['2.0T AWD', 'Premium', 'Gasoline', 2, 238, 'Dual-clutch', 'AWD', 155900]]) ] },
  { id: 10, zh: '红旗', en: 'Hongqi', alsoCalled: ['хончи', 'хунци'], series: [
    series(1001, 'H9', 'H9', [], NEW, 'Sedan', [5137, 1904, 1493, 3060], 5, ['Black', 'White', 'Brown'], [
      ['2.0T', 'Premium', 'Gasoline', 2, 252, 'Dual-clutch', 'RWD', 309800],
      ['3.0T', 'Flagship', 'Gasoline', 3, 284, 'Dual-clutch', 'RWD', 539800]]),
    series(1002, 'HS5', 'HS5', [], NEW, 'SUV', [4785, 1905, 1700, 2870], 5, ['Red', 'White', 'Black'], [
      ['2.0T', 'Luxury', 'Gasoline', 2, 252, 'Automatic', 'FWD', 183800]]) ] },
  { id: 11, zh: '本田', en: 'Honda', alsoCalled: ['хонда'], series: [
    series(1101, 'CR-V', 'CR-V', ['срв', 'црв'], USED_ONLY, 'SUV', [4703, 1866, 1680, 2701], 5, ['White', 'Silver', 'Blue'], [
      ['240TURBO', 'Comfort', 'Gasoline', 1.5, 193, 'CVT', 'FWD', 199800]]),
    series(1102, '飞度', 'Fit', ['фит'], USED_ONLY, 'Hatchback', [4109, 1694, 1537, 2530], 5, ['Yellow', 'White', 'Red'], [
      ['1.5 CVT', 'Comfort', 'Gasoline', 1.5, 131, 'CVT', 'FWD', 87800]]) ] },
  { id: 12, zh: '江淮', en: 'JAC', alsoCalled: ['джак'], series: [
    series(1201, '瑞风M4', 'Refine M4', ['рефайн м4'], NEW, 'MPV', [5200, 1820, 1970, 3080], 8, ['White', 'Grey'], [
      ['2.0T', 'Luxury', 'Gasoline', 2, 190, 'Automatic', 'RWD', 149800]]),
    series(1202, '星锐', 'Sunray', ['санрей'], NEW, 'Van', [5640, 2088, 2415, 3570], 3, ['White', 'Silver'], [
      ['2.7T diesel', 'Comfort', 'Diesel', 2.7, 146, 'Manual', 'RWD', 128800]]) ] },
  { id: 13, zh: '理想', en: 'Li Auto', alsoCalled: ['lixiang', 'лисян', 'ли авто', 'ли ауто'], series: [
    series(1301, 'L7', 'L7', ['л7'], NEW, 'SUV', [5050, 1995, 1750, 3005], 5, ['White', 'Grey', 'Green'], [
      ['1.5T', 'Pro', 'Range extender', 1.5, 449, 'Single-speed', 'AWD', 301800],
      ['1.5T', 'Max', 'Range extender', 1.5, 449, 'Single-speed', 'AWD', 334800],
      ['1.5T', 'Ultra', 'Range extender', 1.5, 449, 'Single-speed', 'AWD', 359800]]),
    series(1302, 'L9', 'L9', ['л9'], NEW, 'SUV', [5218, 1998, 1800, 3105], 6, ['Black', 'Silver', 'White'], [
      ['1.5T', 'Pro', 'Range extender', 1.5, 449, 'Single-speed', 'AWD', 409800],
      ['1.5T', 'Ultra', 'Range extender', 1.5, 449, 'Single-speed', 'AWD', 439800]]) ] },
  { id: 14, zh: '奔驰', en: 'Mercedes-Benz', alsoCalled: ['мерседес-бенц'], series: [
    series(1401, 'E级', 'E-Class', ['е-класс'], USED_ONLY, 'Sedan', [5078, 1860, 1480, 3079], 5, ['Black', 'White', 'Silver'], [
      ['E 300 L', 'Premium', 'Gasoline', 2, 258, 'Automatic', 'RWD', 499800]]),
    series(1402, 'GLC', 'GLC', ['глц'], USED_ONLY, 'SUV', [4764, 1898, 1642, 2973], 5, ['Grey', 'White', 'Black'], [
      ['GLC 260 L', 'Luxury', 'Gasoline', 2, 197, 'Automatic', 'AWD', 427800]]) ] },
  { id: 15, zh: '坦克', en: 'Tank', alsoCalled: ['танк'], series: [
    series(1501, '300', '300', [], NEW, 'SUV', [4760, 1930, 1903, 2750], 5, ['Orange', 'Green', 'Black', 'White'], [
      ['2.0T', 'Luxury', 'Gasoline', 2, 227, 'Automatic', 'AWD', 199800],
      ['Hi4-T 105 km', 'Flagship', 'Plug-in hybrid', 2, 408, 'Automatic', 'AWD', 259800]]),
    series(1502, '500', '500', [], NEW, 'SUV', [5070, 1934, 1905, 2850], 7, ['Black', 'White', 'Brown'], [
      ['3.0T', 'Flagship', 'Gasoline', 3, 360, 'Automatic', 'AWD', 335000]]) ] },
  { id: 16, zh: '丰田', en: 'Toyota', alsoCalled: ['тойота'], series: [
    series(1601, '卡罗拉', 'Corolla', ['королла'], USED_ONLY, 'Sedan', [4635, 1780, 1455, 2700], 5, ['White', 'Silver', 'Grey'], [
      ['1.6 CVT', 'Comfort', 'Gasoline', 1.6, 122, 'CVT', 'FWD', 119800],
      ['1.8 Hybrid', 'Premium', 'Hybrid', 1.8, 136, 'CVT', 'FWD', 149800]]),
    series(1602, '汉兰达', 'Highlander', ['хайлендер'], USED_ONLY, 'SUV', [4965, 1930, 1750, 2850], 7, ['White', 'Black', 'Brown'], [
      ['2.5 Hybrid AWD', 'Luxury', 'Hybrid', 2.5, 246, 'CVT', 'AWD', 289800]]) ] },
  { id: 17, zh: '大众', en: 'Volkswagen', alsoCalled: ['vw', 'фольксваген'], series: [
    series(1701, '帕萨特', 'Passat', ['пассат'], USED_ONLY, 'Sedan', [4948, 1836, 1469, 2871], 5, ['Black', 'White', 'Blue'], [
      ['330TSI', 'Luxury', 'Gasoline', 2, 186, 'Dual-clutch', 'FWD', 209900]]),
    series(1702, '波罗', 'Polo', ['поло'], USED_ONLY, 'Hatchback', [3970, 1682, 1462, 2470], 5, ['Red', 'White', 'Silver'], [
      ['1.4 AT', 'Comfort', 'Gasoline', 1.4, 90, 'Automatic', 'FWD', 85900]]) ] },
  { id: 18, zh: '岚图', en: 'Voyah', alsoCalled: ['воях', 'вояж'], series: [
    series(1801, '梦想家', 'Dream', ['дрим'], NEW, 'MPV', [5315, 1985, 1820, 3200], 7, ['White', 'Black', 'Brown'], [
      ['PHEV 236 km', 'Premium', 'Plug-in hybrid', 1.5, 571, 'Single-speed', 'AWD', 329900],
      ['EV 650 km', 'Flagship', 'Electric', 0, 435, 'Single-speed', 'AWD', 429900]]),
    series(1802, 'FREE', 'Free', ['фри'], NEW, 'SUV', [4905, 1950, 1645, 2960], 5, ['Silver', 'Blue', 'Black'], [
      ['EREV 318 km', 'Premium', 'Range extender', 1.5, 490, 'Single-speed', 'AWD', 219900]]) ] },
  { id: 19, zh: '五菱', en: 'Wuling', alsoCalled: ['вулинг'], series: [
    series(1901, '宏光', 'Hongguang', ['хунгуан'], USED_ONLY, 'MPV', [4305, 1680, 1780, 2720], 7, ['Silver', 'White'], [
      ['1.5 MT', 'Comfort', 'Gasoline', 1.5, 99, 'Manual', 'RWD', 52800]]),
    series(1902, '缤果', 'Bingo', ['бинго'], NEW, 'Hatchback', [3950, 1708, 1580, 2560], 4, ['Green', 'White', 'Yellow'], [
      ['333 km', 'Comfort', 'Electric', 0, 68, 'Single-speed', 'FWD', 69800],
      ['410 km', 'Premium', 'Electric', 0, 102, 'Single-speed', 'FWD', 83800]]) ] },
  { id: 20, zh: '极氪', en: 'Zeekr', alsoCalled: ['зикр', 'зеекр'], series: [
    series(2001, '001', '001', [], NEW, 'Hatchback', [4977, 1999, 1533, 3005], 5, ['White', 'Black', 'Orange', 'Blue'], [
      ['WE 86 kWh', 'Premium', 'Electric', 0, 422, 'Single-speed', 'RWD', 259000],
      ['ME 100 kWh', 'Flagship', 'Electric', 0, 789, 'Single-speed', 'AWD', 309000]]),
    series(2002, '009', '009', [], NEW, 'MPV', [5209, 2024, 1812, 3205], 6, ['Black', 'White'], [
      ['WE 702 km', 'Premium', 'Electric', 0, 544, 'Single-speed', 'AWD', 439000],
      ['ME 822 km', 'Flagship', 'Electric', 0, 544, 'Single-speed', 'AWD', 529000]]) ] },
]
