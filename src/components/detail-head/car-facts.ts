import { translate, type MessageKey } from '@/locale/locale'
import type { SpecRow } from '../spec-table/spec-groups'
import type { BandCell } from './detail-head-view'

/** What is told of a car under a label of its own; "" leaves it out. */
export interface CarFactDef<Car> {
  labelKey: MessageKey
  valueOf: (car: Car) => string
}

export interface BandCellDef<Car> extends CarFactDef<Car> {
  icon: string
}

export const buildBandCells = <Car>(defs: readonly BandCellDef<Car>[], car: Car): BandCell[] =>
  defs
    .map(({ icon, labelKey, valueOf }) => ({
      icon,
      label: translate(labelKey),
      text: valueOf(car),
    }))
    .filter(({ text }) => text)

export const buildSpecRows = <Car>(defs: readonly CarFactDef<Car>[], car: Car): SpecRow[] =>
  defs
    .map(({ labelKey, valueOf }) => ({ label: translate(labelKey), value: valueOf(car) }))
    .filter(({ value }) => value)

/** Electric cars are recorded with "0". */
export const displacementText = ({ displacement }: { displacement: string }) =>
  displacement === '0' ? '' : displacement
