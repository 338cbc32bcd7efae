import type { Model } from '../catalogue/catalogue'
import type { Emission } from '../dictionaries/options'

/** What is left of a model's price after some years and units of 10 000 km; electric cars lose more. */
export function usedValue(
  { guidePrice, energyType }: Model,
  years: number,
  mileage: number,
): number {
  const keptAYear = energyType === 'Electric' ? 0.86 : 0.9
  return guidePrice * keptAYear ** (years + 0.4) * (1 - mileage * 0.008)
}

/** The standard that was in force when the car was made. */
export function emissionOf({ energyType }: Model, year: number): Emission {
  if (energyType === 'Electric') return 'Zero emission'
  return year >= 2020 ? 'China 6' : year >= 2016 ? 'China 5' : 'China 4'
}
