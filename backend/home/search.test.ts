/*
 * Checks that a search understands cars as people write them, in three languages, with slips and
 * in other alphabets. A table pairs spellings with filters, and each spelling must find the very
 * cars that the filters find, so no result is written out by hand. The last test spoils the stored
 * search texts and expects the renewal to bring them back.
 */
import { expect, test } from 'vitest'
import type { NewCarSpuQuery } from '../../src/api/new-cars'
import type { UsedCarListQuery } from '../../src/api/used-cars'
import { searchText } from '../core/texts'
import { renewSearchTexts } from '../renew-search'
import { startWorld } from '../testing/world'

/** What people type, with the filters that find the same cars. */
const TYPED: [keywords: string[], filters: (NewCarSpuQuery & UsedCarListQuery)[]][] = [
  [['理想L7', '理想 l7', 'liautol7', 'лисян л7', 'ли авто л7'], [{ seriesId: 1301 }]],
  [['理想l7max', 'LiAutoL7Max'], [{ modelId: 13012 }]],
  [['坦克300', 'tank300', 'Tank-300', 'Танк300', 'танк-300'], [{ seriesId: 1501 }]],
  [['зикр001', 'zekr 001'], [{ seriesId: 2001 }]],
  [['хавал-н6', 'хавалн6'], [{ seriesId: 901 }]],
  [['E300', '奔驰E级', 'мерседес е300', 'Мерседес-Бенц Е-класс'], [{ seriesId: 1401 }]],
  [['CRV', 'honda cr v', '本田crv', 'CR–V', 'honda. cr-v'], [{ seriesId: 1101 }]],
  [['БМВ Х3', 'bmw x3'], [{ seriesId: 202 }]],
  [['宝马3系', '宝马325'], [{ seriesId: 201 }]],
  [['ауди а6', '奥迪A6L'], [{ seriesId: 101 }]],
  [['тойота королла', 'corola', 'Toyta Corolla', 'used corolla'], [{ seriesId: 1601 }]],
  [['corolla 1.6L', 'королла 1,6 л', '卡罗拉1.6升'], [{ modelId: 16011 }]],
  [['honda crv 1.5 l'], [{ seriesId: 1101 }]],
  [['монжаро', 'монджаро', '吉利星越L'], [{ seriesId: 701 }]],
  [['mersedes', 'Mersedes-Bens', 'мерсадес'], [{ brandId: 14 }]],
  [['тиго'], [{ seriesId: 501 }]],
  [['han', '汉', 'хань', 'бид хань', '请问有比亚迪汉吗'], [{ seriesId: 303 }]],
  [
    ['джили атлас есть?', 'dzhili atlas', 'is the geely atlas still available?'],
    [{ seriesId: 702 }],
  ],
  [['Mercedes E class', 'мерседес е класса'], [{ seriesId: 1401 }]],
  [['ли ауто', 'ли авто', 'лиавто'], [{ brandId: 13 }]],
  [['比亚迪宋', 'BYD宋', 'BYD宋PLUS'], [{ seriesId: 301 }]],
  [['ＢＹＤ', '«BYD»!', '比亚迪汽车', 'BYD车', '比亚迪。', 'автомобиль бид'], [{ brandId: 3 }]],
  [['внедорожники', 'SUVs', '越野车'], [{ bodyStructure: 'SUV' }]],
  [['белое авто', 'belyi avtomobil', '白色二手车'], [{ colorExterior: 'White' }]],
  [['белая тойота', '白色丰田'], [{ brandId: 16, colorExterior: 'White' }]],
  [['grey bmw', 'gray bmw', 'серый бмв'], [{ brandId: 2, colorExterior: 'Grey' }]],
  [['awd', '4x4', '4×4', '4х4', 'полноприводные', 'all-wheel drive'], [{ driveType: 'AWD' }]],
  [['automatic transmission', 'коробка автомат', '自动变速箱'], [{ gearboxType: 'Automatic' }]],
  [['manual gearbox', 'на механике', 'МКПП'], [{ gearboxType: 'Manual' }]],
  [['EV', 'электромобили', '电动车', '电动汽车', 'electric cars'], [{ energyType: 'Electric' }]],
  [['full electric', 'electric vehicle'], [{ energyType: 'Electric' }]],
  [
    ['混动', 'hybrids', 'гибрид', 'gibridy'],
    [{ energyType: 'Hybrid' }, { energyType: 'Plug-in hybrid' }, { energyType: 'Range extender' }],
  ],
  [
    ['2022款', '2022年', '2022 г.', '22款', '2022 года выпуска', '2022 model', 'авто 2022', '٢٠٢٢'],
    [{ yearMin: 2022, yearMax: 2022 }],
  ],
  [['2021 года', '2021 год,', '2021 г. в.'], [{ yearMin: 2021, yearMax: 2021 }]],
  [['BYD, 2022', '2022款比亚迪', '比亚迪2022款'], [{ brandId: 3, yearMin: 2022, yearMax: 2022 }]],
  // What differs by a sign is another car.
  [['宝马5系', '奔驰C级', 'L6', 'H60', 'lsh9', ',', '、', '.', '-', 'cars'], []],
  [['Tang', '2022 Model Y', 'BMW 5 series', 'мерседес с-класс', '比亚迪唐'], []],
  // A word that nobody knows may be a car that is not there.
  [['Ferrari red', 'golf white', 'есть ли белая камри?', '白色的特斯拉'], []],
]

