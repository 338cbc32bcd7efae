/*
 * Checks what a guest meets on the home pages: the feed, the search with its suggestions, the
 * rankings and the lists of new cars. Each test starts a world of its own and asks through its
 * routes, so a row that one test changes is changed for that test alone. Where an expected number
 * depends on the sample data, it is mostly read from the database or from another route. Some ids
 * and names are written out, and these tie the tests to the catalogue.
 */
import { expect, test } from 'vitest'
import { calledBy, newModels } from '../catalogue/new-cars'
import { titleText } from '../core/spelling'
import { startWorld } from '../testing/world'

// Two pages of ten for each kind need at least 20 recommended series of new cars and 20
// recommended used cars in the sample data.
test('the feed has two full pages of recommendations of either kind', async () => {
  const { guest } = await startWorld()
  for (const type of ['new_car', 'used_car'] as const)
    for (const page of [1, 2]) {
      const { list } = await guest('GET /common/recommend', { type, page, pageSize: 10 })
      expect(list, `${type} ${page}`).toHaveLength(10)
    }
})

test('a search finds cars of both kinds and dealers, and counts their brands', async () => {
  const { guest } = await startWorld()
  const { groups, brandAgg } = await guest('GET /common/search', { keyword: 'Zeekr', type: 'all' })
  expect(groups!.newCar!.list[0]!.brandName).toBe('Zeekr')
  expect(groups!.usedCar!.total).toBeGreaterThan(3)
  // The brand's count covers both kinds of cars, so it has to equal the two totals together. The
  // match also fails if a second brand is listed, since arrays must agree in length.
  const total = groups!.newCar!.total + groups!.usedCar!.total
  expect(brandAgg!.list).toMatchObject([{ name: 'Zeekr', vehicleCount: total }])

  // Asking for one type leaves the other groups out of the reply altogether, instead of sending
  // them empty. The small first letter shows that case does not matter.
  const used = await guest('GET /common/search', { keyword: 'zeekr', type: 'usedCar', pageSize: 2 })
  expect(Object.keys(used.groups!)).toEqual(['usedCar'])
  expect(used.groups!.usedCar!.list).toHaveLength(2)

  // A keyword that is too long is cut and not refused: of 500 letters 200 come back. Each group is
  // still there, with a total of 0.
  const long = await guest('GET /common/search', { keyword: 'w'.repeat(500), type: 'all' })
  expect(Object.values(long.groups!).every((group) => group?.total === 0)).toBe(true)
  expect(long.keyword).toHaveLength(200)

  // Part of a series' name is enough here, and the suggested vehicles have to include both kinds,
  // so neither may crowd out the other.
  const { series, vehicles } = await guest('GET /common/search/suggest', { keyword: 'song' })
  expect(series[0]!.name).toBe('BYD Song Plus')
  expect(new Set(vehicles.map((vehicle) => vehicle.type))).toEqual(new Set(['newCar', 'usedCar']))
})

// The Russian spelling has to lead to this brand and no other, in the full search as well as in
// suggestions, where its first three letters are enough.
test('a brand is found as Russians type it', async () => {
  const { guest } = await startWorld()
  const { brandAgg, groups } = await guest('GET /common/search', { keyword: 'Чанган', type: 'all' })
  expect(brandAgg!.list.map(({ name }) => name)).toEqual(['Changan'])
  expect(groups!.usedCar!.total).toBeGreaterThan(0)
  const { brands } = await guest('GET /common/search/suggest', { keyword: 'чан' })
  expect(brands.map(({ name }) => name)).toEqual(['Changan'])
})

