import { createHash } from 'node:crypto'
import type { Readable } from 'node:stream'
import type { LicenceOcrResult } from '../../src/api/licence'
import { allSeries } from '../catalogue/catalogue'
import { refusal } from '../core/failures'
import { spread } from '../core/lists'
import { texts, type Lang } from '../core/texts'
import { isVin, vinOf, vinOfSeries } from '../used-cars/vin'
import { pictureSize } from './picture-size'
import { readVinOn } from './vin-reading'

const LARGEST_BYTES = 20 * 1024 * 1024
const HEAD_BYTES = 1024 * 1024

/** In pixels; on a smaller photo letters are easily misread. */
const SHARP_WIDTH = 600

const SMALL_PHOTO = texts(
  '照片分辨率较低，请核对车架号',
  'The photo is small. Please compare the VIN with the licence',
  'Фото маленькое. Сверьте VIN с документом',
)

const HOLDERS = [
  { owner: '陈志远', plate: '浙A', address: '浙江省杭州市余杭区文一西路 1218 号' },
  { owner: '林晓彤', plate: '粤A', address: '广东省广州市南沙区港前大道 88 号' },
  { owner: '王建国', plate: '沪A', address: '上海市浦东新区日京路 66 号' },
  { owner: '赵雨桐', plate: '鲁B', address: '山东省青岛市黄岛区前湾港路 12 号' },
  { owner: '孙浩然', plate: '川A', address: '四川省成都市双流区航空港大道 205 号' },
]

/** What the licence of a car of the catalogue says; always the same for the same photo. */
function licenceFor(photoName: string, { hash }: LicencePhoto) {
  const number = spread(hash, 899_999)
  const pick = <T>(from: T[]) => from[number % from.length]!
  const model = pick(allSeries.flatMap(({ models }) => models))
  const { brand, shape } = model.series
  const year = 2018 + (number % 7)
  const date = `${year}-0${1 + (number % 9)}-${10 + (number % 19)}`
  const { owner, plate, address } = pick(HOLDERS)
  return {
    plateNo: `${plate}·D${String(number).padStart(5, '0').slice(-5)}`,
    owner,
    vehicleType: shape === 'pickup' ? '轻型普通货车' : '小型汽车',
    issueDate: date,
    registerDate: date,
    useCharacter: '非营运',
    model: `${brand.name.zh}牌 ${model.series.name.zh}`,
    engineNo: `E${number}`,
    address,
    vin: photoName.includes('new-model')
      ? vinOfSeries(model.series, year, number)
      : vinOf(model, year, number),
  }
}

/** What is kept of a photo while it comes in: whole ones, of many people on slow lines, would fill the memory. */
export interface LicencePhoto {
  hash: string
  /** Its beginning, which tells how large it is. */
  head: Buffer
}

export async function readPhoto(content: Readable): Promise<LicencePhoto> {
  const hash = createHash('sha256')
  const head: Buffer[] = []
  let size = 0
  for await (const chunk of content as AsyncIterable<Buffer>) {
    if (size < HEAD_BYTES) head.push(chunk)
    size += chunk.length
    hash.update(chunk)
  }
  if (size > LARGEST_BYTES)
    throw refusal(
      '图片过大，请压缩到 20 MB 以内',
      'Image is too large. Please compress it to 20 MB or less',
      'Файл больше 20 МБ. Уменьшите фото',
    )
  return { hash: hash.digest('hex'), head: Buffer.concat(head) }
}

/**
 * Stands in for a recognition service. No letter is read: each photo belongs to a car of the catalogue, whose VIN can be
 * looked up.
 */
export function recognizeLicence(name: string, photo: LicencePhoto, lang: Lang): LicenceOcrResult {
  const startedAt = performance.now()
  const size = pictureSize(photo.head)
  if (!size)
    throw refusal(
      '仅支持 JPG / PNG 格式的行驶证照片',
      'Only JPG / PNG licence photos are supported',
      'Поддерживаются только фото JPG / PNG',
    )
  const licence = licenceFor(name, photo)
  const reading = readVinOn(name, licence.vin)
  const { value: vin } = reading
  return {
    fields: Object.fromEntries(
      Object.entries({ ...licence, vin }).map(([name, value]) => [name, { value }]),
    ),
    vin: {
      ...reading,
      lengthOk: vin.length === 17,
      charsOk: !/[IOQ]/.test(vin),
      checkDigitPassed: isVin(vin),
      source: 'vin',
    },
    validation: { plateNoValid: true, issueDateValid: true, registerDateValid: true },
    warnings: size.width < SHARP_WIDTH ? [SMALL_PHOTO[lang]] : [],
    image: {
      origWidth: size.width,
      origHeight: size.height,
      ...size,
      scaled: false,
      rotatedByExif: false,
      scaleRatio: 1,
    },
    elapsedMs: Math.round(performance.now() - startedAt),
    tier: 'standard',
  }
}
