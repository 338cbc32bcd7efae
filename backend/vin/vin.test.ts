/*
 * Runs the reading of licence photos and the lookup of VINs against a backend that three of the
 * tests start for themselves with startWorld. A photo goes through recognize, and the VIN that
 * comes back is handed to the lookup, whose answer must agree with the lists that the same backend
 * offers. The last test needs no backend: it calls pictureSize directly.
 */
import { deflateSync } from 'node:zlib'
import { expect, test } from 'vitest'
import type { LicenceOcrResult } from '../../src/api/licence'
import { startWorld, type World } from '../testing/world'
import { pictureSize } from './picture-size'

const DEALER = '13800000001'

/** The beginning of a PNG, which is all that tells its size. */
function png(width: number, more = ''): Buffer {
  // The width and the height of 400 land at bytes 16 and 20, behind twelve bytes of head and four
  // of "IHDR", which is where pictureSize reads them.
  const size = Buffer.alloc(8)
  size.writeUInt32BE(width)
  size.writeUInt32BE(400, 4)
  const head = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0, 0, 0, 13])
  // The packed text changes the bytes of the photo but not its size, so two photos can differ in
  // content alone.
  return Buffer.concat([head, Buffer.from('IHDR'), size, deflateSync(more)])
}

async function recognize(
  { server, tokensOf }: World,
  photo: Buffer,
  name = 'a.png',
): Promise<LicenceOcrResult> {
  // The body is joined from buffers because the photo's bytes would not survive being put into a
  // string. The boundary x must be the same in the header and the body, and lang=en gives the
  // English messages that the tests look for.
  const reply = await server.inject({
    method: 'POST',
    url: '/api/user/dealer/vehicle-license/recognize?lang=en',
    headers: {
      authorization: `Bearer ${tokensOf(DEALER).token}`,
      'content-type': 'multipart/form-data; boundary=x',
    },
    payload: Buffer.concat([
      Buffer.from(`--x\r\nContent-Disposition: form-data; name="file"; filename="${name}"\r\n\r\n`),
      photo,
      Buffer.from('\r\n--x--\r\n'),
    ]),
  })
  const { code, data, message } = reply.json()
  // Failure is told by the code in the body, not by the HTTP status. Throwing both fields lets a
  // test match either.
  if (code !== 0) throw { code, message }
  return data
}

test('the VIN of a photographed licence fills the form of a listing', async () => {
  const world = await startWorld()
  const dealer = world.signIn(DEALER)
  const { vin, warnings } = await recognize(world, png(1200))
  expect([vin.checkDigitPassed, warnings]).toEqual([true, []])
  // The same bytes must give the same VIN each time.
  expect((await recognize(world, png(1200))).vin.value).toBe(vin.value)
  const other = await recognize(world, png(300, 'another licence'))
  expect(other.vin.value).not.toBe(vin.value)
  expect(other.warnings).toHaveLength(1)
  await expect(recognize(world, Buffer.from('no picture'))).rejects.toMatchObject({ code: 409 })
  // It still begins as a PNG and passes 20 MiB by only those first bytes, so the refusal must come
  // from the limit and not from the format.
  const tooLarge = Buffer.concat([png(1200), Buffer.alloc(20 * 1024 * 1024)])
  await expect(recognize(world, tooLarge)).rejects.toMatchObject({
    message: expect.stringContaining('20 MB'),
  })

  const car = await dealer('GET /user/dealer/vin/index', { vin: vin.value!.toLowerCase() })
  expect([car.price, Number(car.market_price) > 0]).toEqual(['', true])
  // Each list is asked for with the id found in the one before, so a brand or series that the
  // lists lack fails here.
  const { list: brands } = await dealer('GET /common/brands')
  const brand = brands.find(({ name }) => name === car.brand_name)!
  const { list: series } = await dealer('GET /common/brands/:brandId/series', { brandId: brand.id })
  const { id: seriesId } = series.find(({ name }) => name === car.series_name)!
  const { list: models } = await dealer('GET /common/series/:seriesId/models', { seriesId })
  expect(models.map(({ name }) => name)).toContain(car.name)
  const { energyTypes, driveTypes } = await dealer('GET /common/dict/config')
  expect(energyTypes.map(({ label }) => label)).toContain(car.rlxs)
  expect(driveTypes.map(({ label }) => label)).toContain(car.driven_type)
})

test('a photo’s name chooses a licence that reads badly', async () => {
  const world = await startWorld()
  const read = async (name: string) => (await recognize(world, png(1200), name)).vin
  const { value } = await read('licence.png')
  expect(await read('licence no-vin.png')).toMatchObject({ value: '', candidates: [] })
  const { candidates } = await read('two-readings.png')
  // The second reading has B for a final digit. The set proves that the two differ, which needs a
  // VIN that ends in a digit.
  expect([candidates.length, new Set(candidates).size, candidates[0]]).toEqual([2, 2, value])
  expect(await read('corrected.png')).toMatchObject({ value, corrected: true })
  await expect(read('illegible.png')).rejects.toMatchObject({
    message: expect.stringContaining('could not be read'),
  })

  // Of a new model the form has to ask which it is.
  const { value: vin, checkDigitPassed } = await read('new-model.png')
  expect(checkDigitPassed).toBe(true)
  const car = await world.signIn(DEALER)('GET /user/dealer/vin/index', { vin: vin! })
  expect(car).toMatchObject({
    vin,
    brand_name: expect.stringMatching(/./),
    series_name: expect.stringMatching(/./),
    name: '',
    price: '',
  })
})

test('a VIN on sale is looked up as the car that it is; others are unknown or refused', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn(DEALER)
  const decode = (vin: string) => dealer('GET /user/dealer/vin/index', { vin })
  const { list } = await dealer('GET /common/vehicles', { pageSize: 100 })
  for (const { vin, seriesName, modelName, year } of list.slice(0, 20))
    expect(await decode(vin)).toMatchObject({
      series_name: seriesName,
      name: modelName,
      year: String(year),
    })
  // The ninth character is the check digit: the weighted sum here is 351, which leaves 10 when
  // divided by 11, written X. The next VIN has 1 in that place and is refused.
  expect(await decode('1M8GDM9AXKP042788')).toMatchObject({ brand_name: '', year: '' })
  await expect(decode('1M8GDM9A1KP042788')).rejects.toMatchObject({ code: 409 })
})

test('a JPEG tells its size behind other segments', () => {
  // From byte 2 the walk steps over ffe0 (2 + 4) to 8 and over ffc4 (2 + 3) to 13, where ffc0
  // begins the frame: height 0x0190 = 400 at 18, width 0x0258 = 600 at 20.
  const segments = 'ffd8 ffe0 0004 0000 ffc4 0003 00 ffc0 0011 08 0190 0258 03 012200 021101 031101'
  const picture = Buffer.from(segments.replaceAll(' ', ''), 'hex')
  expect(pictureSize(picture)).toEqual({ width: 600, height: 400 })
  // Twenty bytes are fewer than the 24 that pictureSize asks for, so it gives up before looking at
  // a segment.
  expect(pictureSize(picture.subarray(0, 20))).toBeUndefined()
})