/**
 * Without a comparer the ids are sorted as text, 1001 before 201. That is enough here, as both
 * sides of a comparison are sorted the same way.
 */
const idsOf = ({ list }: { list: { id: number }[] }) => list.map(({ id }) => id).sort()

test('a search finds used cars, new cars and suggestions however people write them', async () => {
  const { guest } = await startWorld()
  // The page is made large so that the whole result fits on it; ids cut off by paging would make
  // equal results look different.
  const used = async (query: UsedCarListQuery) =>
    idsOf(await guest('GET /common/vehicles', { ...query, pageSize: 200 }))
  const brandNew = async (query: NewCarSpuQuery) =>
    idsOf(await guest('GET /common/vehicles/new', { ...query, pageSize: 200 }))

  for (const [keywords, filters] of TYPED) {
    // Several filters are alternatives and their results are joined, as for the three kinds of
    // hybrid. Duplicates are not removed, so the alternatives must not overlap. A row without
    // filters gives an empty list: its keywords have to find nothing.
    const cars = (await Promise.all(filters.map(used))).flat().sort()
    // A new car has neither a year nor a single colour to filter by.
    const hasBoth = !filters.some(({ yearMin, colorExterior }) => yearMin || colorExterior)
    // Rows that filter by year or colour give false here, and the check of new cars below is left
    // out. A row without filters gives an empty array, which counts as true, so its keywords must
    // find no new cars either.
    const newCars = hasBoth && (await Promise.all(filters.map(brandNew))).flat().sort()
    for (const keyword of keywords) {
      expect(await used({ keyword }), keyword).toEqual(cars)
      const { groups } = await guest('GET /common/search', { keyword, pageSize: 200 })
      if (newCars) expect(idsOf(groups!.newCar!), keyword).toEqual(newCars)
      const { vehicles } = await guest('GET /common/search/suggest', { keyword })
      const suggested = vehicles.filter(({ type }) => type === 'usedCar')
      // At most five used cars are suggested: 12 matches give 5, and 3 give 3.
      expect(suggested.length, keyword).toBe(Math.min(cars.length, 5))
    }
  }
  // The keyword is the brand with the Chinese word for car after it. That word must neither hide
  // the brand nor bring in others.
  const { brands } = await guest('GET /common/search/suggest', { keyword: '比亚迪汽车' })
  expect(idsOf({ list: brands })).toEqual([3])
  // No VIN begins a search for one letter.
  expect((await used({ keyword: 'L' })).length).toBeLessThan((await used({})).length)
})

test('a kept state is searched by the rules of today', async () => {
  const { backend } = await startWorld()
  const textsOf = (table: string) => backend.db.all(`select id, search from ${table}`)
  const tables = ['vehicles', 'dealers', 'partners', 'posts']
  // Gives the posts a known text that has passed through searchText, with a dash and a question
  // mark in its source, before the state to return to is noted.
  backend.db.run('update posts set search = :text', { text: searchText('Diesel — or not?') })
  // Has to be read before the texts are spoiled below, as it is what the renewal is measured
  // against.
  const today = tables.map(textsOf)
  // Turns the stored texts to capitals and each A into its full-width form, so that they no longer
  // follow the rules but still hold their words.
  for (const table of tables)
    backend.db.run(`update ${table} set search = replace(upper(search), 'A', 'Ａ')`)
  // The vehicles lose their own words altogether, so the renewal cannot just tidy the old text: it
  // has to build theirs from the rest of the data.
  backend.db.run("update vehicles set search = 'байд'")
  renewSearchTexts(backend)
  expect(tables.map(textsOf)).toEqual(today)
})
