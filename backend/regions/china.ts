import { areaList } from '@vant/area-data'
import { texts, type Texts } from '../core/texts'
import { namesOf } from './chinese-names'
import { region, type RegionSeed } from './region-seed'

// prettier-ignore
/** The provinces, each by the first digits of its official number. */
const PROVINCES: Record<string, [code: string, names: Texts]> = {
  11: ['CN-BJ', texts('北京', 'Beijing', 'Пекин')],
  12: ['CN-TJ', texts('天津', 'Tianjin', 'Тяньцзинь')],
  13: ['CN-HE', texts('河北', 'Hebei', 'Хэбэй')],
  14: ['CN-SX', texts('山西', 'Shanxi', 'Шаньси')],
  15: ['CN-NM', texts('内蒙古', 'Inner Mongolia', 'Внутренняя Монголия')],
  21: ['CN-LN', texts('辽宁', 'Liaoning', 'Ляонин')],
  22: ['CN-JL', texts('吉林', 'Jilin', 'Гирин')],
  23: ['CN-HL', texts('黑龙江', 'Heilongjiang', 'Хэйлунцзян')],
  31: ['CN-SH', texts('上海', 'Shanghai', 'Шанхай')],
  32: ['CN-JS', texts('江苏', 'Jiangsu', 'Цзянсу')],
  33: ['CN-ZJ', texts('浙江', 'Zhejiang', 'Чжэцзян')],
  34: ['CN-AH', texts('安徽', 'Anhui', 'Аньхой')],
  35: ['CN-FJ', texts('福建', 'Fujian', 'Фуцзянь')],
  36: ['CN-JX', texts('江西', 'Jiangxi', 'Цзянси')],
  37: ['CN-SD', texts('山东', 'Shandong', 'Шаньдун')],
  41: ['CN-HA', texts('河南', 'Henan', 'Хэнань')],
  42: ['CN-HB', texts('湖北', 'Hubei', 'Хубэй')],
  43: ['CN-HN', texts('湖南', 'Hunan', 'Хунань')],
  44: ['CN-GD', texts('广东', 'Guangdong', 'Гуандун')],
  45: ['CN-GX', texts('广西', 'Guangxi', 'Гуанси')],
  46: ['CN-HI', texts('海南', 'Hainan', 'Хайнань')],
  50: ['CN-CQ', texts('重庆', 'Chongqing', 'Чунцин')],
  51: ['CN-SC', texts('四川', 'Sichuan', 'Сычуань')],
  52: ['CN-GZ', texts('贵州', 'Guizhou', 'Гуйчжоу')],
  53: ['CN-YN', texts('云南', 'Yunnan', 'Юньнань')],
  54: ['CN-XZ', texts('西藏', 'Tibet', 'Тибет')],
  61: ['CN-SN', texts('陕西', 'Shaanxi', 'Шэньси')],
  62: ['CN-GS', texts('甘肃', 'Gansu', 'Ганьсу')],
  63: ['CN-QH', texts('青海', 'Qinghai', 'Цинхай')],
  64: ['CN-NX', texts('宁夏', 'Ningxia', 'Нинся')],
  65: ['CN-XJ', texts('新疆', 'Xinjiang', 'Синьцзян')],
  71: ['CN-TW', texts('台湾', 'Taiwan', 'Тайвань')],
  81: ['CN-HK', texts('香港', 'Hong Kong', 'Гонконг')],
  82: ['CN-MO', texts('澳门', 'Macao', 'Макао')],
}

