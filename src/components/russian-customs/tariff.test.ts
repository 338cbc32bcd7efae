/*
 * Checks the tariff look-ups at the edges of their steps, where a wrong comparison would pick the
 * neighbouring row. Each case overrides a few facts of a plain petrol car and compares one rate,
 * fee or coefficient.
 */
import { expect, test } from 'vitest'
import {
  clearanceFee,
  dutyEurPerCc,
  exciseRubPerHp,
  recyclingCoefficient,
  type TariffFacts,
} from './tariff'

const facts = (known: Partial<TariffFacts>): TariffFacts => ({
  ageBracket: 'age3',
  importerType: 'fiz',
  engineType: 'gasoline',
  displacementCc: 1500,
  isSeries: false,
  ...known,
})

// The two tables treat their steps differently. A fee step includes its own value, so 200,000
// still pays 1067; an excise rate starts above its step, so 90 hp pays nothing and 91 hp pays 64
// for each.
test.each([
  [clearanceFee, 200_000, 1067],
  [clearanceFee, 200_001, 2134],
  [clearanceFee, 7_000_000, 27_540],
  [clearanceFee, 7_000_001, 30_000],
  [exciseRubPerHp, 0, 0],
  [exciseRubPerHp, 90, 0],
  [exciseRubPerHp, 91, 64],
  [exciseRubPerHp, 500, 1771],
  [exciseRubPerHp, 501, 1829],
])('%o of %s is %s', (lookUp, value, amount) => {
  expect(lookUp(value)).toBe(amount)
})

test.each([
  [{ displacementCc: 1000 }, 1.5],
  [{ displacementCc: 1001 }, 1.7],
  [{ displacementCc: 1001, ageBracket: 'age0' as const }, 5.5],
  [{ displacementCc: 2300, ageBracket: 'age5' as const }, 4.8],
  [{ displacementCc: 3001, ageBracket: 'age7' as const }, 5.7],
  [{ displacementCc: 3001, engineType: 'electric' as const }, 0],
])('the duty on each cc of %o is %s euros', (known, euros) => {
  expect(dutyEurPerCc(facts(known))).toBe(euros)
})

// Both limits must hold for a small car: 161 hp sends even 1000 cc to the ordinary table, where
// the column from 3 years on gives 27.6. A car built in series counts as 2000 cc whatever its own
// size, and so does an electric one that is sold on, whose power is then ignored.
test.each([
  ['small', {}, 0.26],
  ['small by both', { displacementCc: 2000, powerHp: 160, ageBracket: 'age0' as const }, 0.17],
  ['weak', { displacementCc: 3000, powerHp: 122 }, 0.26],
  ['too strong', { displacementCc: 1000, powerHp: 161 }, 27.6],
  ['too large', { displacementCc: 3001, powerHp: 122 }, 197.8],
  ['built in series', { displacementCc: 900, isSeries: true }, 74.64],
  ['sold on', { importerType: 'fizper' as const, displacementCc: 3501 }, 216.29],
  ['weak and electric', { engineType: 'electric' as const, powerHp: 80 }, 0.17],
  ['strong and electric', { engineType: 'electric' as const, powerHp: 300 }, 109.68],
  [
    'electric and sold on',
    { engineType: 'electric' as const, importerType: 'fizper' as const, powerHp: 80 },
    74.64,
  ],
])('the recycling coefficient of a car that is %s is %s', (_what, known, coefficient) => {
  expect(recyclingCoefficient(facts(known))).toBe(coefficient)
})
