/*
 * Checks how dictionary options become choices and how joined record values become labels. Both go
 * through toLabeledValues, which turns a number such as 3 into "3".
 */
import { expect, test } from 'vitest'
import type { DictConfig } from '@/api/dictionaries'
import { buildDictLabelMap, dictLabelsOf, toLabeledValues } from './dict-labels'

test('options are texts, and one without a value is none', () => {
  const options = [
    { value: 3, label: 'Three' },
    null,
    { value: '', label: 'Empty' },
    { label: '?' },
  ]
  expect(toLabeledValues(options)).toEqual([{ value: '3', label: 'Three' }])
})

test('joined values have their labels, as far as they are known', () => {
  const config: Partial<DictConfig> = {
    bodyStructures: [{ value: 'SUV', label: 'SUV' }],
    driveTypes: [],
    gearboxTypes: [{ value: 'CVT', label: 'Variator' }],
    energyTypes: [{ value: 1, label: 'Petrol' }],
    colorExteriors: [{ value: 'Red', label: 'Red' }],
  }
  const labels = buildDictLabelMap(config as DictConfig)
  // "Red" is unknown because colours are not put into the map, and " SUV" because values are not
  // trimmed.
  expect(dictLabelsOf(labels, '1,CVT,,Red, SUV')).toEqual(['Petrol', 'Variator'])
  expect(dictLabelsOf(labels, '')).toEqual([])
})
