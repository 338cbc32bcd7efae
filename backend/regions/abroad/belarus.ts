import { cityRegion, region } from '../region-seed'

// prettier-ignore
/** Each region with its capital and the towns of some 100,000 people and more. */
export const BELARUS = region('BLR000000', '白俄罗斯', 'Belarus', 'Беларусь',
  cityRegion('BY-HM', 'MSQ', '明斯克', 'Minsk', 'Минск',
    region('BY-HM-MSQ-C', '中央区', 'Tsentralny', 'Центральный'),
    region('BY-HM-MSQ-F', '伏龙芝区', 'Frunzensky', 'Фрунзенский'),
    region('BY-HM-MSQ-L', '列宁区', 'Leninsky', 'Ленинский'),
    region('BY-HM-MSQ-M', '莫斯科区', 'Moskovsky', 'Московский'),
    region('BY-HM-MSQ-O', '十月区', 'Oktyabrsky', 'Октябрьский'),
    region('BY-HM-MSQ-PA', '游击队区', 'Partizansky', 'Партизанский'),
    region('BY-HM-MSQ-PE', '五一区', 'Pervomaysky', 'Первомайский'),
    region('BY-HM-MSQ-S', '苏维埃区', 'Sovetsky', 'Советский'),
    region('BY-HM-MSQ-Z', '工厂区', 'Zavodsky', 'Заводской')),

  region('BY-BR', '布列斯特州', 'Brest Region', 'Брестская область',
    region('BY-BR-BQT', '布列斯特', 'Brest', 'Брест'),
    region('BY-BR-BAR', '巴拉诺维奇', 'Baranovichi', 'Барановичи'),
    region('BY-BR-PIN', '平斯克', 'Pinsk', 'Пинск')),
  region('BY-HO', '戈梅利州', 'Gomel Region', 'Гомельская область',
    region('BY-HO-GME', '戈梅利', 'Gomel', 'Гомель'),
    region('BY-HO-MOZ', '莫济里', 'Mozyr', 'Мозырь')),
  region('BY-HR', '格罗德诺州', 'Grodno Region', 'Гродненская область',
    region('BY-HR-GNA', '格罗德诺', 'Grodno', 'Гродно'),
    region('BY-HR-LID', '利达', 'Lida', 'Лида')),
  region('BY-MA', '莫吉廖夫州', 'Mogilev Region', 'Могилёвская область',
    region('BY-MA-MVQ', '莫吉廖夫', 'Mogilev', 'Могилёв'),
    region('BY-MA-BOB', '博布鲁伊斯克', 'Bobruisk', 'Бобруйск')),
  // Its capital is a region of its own.
  region('BY-MI', '明斯克州', 'Minsk Region', 'Минская область',
    region('BY-MI-BOR', '鲍里索夫', 'Borisov', 'Борисов'),
    region('BY-MI-SOL', '索利戈尔斯克', 'Soligorsk', 'Солигорск')),
  region('BY-VI', '维捷布斯克州', 'Vitebsk Region', 'Витебская область',
    region('BY-VI-VTB', '维捷布斯克', 'Vitebsk', 'Витебск'),
    region('BY-VI-NVP', '新波洛茨克', 'Novopolotsk', 'Новополоцк'),
    region('BY-VI-ORS', '奥尔沙', 'Orsha', 'Орша')))
