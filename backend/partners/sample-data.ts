/*
 * Supplies the partner firms and, for every kind of service, a sentence that praises it. When
 * sample data is made, each firm becomes one row, and its introduction gets the sentences of its
 * services in the order listed there. A service code used by a firm must have an entry in
 * STRENGTHS, because the lookup is not checked. The position of a firm decides its id and other
 * made-up details, so a new one disturbs least at the end. The partner tests need the Vladivostok
 * firm to stay first and each service to be offered by at least two firms.
 */
import { texts, type Texts } from '../core/texts'

/**
 * The fields are read by position, and address, contact and phone are all strings, so the compiler
 * would not notice if two of them were swapped. Latitude comes before longitude, and a latitude of
 * 0 also takes away the logo: the firm at [0, 0] has index 45, which would otherwise give it one,
 * as 45 % 6 is 3. The phone number must include its country code, since its digits also make the
 * WhatsApp number. The name, the address and the city of the region are what a keyword can find.
 */
export type PartnerSeed = [
  name: string,
  /** The code of its city or district. */
  region: string,
  /** Where it lies; 0 for a firm that receives nobody. */
  at: [latitude: number, longitude: number],
  address: string,
  services: string[],
  since: number,
  contact: string,
  phone: string,
]

// prettier-ignore
/** Firms abroad that look after exported cars. */
export const PARTNERS: PartnerSeed[] = [
  ['ТехЦентр «Восход»', 'RU-PRI-VVO-1', [43.1402, 131.9113], 'ул. Бородинская, 46', ['repair', 'maintenance', 'inspection'], 2009, 'Антон Рябов', '+7 423 200-14-01'],
  ['ДВ Таможенный представитель', 'RU-PRI-VVO-2', [43.1139, 131.8823], 'ул. Алеутская, 45А, офис 510', ['customs', 'certification'], 2006, 'Ирина Шульга', '+7 423 200-14-02'],
  ['Приморская лаборатория СБКТС', 'RU-PRI-USS', [43.7972, 131.9518], 'ул. Топоркова, 12', ['certification', 'inspection'], 2014, 'Олег Каменев', '+7 4234 20-14-03'],
  ['Шинный двор «Якорь»', 'RU-PRI-VVO-1', [43.1581, 131.9302], 'пр-т 100-летия Владивостока, 155', ['tire'], 2012, 'Денис Го', '+7 423 200-14-04'],
  ['Chery & Geely Сервис Москва', 'RU-MOW-MOW-S', [55.6223, 37.6081], 'Варшавское шоссе, 170Г', ['repair', 'maintenance', 'parts'], 2015, 'Максим Орлов', '+7 495 200-14-05'],
  ['Гибрид-Мастер', 'RU-MOW-MOW-C', [55.7712, 37.5953], 'ул. Лесная, 20, стр. 3', ['repair', 'inspection'], 2018, 'Юлия Савина', '+7 495 200-14-06'],
  ['Кузовной цех №1', 'RU-MOW-MOW-S', [55.6105, 37.6524], 'ул. Подольских Курсантов, 4', ['body_paint'], 2008, 'Руслан Амиров', '+7 495 200-14-07'],
  ['Балтийский автоброкер', 'RU-SPE-LED-K', [59.8792, 30.2606], 'Двинская ул., 10, к. 2', ['customs', 'certification'], 2010, 'Светлана Ильина', '+7 812 200-14-08'],
  ['Невские запчасти', 'RU-SPE-LED-K', [59.8621, 30.2489], 'пр-т Стачек, 106', ['parts', 'tire'], 2013, 'Пётр Лавров', '+7 812 200-14-09'],
  ['Урал Электрокар', 'RU-SVE-SVX-V', [56.8431, 60.5602], 'ул. Металлургов, 87', ['repair', 'inspection', 'maintenance'], 2019, 'Артём Бажов', '+7 343 200-14-10'],
  ['Сибирский техосмотр', 'RU-NVS-OVB-O', [55.0142, 82.9711], 'ул. Никитина, 20', ['inspection', 'certification'], 2011, 'Галина Чернова', '+7 383 200-14-11'],
  ['Малярка «Обь»', 'RU-NVS-OVB-O', [55.0205, 82.9903], 'ул. Большевистская, 131', ['body_paint', 'repair'], 2016, 'Кирилл Дёмин', '+7 383 200-14-12'],
  ['Новоросс Порт Сервис', 'RU-KDA-NOI', [44.7239, 37.7687], 'ул. Портовая, 14', ['customs', 'other'], 2007, 'Эдуард Саркисян', '+7 8617 20-14-13'],
  ['Екб Шина', 'RU-SVE-SVX-V', [56.8312, 60.5498], 'ул. Репина, 95', ['tire', 'maintenance'], 2017, 'Никита Зуев', '+7 343 200-14-14'],

  ['Almaty Auto Lab', 'KZ-ALA-ALA-B', [43.2185, 76.9277], 'ул. Тимирязева, 42', ['inspection', 'repair'], 2013, 'Ержан Омаров', '+7 727 200-15-01'],
  ['Алатау Кузов', 'KZ-ALA-ALA-M', [43.2442, 76.9683], 'пр. Достык, 240', ['body_paint'], 2010, 'Виктор Пак', '+7 727 200-15-02'],
  ['Khorgos Customs Partner', 'KZ-ALA-ALA-B', [43.2321, 76.9104], 'ул. Сатпаева, 30А', ['customs', 'certification'], 2014, 'Айгерим Садыкова', '+7 727 200-15-03'],
  ['Qazaq Parts', 'KZ-ALA-ALA-M', [43.2598, 76.9571], 'ул. Гоголя, 111', ['parts'], 2016, 'Данияр Ахметов', '+7 727 200-15-04'],
  ['Astana EV Service', 'KZ-AST-AST-E', [51.1283, 71.4305], 'пр. Мәңгілік Ел, 55', ['repair', 'maintenance', 'inspection'], 2020, 'Мадина Ержанова', '+7 7172 20-15-05'],
  ['Степные шины', 'KZ-AST-AST-E', [51.1152, 71.4412], 'ул. Сыганак, 18', ['tire'], 2012, 'Сергей Ли', '+7 7172 20-15-06'],
  ['Nomad Full Service', 'KZ-AST-AST-E', [51.1391, 71.4098], 'ул. Достык, 13', ['maintenance', 'body_paint', 'other'], 2011, 'Алия Нурланова', '+7 7172 20-15-07'],

  ['Бишкек Авто Доктор', 'KG-FRU-L', [42.8645, 74.5698], 'ул. Л. Толстого, 17', ['repair', 'maintenance'], 2012, 'Бакыт Асанов', '+996 312 20-16-01'],
  ['Ала-Тоо Брокер', 'KG-FRU-L', [42.8752, 74.5901], 'пр. Чуй, 149', ['customs'], 2009, 'Нургуль Токтомамбетова', '+996 312 20-16-02'],
  ['Ош Моторс', 'KG-OSS', [40.5139, 72.8161], 'ул. Курманжан-Датка, 200', ['repair', 'tire', 'parts'], 2015, 'Улан Маматов', '+996 3222 0-16-03'],

  ['Toshkent Avto Servis', 'UZ-TK-TAS-Y', [41.3642, 69.2889], 'Amir Temur shoh ko‘chasi, 107B', ['repair', 'maintenance'], 2011, 'Jasur Karimov', '+998 71 200-17-01'],
  ['Silk Road Customs', 'UZ-TK-TAS-Y', [41.3501, 69.2853], 'Yunusobod 4, 12', ['customs', 'certification'], 2013, 'Dilnoza Rahimova', '+998 71 200-17-02'],
  ['BYD Ustaxona', 'UZ-TK-TAS-Y', [41.3718, 69.3001], 'Ahmad Donish ko‘chasi, 20A', ['repair', 'inspection', 'parts'], 2021, 'Sardor Aliyev', '+998 71 200-17-03'],
  ['Toshkent Kuzov', 'UZ-TK-TAS-Y', [41.3583, 69.2702], 'Bog‘ishamol ko‘chasi, 57', ['body_paint'], 2014, 'Rustam Yusupov', '+998 71 200-17-04'],

  ['Минск Гибрид Сервис', 'BY-HM-MSQ-Z', [53.8532, 27.6741], 'ул. Селицкого, 21', ['repair', 'inspection'], 2017, 'Алесь Ковалёв', '+375 17 200-18-01'],
  ['Белтаможконсульт', 'BY-HM-MSQ-Z', [53.8705, 27.6482], 'пр-т Партизанский, 95', ['customs', 'certification'], 2008, 'Наталья Гринько', '+375 17 200-18-02'],
  ['ШинМаркет Минск', 'BY-HM-MSQ-Z', [53.8641, 27.6613], 'ул. Ванеева, 48', ['tire', 'maintenance'], 2013, 'Дмитрий Сак', '+375 17 200-18-03'],

  ['Tbilisi Motor House', 'GE-TB-TBS', [41.7225, 44.7925], '48 Tsereteli Avenue', ['repair', 'maintenance', 'parts'], 2012, 'Levan Beridze', '+995 32 220-19-01'],
  ['Poti Port Brokers', 'GE-SZ-PTI', [42.1549, 41.6571], '52 David Agmashenebeli Street', ['customs'], 2010, 'Tamar Kvaratskhelia', '+995 493 22-19-02'],
  ['Rustavi Road Paint', 'GE-TB-TBS', [41.6938, 44.8015], '7 Ketevan Dedopali Avenue', ['body_paint', 'other'], 2015, 'Irakli Lomidze', '+995 32 220-19-03'],

  ['Gulf EV Care', 'AE-DU-DXB-J', [25.0118, 55.0611], 'Jebel Ali Industrial 1, Street 8', ['repair', 'inspection', 'maintenance'], 2018, 'Yusuf Rahman', '+971 4 200 2001'],
  ['Free Zone Clearing Co.', 'AE-DU-DXB-J', [24.9857, 55.0893], 'JAFZA South, Gate 4', ['customs', 'certification'], 2007, 'Aisha Al Suwaidi', '+971 4 200 2002'],
  ['Desert Tyres', 'AE-SH-SHJ', [25.3285, 55.4012], 'Industrial Area 10, Sharjah', ['tire'], 2011, 'Imran Sheikh', '+971 6 200 2003'],
  ['Sharjah Spare Parts Hub', 'AE-SH-SHJ', [25.3198, 55.4127], 'Industrial Area 5, Sharjah', ['parts', 'body_paint'], 2009, 'Naveed Khan', '+971 6 200 2004'],
  ['Marina Auto Spa', 'AE-DU-DXB', [25.0772, 55.1398], 'Al Marsa Street, Dubai', ['body_paint', 'other'], 2016, 'Layla Haddad', '+971 4 200 2005'],

  ['Jeddah Motors Clinic', 'SA-02-JED', [21.5106, 39.1746], 'King Abdulaziz Road', ['repair', 'maintenance'], 2010, 'Fahad Al Zahrani', '+966 12 200 2101'],
  ['Red Sea Clearance', 'SA-02-JED', [21.4812, 39.1698], 'Islamic Port Road', ['customs', 'certification'], 2008, 'Sami Bakr', '+966 12 200 2102'],
  ['Riyadh Hybrid Works', 'SA-01-RUH', [24.6981, 46.7218], 'Al Kharj Road', ['repair', 'inspection', 'parts'], 2019, 'Huda Al Otaibi', '+966 11 200 2103'],

  ['Bakı Avto Mərkəz', 'AZ-BA-BAK', [40.4018, 49.8732], 'Heydər Əliyev prospekti, 103', ['repair', 'maintenance', 'tire'], 2012, 'Elçin Məmmədov', '+994 12 200 22 01'],
  ['Caspian Brokers', 'AZ-BA-BAK', [40.3702, 49.8411], 'Neftçilər prospekti, 153', ['customs'], 2011, 'Nigar Həsənova', '+994 12 200 22 02'],

  ['Ulaanbaatar 4×4', 'MN-1-ULN', [47.9105, 106.8821], 'Энх тайваны өргөн чөлөө, 46', ['repair', 'tire', 'parts'], 2013, 'Бат-Эрдэнэ Д.', '+976 11 20 2301'],
  ['Гааль Партнер', 'MN-1-ULN', [0, 0], 'Сүхбаатар дүүрэг, 8-р хороо', ['customs', 'certification'], 2015, 'Сарангэрэл Б.', '+976 11 20 2302'],
  ['Alexandria Car Care', 'EG-ALX-ALY', [31.2057, 29.9245], '14 El Horreya Road', ['repair', 'body_paint', 'inspection'], 2014, 'Karim Mansour', '+20 3 200 2401'],
  ['Taller Pacífico', 'MX-COL-ZLO', [19.0891, -104.2954], 'Blvd. Miguel de la Madrid 1180', ['repair', 'maintenance', 'customs'], 2016, 'Lucía Herrera', '+52 314 200 2501'],
]

