/*
 * Checks how stored values become labels, first with plain option lists and then with a dictionary
 * that is loaded for each language. The HTTP call is mocked, so each test decides what the
 * dictionary request brings. The last test relies on its order: every step builds on the language
 * and the dictionaries left by the one before.
 */
import { computed } from 'vue'
import { expect, test, vi } from 'vitest'
import type { DictConfig } from '@/api/dictionaries'
import { sendRequest } from '@/api/http'
import { setLocale } from '@/locale/locale'
import {
  buildDictLabelMap,
  dictLabel,
  dictLabelsOf,
  loadDictConfig,
  toLabeledValues,
} from './dict-labels'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))

test('options are texts, and one without a value is none', () => {
  const options = [
    { value: 3, label: 'Three' },
    { value: '', label: 'Empty' },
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
  // "1" matches although the option holds a number, since values are compared as text. "Red" is
  // dropped because colours are not part of the map, and " SUV" because its leading space is not
  // trimmed.
  expect(dictLabelsOf(labels, '1,CVT,,Red, SUV')).toEqual(['Petrol', 'Variator'])
  expect(dictLabelsOf(labels, '')).toEqual([])
})

test('a value has the label of its own group, once the dictionary of the language is there', async () => {
  const send = vi.mocked(sendRequest)
  // Made before any dictionary is there, so the later checks also prove that it follows the
  // dictionary and the language.
  const energy = computed(() => dictLabel('energyTypes', 'Petrol,1,Steam'))
  const answer = (petrol: string) => {
    const energyTypes = [
      { value: 'Petrol', label: petrol },
      { value: 1, label: 'EV' },
    ]
    // "Steam" has a label only among the gearboxes, so as an energy type it must show as it is.
    send.mockResolvedValueOnce({ energyTypes, gearboxTypes: [{ value: 'Steam', label: '?' }] })
    return loadDictConfig()
  }
  await setLocale('en')
  expect([energy.value, dictLabel('energyTypes', '')]).toEqual(['', ''])
  await answer('Gasoline')
  expect(energy.value).toBe('Gasoline / EV / Steam')

  await setLocale('ru')
  send.mockRejectedValueOnce(new Error('offline'))
  await expect(loadDictConfig()).rejects.toThrow('offline')
  // The English labels must not stand in for the Russian ones, even after a failed load.
  expect(energy.value).toBe('')
  await answer('Бензин')
  expect(energy.value).toBe('Бензин / EV / Steam')
  await setLocale('en')
  // The English dictionary was kept, so the labels are back without another request.
  expect(energy.value).toBe('Gasoline / EV / Steam')
})
