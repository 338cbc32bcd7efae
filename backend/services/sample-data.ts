import { texts, type Texts } from '../core/texts'

export interface ServiceSeed {
  categoryId: number
  title: Texts
  description: Texts
  price: number
  /** The dealers who sell it. */
  dealers: number[]
}

export const SERVICES: ServiceSeed[] = [
  {
    categoryId: 411,
    title: texts('整车 168 项检测', 'Full inspection, 168 points', 'Полная проверка, 168 пунктов'),
    description: texts(
      '第三方检测师上门检测，含漆膜、底盘、电控与路试，24 小时内出具中英俄三语报告。',
      'An independent inspector checks paint, underside, electronics and the drive itself. The report comes within 24 hours, in Chinese, English and Russian.',
      'Независимый эксперт проверит краску, днище, электронику и ходовые качества. Отчёт на трёх языках — в течение суток.',
    ),
    price: 680,
    dealers: [1, 3, 4, 8, 13, 20],
  },
  {
    categoryId: 412,
    title: texts('动力电池健康检测', 'Battery health check', 'Проверка тяговой батареи'),
    description: texts(
      '读取电池容量、压差与充电记录，出具健康度证书。',
      'Capacity, cell balance and charging history are read out, and you get a certificate of the battery’s health.',
      'Считываем ёмкость, разброс ячеек и историю зарядок, выдаём сертификат состояния батареи.',
    ),
    price: 380,
    dealers: [1, 10, 21],
  },
  {
    categoryId: 402,
    title: texts(
      '出口文件全套代办',
      'Export papers, complete',
      'Полный пакет экспортных документов',
    ),
    description: texts(
      '含出口许可证、注销证明、报关单与原产地证，三个工作日办妥。',
      'Export licence, deregistration, customs declaration and certificate of origin, ready within three working days.',
      'Экспортная лицензия, снятие с учёта, декларация и сертификат происхождения за три рабочих дня.',
    ),
    price: 1200,
    dealers: [2, 5, 6, 9, 12, 16],
  },
  {
    categoryId: 403,
    title: texts('国内板车运输至港口', 'Car carrier to the port', 'Автовоз до порта'),
    description: texts(
      '全国主要城市至宁波、上海、天津、广州港，含运输保险。',
      'From any larger city to Ningbo, Shanghai, Tianjin or Guangzhou, insured on the way.',
      'Из любого крупного города в Нинбо, Шанхай, Тяньцзинь или Гуанчжоу, со страховкой.',
    ),
    price: 2400,
    dealers: [3, 6, 11, 14],
  },
  {
    categoryId: 404,
    title: texts(
      '车机语言切换与 App 安装',
      'Display in English or Russian',
      'Русификация мультимедиа',
    ),
    description: texts(
      '切换车机系统语言，安装导航与常用应用，保留原厂升级。',
      'We set the car’s display to your language and install maps and apps. Maker’s updates keep working.',
      'Переведём интерфейс, установим карты и приложения. Заводские обновления сохранятся.',
    ),
    price: 950,
    dealers: [1, 7, 8, 20],
  },
  {
    categoryId: 404,
    title: texts(
      '冬季套装：预热器与四季胎',
      'Winter kit: heater and tyres',
      'Зимний пакет: предпусковой подогрев и шины',
    ),
    description: texts(
      '加装燃油或电动预热器，更换四季轮胎，发运前完成。',
      'A fuel or electric pre-heater and all-season tyres, fitted before the car ships.',
      'Установим топливный или электрический подогреватель и всесезонные шины до отправки.',
    ),
    price: 3800,
    dealers: [8, 17],
  },
]