/** A sentence for what a firm does best. */
export const STRENGTHS: Record<string, Texts> = {
  repair: texts(
    '技师熟悉中国品牌的混动与电控系统，常用诊断设备齐全。',
    'Its mechanics know the hybrids and electronics of Chinese makers and have the tools to read them.',
    'Мастера знают гибриды и электронику китайских марок, диагностическое оборудование есть.',
  ),
  maintenance: texts(
    '按厂家手册保养，每次都有带照片的记录。',
    'Services follow the maker’s book, each with a record in pictures.',
    'ТО по регламенту завода, каждый раз с фотоотчётом.',
  ),
  body_paint: texts(
    '电脑调色，小面积修补当天可取。',
    'Paint is mixed by computer, and a small repair is ready the same day.',
    'Краску подбирают на компьютере, мелкий ремонт готов в тот же день.',
  ),
  inspection: texts(
    '可上门验车，报告支持英语和俄语。',
    'Inspectors come to the car, and reports are in English and Russian.',
    'Осмотр с выездом, отчёт на русском и английском.',
  ),
  tire: texts(
    '四季轮胎有现货，可代为保管换下的一套。',
    'Tires for every season in stock, and your other set is stored.',
    'Шины на любой сезон в наличии, второй комплект примут на хранение.',
  ),
  parts: texts(
    '常用件现货，其余随下一批整车从中国发来。',
    'Common parts are in stock, the rest comes from China with the next cars.',
    'Ходовые детали на складе, остальное едет из Китая со следующей партией машин.',
  ),
  customs: texts(
    '从申报到放行全程代办，费用提前书面报价。',
    'They see a car through customs from declaration to release, for a price given in writing.',
    'Проводят машину через таможню от декларации до выпуска, цену называют письменно заранее.',
  ),
  certification: texts(
    '协助取得合格证明并完成上牌。',
    'They get the certificates and the license plates.',
    'Помогут с сертификатами и постановкой на учёт.',
  ),
  other: texts(
    '还提供清洗、贴膜和临时停放。',
    'Cleaning, films and short-term parking as well.',
    'А ещё мойка, плёнка и временная стоянка.',
  ),
}
