import { clamp } from '@/utils/clamp'

/** One value, or the low and the high one of a range. */
export type SliderValues = readonly number[]

/** What a slider picks from. */
export interface SliderScale {
  readonly min: number
  readonly max: number
  readonly step: number
}

/** Where the track lies in the window, in px. */
export interface SliderTrackMetrics {
  readonly start: number
  readonly size: number
}

/** The value as a number, or the fallback for what is none. */
export function numberOr(value: unknown, fallback: number): number {
  const number = Number(value ?? NaN)
  return Number.isNaN(number) ? fallback : number
}

export const clampValue = (value: number, { min, max }: SliderScale) => clamp(value, min, max)

/** How far along the track a value lies, in percent. */
export const percentOf = (value: number, { min, max }: SliderScale) =>
  max === min ? 0 : ((value - min) / (max - min)) * 100

/** The nearest value that a step reaches; the last step can be shorter. */
export function snapToStep(value: number, scale: SliderScale): number {
  const step = scale.step > 0 ? scale.step : 1
  const steps = Math.round((clampValue(value, scale) - scale.min) / step)
  // Ten decimals take away what binary fractions add: 0.30000000000000004.
  return clampValue(Number((scale.min + steps * step).toFixed(10)), scale)
}

/** What the slider shows of a bound value: in order, within the scale, and never nothing. */
export function normalizeSliderValue(bound: unknown, scale: SliderScale, range: boolean): number[] {
  const { min, max } = scale
  if (!range) return [clampValue(numberOr(bound, min), scale)]
  if (!Array.isArray(bound) || bound.length < 2) return [min, max]
  const low = clampValue(numberOr(bound[0], min), scale)
  const high = clampValue(numberOr(bound[1], max), scale)
  return [Math.min(low, high), Math.max(low, high)]
}

/** The values after a tap on the track: the nearer one goes there, the low one when both are as near. */
export function valuesAtPointer(
  coordinate: number,
  { start, size }: SliderTrackMetrics,
  values: SliderValues,
  { min, max }: SliderScale,
): SliderValues {
  if (size <= 0) return values
  const value = ((coordinate - start) / size) * (max - min) + min
  const [low, high = Infinity] = values
  const nearer = Math.abs(value - low!) <= Math.abs(value - high) ? 0 : 1
  return values.with(nearer, value)
}
