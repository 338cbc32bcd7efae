/*
 * Turns a dealer's vehicle record into translated tags, label and value rows, and titled groups of
 * rows. The builders first reduce each fact to a text that is empty when nothing is known; rowsOf
 * then drops the empty ones, and buildGoodsSpecGroups drops groups left without rows. Labels are
 * translated during the call, so a caller has to build them again after a change of language.
 */
import type { DealerVehicle } from '@/api/dealer-vehicles'
import { displacementText } from '@/components/detail-head/car-facts'
import type { SpecGroup, SpecRow } from '@/components/spec-table/spec-groups'
import { dictLabel } from '@/composables/texts/dict-labels'
import { currentLocale, translate, type MessageKey } from '@/locale/locale'
import { dateTimeText } from '@/stores/time-texts'
import { formatMileage } from '@/utils/number-format'
import { joinNonEmpty, placeText, unbrokenDate } from '@/utils/text'
import { findVehicleStatusTag, VEHICLE_AUDIT_TAGS, type GoodsStateTone } from './vehicle-states'

// What a merchant reads of a car of their own, in the user's language. Empty texts are left out.

export interface GoodsStateTag {
  text: string
  tone: GoodsStateTone
}

const STATUS_PENDING = 3
const AUDIT_REJECTED = -1

/** Whether it sells, what the platform says, and whether an order holds it. */
export function goodsStateTags({
  status,
  auditStatus,
  locked,
}: Pick<DealerVehicle, 'status' | 'auditStatus' | 'locked'>): GoodsStateTag[] {
  // A car that was sent back waits for its merchant, not for a review.
  const isSentBack = status === STATUS_PENDING && auditStatus === AUDIT_REJECTED
  // The order here is the order of display: sale status, audit result, lock. Status 3 with audit
  // -1 leaves the first place empty, so only the audit tag is shown.
  const tags = [
    isSentBack ? undefined : findVehicleStatusTag(status),
    VEHICLE_AUDIT_TAGS.find(({ code }) => code === auditStatus),
    locked ? { labelKey: 'merchantGoods.locked' as const, tone: 'lock' as const } : undefined,
  ]
  // Codes without an entry in the tables come out as undefined and are skipped, so an unknown
  // status never shows as an empty tag.
  return tags.flatMap((tag) => (tag ? { text: translate(tag.labelKey), tone: tag.tone } : []))
}

/**
 * Emptiness is tested on the text, so the string "0" would pass as a value. Numbers for which 0
 * means unknown must go through countText first.
 */
const rowsOf = (rows: readonly (readonly [MessageKey, string])[]): SpecRow[] =>
  rows.flatMap(([labelKey, value]) => (value ? { label: translate(labelKey), value } : []))

/**
 * 227 becomes "227", while 0 and negative counts become '' and lose their row. A car with no
 * transfers therefore shows no transfer row.
 */
const countText = (count: number) => (count > 0 ? String(count) : '')

const placeOf = ({ location }: DealerVehicle) =>
  location ? placeText(location.provinceName, location.cityName) : ''

/**
 * The unit is added only to a text that is not empty. Otherwise the row would survive with a unit
 * and no number.
 */
const mileageOf = ({ mileage }: DealerVehicle) => {
  const text = formatMileage(mileage, currentLocale.value)
  return text && translate('common.mileageUnit', [text])
}

export const goodsMetaCells = (car: DealerVehicle): SpecRow[] =>
  rowsOf([
    ['merchantGoodsDetail.publishedAt', dateTimeText(car.createdAt)],
    ['merchantGoodsDetail.city', placeOf(car)],
  ])

/**
 * The registration date appears here through unbrokenDate and again in the certificate group as
 * the record holds it.
 */
export const goodsOverviewCells = (car: DealerVehicle): SpecRow[] =>
  rowsOf([
    ['buyerVehicleDetailUsed.infoRegDate', unbrokenDate(car.regDate)],
    ['common.mileage', mileageOf(car)],
    ['common.gearbox', dictLabel('gearboxTypes', car.gearboxType)],
  ])

/** All else that is known of it, under the heads of the form in which it was given. */
export function buildGoodsSpecGroups(car: DealerVehicle): SpecGroup[] {
  // All groups are built first, in display order, even when the car has nothing for them.
  const groups = [
    {
      title: translate('merchantGoodsDetail.sectionBasic'),
      rows: rowsOf([
        [
          'buyerVehicleDetail.spec.brandSeries',
          joinNonEmpty([car.brandName, car.seriesName], ' / '),
        ],
        ['buyerVehicleDetail.spec.model', car.modelName],
      ]),
    },
    {
      title: translate('merchantGoodsDetail.sectionCondition'),
      rows: rowsOf([
        ['buyerVehicleDetailUsed.infoBody', dictLabel('bodyStructures', car.bodyStructure)],
        ['buyerVehicleDetailUsed.infoDisplacement', displacementText(car)],
        ['buyerVehicleDetailUsed.infoHorsepower', countText(car.powerHp)],
        ['common.drive', dictLabel('driveTypes', car.driveType)],
        ['common.emission', dictLabel('emissionStandards', car.emissionStandard)],
        ['buyerVehicleDetailUsed.infoColorOut', dictLabel('colorExteriors', car.colorExterior)],
        ['buyerVehicleDetailUsed.infoColorIn', dictLabel('colorInteriors', car.colorInterior)],
      ]),
    },
    {
      title: translate('merchantGoodsDetail.sectionCert'),
      rows: rowsOf([
        ['buyerVehicleDetailUsed.infoVin', car.vin],
        ['buyerVehicleDetailUsed.infoRegDate', car.regDate],
        ['merchantPublish.factoryDate', car.manufactureDate],
        ['merchantPublish.insuranceDue', car.insuranceDueDate],
        ['buyerVehicleDetailUsed.infoTransferCount', countText(car.transferCount)],
        ['buyerVehicleDetailUsed.infoKeyCount', countText(car.keyCount)],
      ]),
    },
    {
      title: translate('merchantGoodsDetail.sectionLocation'),
      rows: rowsOf([['buyerVehicleDetail.spec.location', placeOf(car)]]),
    },
  ]
  // Keeps a title from standing over nothing. A car with just a brand, 227 horsepower and a city
  // keeps three of the four groups and loses the certificate one.
  return groups.filter(({ rows }) => rows.length > 0)
}
