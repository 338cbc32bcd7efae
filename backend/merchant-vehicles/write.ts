import type { CreatedRecord } from '../../src/api/create-once'
import type { DealerVehicleForm, DealerVehicleStatusRequest } from '../../src/api/dealer-vehicles'
import { findModel } from '../catalogue/catalogue'
import { dayInChina, timeFromNow } from '../core/clock'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { rewritten, type Texts } from '../core/texts'
import { may, type User } from '../core/who'
import { checkPrice } from '../orders/money'
import { forgetFavorites } from '../used-cars/favorites'
import { searchTextOf } from '../used-cars/search-text'
import { checkQuota } from './dashboard'
import { freeListing, unsoldListing } from './own-listing'
import { sendToReview } from './review'
import { checkVin, storedVin } from './taken-vin'

type OptionalField = {
  [Field in keyof DealerVehicleForm]-?: undefined extends DealerVehicleForm[Field] ? Field : never
}[keyof DealerVehicleForm]

/** What a form leaves out is empty, but for the photo of the driving licence. */
const EMPTY: {
  [Field in Exclude<OptionalField, 'drivingLicenceUrl'>]: DealerVehicleForm[Field] | null
} = {
  suggestedPrice: 0,
  powerHp: 0,
  displacement: '',
  colorExterior: '',
  colorInterior: '',
  emissionStandard: '',
  driveType: '',
  bodyStructure: '',
  regDate: '',
  manufactureDate: '',
  insuranceDueDate: '',
  transferCount: null,
  keyCount: null,
  description: '',
}

const FIRST_YEAR = 1990

/** Refuses numbers that no car can have. */
function checkNumbers(call: Call, form: DealerVehicleForm): void {
  const nextYear = Number(dayInChina(call).slice(0, 4)) + 1
  if (form.year < FIRST_YEAR || form.year > nextYear)
    throw refusal(
      `年份应在 ${FIRST_YEAR} 至 ${nextYear} 年之间`,
      `The year must be between ${FIRST_YEAR} and ${nextYear}`,
      `Укажите год от ${FIRST_YEAR} до ${nextYear}`,
    )
  const { mileage, suggestedPrice, powerHp, transferCount, keyCount } = form
  if ([mileage, suggestedPrice, powerHp, transferCount, keyCount].some((value = 0) => value < 0))
    throw refusal('数字不能小于 0', 'Numbers cannot be below 0', 'Числа не могут быть меньше 0')
}

/** The columns of a listing from its form; texts that stayed as they were keep their translations. */
function columnsOf(call: Call, form: DealerVehicleForm, title?: Texts, description?: Texts) {
  const { lang } = call
  const model = findModel(form.modelId)
  if (!model) throw refusal('请选择车型', 'Please choose the model', 'Выберите модель')
  if (!form.title.trim())
    throw refusal('请填写车辆标题', 'Please enter the vehicle title', 'Введите название')
  checkPrice(form.price)
  checkNumbers(call, form)

  const named = {
    title: rewritten(title, lang, form.title.trim()),
    brandId: model.series.brand.id,
    seriesId: model.series.id,
    modelId: model.id,
    year: form.year,
    vin: storedVin(form),
  }
  return {
    ...EMPTY,
    ...form,
    ...named,
    description: rewritten(description, lang, form.description ?? ''),
    search: searchTextOf(named),
  }
}

export function publish(call: Call<User>, form: DealerVehicleForm): CreatedRecord {
  checkQuota(call)
  checkVin(call, form)
  const { db, user } = call
  const id = db.insert('vehicles', {
    ...columnsOf(call, form),
    dealerId: user.dealerId,
    publisherId: user.id,
    // New cars are shown first, once they have passed the review.
    isRecommended: true,
    createdAt: timeFromNow(call),
  })
  sendToReview(call, id)
  return { id }
}

/**
 * Writes a listing anew. Buyers see it again after the review; what the merchant took off sale stays off. Until the review,
 * whoever has published it needs no further right: when the answer was lost, he is still at its form.
 */
export function edit(call: Call<User>, id: number, form: DealerVehicleForm): void {
  const { title, description, status, ...known } = unsoldListing(call, id)
  if (known.publisherId !== call.user.id || known.auditStatus !== 0) may('edit')(call.user)
  checkVin(call, form, id)
  const columns = columnsOf(call, form, JSON.parse(title), JSON.parse(description))
  // The form sends no 0, so a count that is missing takes nothing from a known one.
  for (const count of ['transferCount', 'keyCount'] as const)
    if (known[count] === 0) columns[count] ??= 0
  call.db.update('vehicles', id, { ...columns, status: status === 0 ? 0 : 3 })
  sendToReview(call, id)
}

/** Puts a car on sale, or takes it off. During its review that is for the time after it: one taken off stays off. */
export function setStatus(
  call: Call<User>,
  id: number,
  { status }: DealerVehicleStatusRequest,
): void {
  const listing = unsoldListing(call, id)
  const { auditStatus } = listing
  if (status && auditStatus === -1)
    throw refusal(
      '审核未通过，请修改后重新提交',
      'This listing was not approved. Edit it and submit it again',
      'Проверка не пройдена. Измените объявление и отправьте снова',
    )
  if (status && listing.status === 3)
    throw refusal(
      '车辆正在审核，通过后会自动上架',
      'This listing is under review. The car goes on sale once it is approved',
      'Объявление на проверке. Автомобиль появится в продаже после одобрения',
    )
  call.db.update('vehicles', id, { status: status && auditStatus === 0 ? 3 : status })
}

/** Takes a listing out of everybody's sight. Its row stays for the orders, comments and conversations about the car. */
export function remove(call: Call<User>, id: number): void {
  freeListing(call, id)
  call.db.update('vehicles', id, { dealerId: null, status: 0 })
  forgetFavorites(call, id)
}