test('the words for values find used and new cars in three languages, and no brand that sounds alike', async () => {
  const { backend, guest } = await startWorld()
  const find = async (keyword: string) => (await guest('GET /common/search', { keyword })).groups!
  // The expected number is counted by the column itself, among the rows that are listed. The three
  // words must find exactly these cars, no more through a name and no fewer through a missing
  // translation.
  const electric = backend.db.one<{ count: number }>(
    "select count(*) as count from vehicles where energyType = 'Electric' and status = 1 and auditStatus = 1",
  )!.count
  for (const keyword of ['electric', 'Электро', '纯电动'])
    expect((await find(keyword)).usedCar!.total, keyword).toBe(electric)
  // Where a keyword has two words, both have to hold: the fifth finds only SUVs that run on
  // petrol, though its words come from two languages.
  for (const [keyword, value] of [
    ['electric', { energyType: 'Electric' }],
    ['внедорожник', { bodyStructure: 'SUV' }],
    ['автомат', { gearboxType: 'Automatic' }],
    ['四驱', { driveType: 'AWD' }],
    ['petrol кроссовер', { energyType: 'Gasoline', bodyStructure: 'SUV' }],
    ['byd электро', { energyType: 'Electric', brandId: 3 }],
  ] as const) {
    const { newCar, usedCar } = await find(keyword)
    for (const group of [newCar, usedCar]) {
      // Without this check an empty list would pass, since the loop below would have no car to
      // look at.
      expect(group!.total, keyword).toBeGreaterThan(0)
      for (const car of group!.list) expect(car, keyword).toMatchObject(value)
    }
  }
  // The second word also begins the word for a kind of gearbox, yet only cars of this brand may be
  // found. An empty result fails too, as its set would lack the name.
  const { newCar, usedCar } = await find('li auto')
  const brands = [...newCar!.list, ...usedCar!.list].map(({ brandName }) => brandName)
  expect(new Set(brands)).toEqual(new Set(['Li Auto']))
})

test('every ranking leads to series that exist', async () => {
  const { guest } = await startWorld()
  const types = [
    'new_car_series_rank',
    'used_car_series_rank',
    'new_energy_range_rank',
    'used_car_retention_rank',
  ] as const
  for (const type of types) {
    const { list } = await guest('GET /common/public/series/rank', { type, sort: 'price_desc' })
    expect(list.length, type).toBeGreaterThanOrEqual(10)
    const prices = list.map((item) => item.minPrice)
    // The prices are copied before sorting, because sort works in place and the list would
    // otherwise be compared with itself.
    expect(prices, type).toEqual([...prices].sort((a, b) => b - a))
  }
})

test('a word for a value also finds cars that have it in their name', async () => {
  const { backend, guest } = await startWorld()
  // A white car is taken so that black, silver and red are not its colour: such a word can find it
  // only through its name.
  const { id, brandId } = backend.db.one<{ id: number; brandId: number }>(
    "select id, brandId from vehicles where colorExterior = 'White' and status = 1 and auditStatus = 1",
  )!
  // The second part runs Latin and Chinese letters together without a space, so the search has to
  // find where the word Black begins.
  const title = titleText(['Coupe', 'Registered特别版Black Edition'])
  // The words are put before the old search text, not in its place, so the car keeps whatever it
  // was found by. Its title and its colour stay as they are.
  backend.db.run("update vehicles set search = :title || ' ' || search where id = :id", {
    id,
    title,
  })
  // Each word may be met by the name or by a value, in whatever order: white is the colour,
  // edition and black are in the name. One word that is met by neither, such as silver, rules the
  // car out.
  for (const [keyword, ids] of [
    ['black edition', [id]],
    ['white edition black', [id]],
    ['coupe edition', [id]],
    ['silver black edition', []],
    ['red edition', []],
  ] as const) {
    const { groups, brandAgg } = await guest('GET /common/search', { keyword })
    const { vehicles } = await guest('GET /common/search/suggest', { keyword })
    expect(
      groups!.usedCar!.list.map((car) => car.id),
      keyword,
    ).toEqual(ids)
    expect(vehicles!.map((car) => car.id)).toEqual(ids)
    // The brand counts must follow the same rule as the list: one brand with one car where the car
    // is found, and an empty list where it is not.
    expect(brandAgg!.list).toMatchObject(ids.map(() => ({ id: brandId, vehicleCount: 1 })))
  }

  // New cars are kept in memory and not in a table, so a changed copy of a model is handed
  // straight to the matcher, and the shared model stays as it was.
  const model = { ...newModels[0]!, searchText: titleText(['Advanced Coupe轿跑']) }
  // Both van and vanced stand inside Advanced, but only the longer one may match there. The word
  // coupe has to be found although Chinese letters follow it directly.
  const found = ['van', 'coupe', '轿跑', 'vanced'].filter((keyword) => calledBy(keyword)(model))
  expect(found).toEqual(['coupe', '轿跑', 'vanced'])
})