// prettier-ignore
/** Those by which places are stored, with the districts that come first: people of the trade live there. */
const STORED_CITIES: Record<string, RegionSeed[]> = {
  'CN-ZJ': [
    region('CN-ZJ-HZ', '杭州', 'Hangzhou', 'Ханчжоу',
      region('CN-ZJ-HZ-YH', '余杭区', 'Yuhang', 'Юйхан'),
      region('CN-ZJ-HZ-XS', '萧山区', 'Xiaoshan', 'Сяошань'),
      region('CN-ZJ-HZ-BJ', '滨江区', 'Binjiang', 'Биньцзян'),
      region('CN-ZJ-HZ-XH', '西湖区', 'Xihu', 'Сиху'),
      region('CN-ZJ-HZ-GS', '拱墅区', 'Gongshu', 'Гуншу'),
      region('CN-ZJ-HZ-SC', '上城区', 'Shangcheng', 'Шанчэн'),
      region('CN-ZJ-HZ-LP', '临平区', 'Linping', 'Линьпин'),
      region('CN-ZJ-HZ-QT', '钱塘区', 'Qiantang', 'Цяньтан')),
    region('CN-ZJ-NB', '宁波', 'Ningbo', 'Нинбо',
      region('CN-ZJ-NB-BL', '北仑区', 'Beilun', 'Бэйлунь'),
      region('CN-ZJ-NB-YZ', '鄞州区', 'Yinzhou', 'Иньчжоу')),
    region('CN-ZJ-YW', '义乌', 'Yiwu', 'Иу'),
  ],
  'CN-SH': [
    region('CN-SH-SH', '上海', 'Shanghai', 'Шанхай',
      region('CN-SH-SH-PD', '浦东新区', 'Pudong', 'Пудун'),
      region('CN-SH-SH-JD', '嘉定区', 'Jiading', 'Цзядин')),
  ],
  'CN-GD': [
    region('CN-GD-GZ', '广州', 'Guangzhou', 'Гуанчжоу',
      region('CN-GD-GZ-NS', '南沙区', 'Nansha', 'Наньша'),
      region('CN-GD-GZ-BY', '白云区', 'Baiyun', 'Байюнь')),
    region('CN-GD-SZ', '深圳', 'Shenzhen', 'Шэньчжэнь',
      region('CN-GD-SZ-NS', '南山区', 'Nanshan', 'Наньшань'),
      region('CN-GD-SZ-LG', '龙岗区', 'Longgang', 'Лунган')),
    region('CN-GD-FS', '佛山', 'Foshan', 'Фошань',
      region('CN-GD-FS-SD', '顺德区', 'Shunde', 'Шуньдэ')),
  ],
  'CN-JS': [
    region('CN-JS-SZ', '苏州', 'Suzhou', 'Сучжоу',
      region('CN-JS-SZ-WZ', '吴中区', 'Wuzhong', 'Учжун')),
    region('CN-JS-NJ', '南京', 'Nanjing', 'Нанкин',
      region('CN-JS-NJ-JN', '江宁区', 'Jiangning', 'Цзяннин')),
  ],
  'CN-SD': [
    region('CN-SD-QD', '青岛', 'Qingdao', 'Циндао',
      region('CN-SD-QD-HD', '黄岛区', 'Huangdao', 'Хуандао')),
    region('CN-SD-JN', '济南', 'Jinan', 'Цзинань',
      region('CN-SD-JN-LX', '历下区', 'Lixia', 'Лися')),
  ],
  'CN-SC': [
    region('CN-SC-CD', '成都', 'Chengdu', 'Чэнду',
      region('CN-SC-CD-LQ', '龙泉驿区', 'Longquanyi', 'Лунцюаньи'),
      region('CN-SC-CD-QB', '青白江区', 'Qingbaijiang', 'Цинбайцзян')),
  ],
  'CN-CQ': [
    region('CN-CQ-CQ', '重庆', 'Chongqing', 'Чунцин',
      region('CN-CQ-CQ-YB', '渝北区', 'Yubei', 'Юйбэй')),
  ],
  'CN-SN': [
    region('CN-SN-XA', '西安', 'Xi’an', 'Сиань',
      region('CN-SN-XA-BQ', '灞桥区', 'Baqiao', 'Бацяо')),
  ],
  'CN-TJ': [
    region('CN-TJ-TJ', '天津', 'Tianjin', 'Тяньцзинь',
      region('CN-TJ-TJ-BH', '滨海新区', 'Binhai', 'Биньхай')),
  ],
  'CN-HL': [
    region('CN-HL-SF', '绥芬河', 'Suifenhe', 'Суйфэньхэ'),
  ],
  'CN-XJ': [
    region('CN-XJ-KH', '霍尔果斯', 'Khorgos', 'Хоргос'),
    region('CN-XJ-UR', '乌鲁木齐', 'Urumqi', 'Урумчи',
      region('CN-XJ-UR-XS', '新市区', 'Xinshi', 'Синьши')),
  ],
}

const within = (
  list: Record<string, string>,
  start: string,
): [number: string, official: string][] =>
  Object.entries(list).filter(([number]) => number.startsWith(start))

/** Some zones for industry stand there twice, first by their long name. */
const isDouble = (number: string) => number.endsWith('71')

/** A stored city with all of its districts, if it has any. */
function withDistricts(city: RegionSeed, number: string): RegionSeed {
  if (!city.children.length) return city
  const stored = city.children.map(({ names }) => names.zh)
  const others = within(areaList.county_list, number.slice(0, 4))
    .filter(([county, official]) => !isDouble(county) && !stored.includes(official))
    .map(([county, official]) => {
      const { en, ru } = namesOf(official.replace(/(?<!高)新区$|区$/, ''))
      return region(`${city.code}-${county}`, official, en, ru)
    })
  return { ...city, children: [...city.children, ...others] }
}

/** The official numbers and names of cities, and of the counties that no city governs. */
function officialCities(province: string): [number: string, official: string][] {
  return within(areaList.city_list, province).flatMap(([number, official]) => {
    if (official.includes('直辖县')) return within(areaList.county_list, number.slice(0, 4))
    // The counties of a city that is a province of its own.
    return official === '县' ? [] : [[number, official] as [string, string]]
  })
}

/** All provinces of China with their cities. */
export const CHINESE_PROVINCES: RegionSeed[] = Object.entries(PROVINCES).map(
  ([number, [code, names]]) => {
    const cities = new Map((STORED_CITIES[code] ?? []).map((city) => [city.names.zh, city]))
    for (const [city, official] of officialCities(number)) {
      const cityNames = namesOf(official)
      const stored = cities.get(cityNames.zh)
      cities.set(
        cityNames.zh,
        stored
          ? withDistricts(stored, city)
          : { code: `${code}-${city}`, names: cityNames, children: [] },
      )
    }
    return { code, names, children: [...cities.values()] }
  },
)
