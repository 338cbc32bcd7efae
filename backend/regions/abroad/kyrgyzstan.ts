/*
 * Builds the tree of Kyrgyzstan with its towns directly below the country; Bishkek alone is
 * divided further, into districts. A district's code extends that of its city, as KG-FRU-L does
 * KG-FRU.
 */
import { region, type RegionSeed } from '../region-seed'

/**
 * Set as childType after the spread, so it replaces whatever region() may have put there; placed
 * before the spread, it could be overwritten.
 */
const CITIES = 3

// prettier-ignore
/** Its larger towns and those that its regions are governed from: people there name no region in an address. */
export const KYRGYZSTAN: RegionSeed = {
  ...region('KGZ000000', '吉尔吉斯斯坦', 'Kyrgyzstan', 'Кыргызстан',
    region('KG-FRU', '比什凯克', 'Bishkek', 'Бишкек',
      region('KG-FRU-L', '列宁区', 'Leninsky', 'Ленинский'),
      region('KG-FRU-O', '十月区', 'Oktyabrsky', 'Октябрьский'),
      region('KG-FRU-P', '五一区', 'Pervomaysky', 'Первомайский'),
      region('KG-FRU-S', '斯维尔德洛夫区', 'Sverdlovsky', 'Свердловский')),
    region('KG-OSS', '奥什', 'Osh', 'Ош'),
    region('KG-BAL', '巴雷克奇', 'Balykchy', 'Балыкчы'),
    region('KG-BTK', '巴特肯', 'Batken', 'Баткен'),
    region('KG-DJA', '贾拉拉巴德', 'Jalal-Abad', 'Джалал-Абад'),
    region('KG-KBA', '卡拉巴尔塔', 'Kara-Balta', 'Кара-Балта'),
    region('KG-KRK', '卡拉科尔', 'Karakol', 'Каракол'),
    region('KG-KKI', '克孜勒基亚', 'Kyzyl-Kiya', 'Кызыл-Кия'),
    region('KG-NRN', '纳伦', 'Naryn', 'Нарын'),
    region('KG-TLS', '塔拉斯', 'Talas', 'Талас'),
    region('KG-TOK', '托克莫克', 'Tokmok', 'Токмок'),
    region('KG-UZG', '乌兹根', 'Uzgen', 'Узген')),
  childType: CITIES,
}