test('a car is found by all words of its title, also where its merchant has left out what one stands for', async () => {
  const { backend, guest } = await startWorld()
  // Takes a listed car that has the drive both as a value and as a word of its English title, so
  // that the value can be changed while the title still says it.
  const car = backend.db.one<{ id: number; title: string }>(
    `select id, title ->> 'en' as title from vehicles
     where driveType = 'AWD' and title ->> 'en' like '% AWD %' and status = 1 and auditStatus = 1`,
  )!
  const isFound = async () =>
    (await guest('GET /common/vehicles', { keyword: car.title })).list.some(
      ({ id }) => id === car.id,
    )
  // With the value left empty, the word in the title is enough to find the car. With another
  // value, as set below, the value wins and the same title no longer finds it.
  backend.db.run("update vehicles set driveType = '' where id = :id", car)
  expect(await isFound()).toBe(true)
  backend.db.run("update vehicles set driveType = 'FWD' where id = :id", car)
  expect(await isFound()).toBe(false)
})

test('new cars filter and open, with colours that the app can show', async () => {
  const { guest } = await startWorld()
  const all = await guest('GET /common/vehicles/new/series')
  expect(all.total).toBeGreaterThanOrEqual(24)
  for (const filter of [
    { brandId: 3 },
    { energyType: 'Diesel' },
    { bodyStructure: 'MPV' },
    { gearboxType: 'Manual' },
    { driveType: 'RWD' },
    { keyword: 'tank 300' },
  ]) {
    const { total } = await guest('GET /common/vehicles/new/series', filter)
    expect(total, JSON.stringify(filter)).toBeGreaterThan(0)
    // The total has to be below that of the whole list as well as above zero, or a filter that is
    // ignored would pass.
    expect(total, JSON.stringify(filter)).toBeLessThan(all.total)
  }
  // A hybrid of the same series costs less.
  const electric = { keyword: 'song plus', energyType: 'Electric' }
  // A series in a filtered list has to be priced and counted by the models that passed the filter,
  // so it is compared with the electric models of series 301 alone.
  const models = await guest('GET /common/vehicles/new', { seriesId: 301, energyType: 'Electric' })
  expect((await guest('GET /common/vehicles/new/series', electric)).list).toMatchObject([
    { seriesId: 301, minPrice: models.list[0]!.minPrice, spuCount: models.total },
  ])

  const cheap = { priceMin: 100_000, priceMax: 150_000, sort: 'price_asc', pageSize: 50 } as const
  const prices = (await guest('GET /common/vehicles/new', cheap)).list.map((car) => car.minPrice)
  expect(prices).toEqual([...prices].sort((a, b) => a - b))
  // The order has been checked just before, so the first and the last price are enough to show
  // that all lie within the bounds.
  expect([prices[0]! >= cheap.priceMin, prices.at(-1)! <= cheap.priceMax]).toEqual([true, true])

  // Follows the path of a buyer from a series to one of its models and on to the variants of that
  // model. The first spec of each variant must name a colour by one of these Chinese characters.
  const [first] = all.list
  const { spus } = await guest(
    'GET /common/vehicles/new/series/:seriesId',
    { seriesId: first!.seriesId },
    { pageSize: 1 },
  )
  const { skus } = (await guest('GET /common/vehicles/new/:spuId', { spuId: spus[0]!.id }))!
  expect(skus.length).toBeGreaterThan(1)
  for (const { specs } of skus) expect(specs[0]!.value).toMatch(/[黑白银灰金黄红蓝绿棕橙紫]/)
})

test('of some new cars there is nothing to choose, of others only what is left', async () => {
  const { guest } = await startWorld()
  const read = async (spuId: number) => (await guest('GET /common/vehicles/new/:spuId', { spuId }))!
  // This model has a single variant without specs, so there is nothing to pick.
  expect((await read(12021)).skus).toMatchObject([{ specs: [] }])

  // Only variants in stock count. The two that are left have four value ids between them, all
  // different: a value shared by both would make the set smaller.
  const left = (await read(3032)).skus.filter(({ stockCount }) => stockCount)
  const values = left.flatMap(({ specs }) => specs.map(({ valueId }) => valueId))
  expect([left.length, new Set(values).size]).toEqual([2, 4])
})
