import type { LicenceOcrResult } from '../../src/api/licence'
import { refusal } from '../core/failures'

type VinReading = Pick<LicenceOcrResult['vin'], 'candidates' | 'corrected' | 'corrections'> & {
  value: string
}

const clear = (vin: string): VinReading => ({
  value: vin,
  candidates: [vin],
  corrected: false,
  corrections: [],
})

/** A tester who wants a licence that reads badly names the photo so. */
const BADLY_READ: Record<string, (vin: string) => VinReading> = {
  'no-vin': () => ({ ...clear(''), candidates: [] }),
  'two-readings': (vin) => ({ ...clear(vin), candidates: [vin, vin.replace(/\d$/, 'B')] }),
  corrected: (vin) => ({ ...clear(vin), corrected: true, corrections: ['O → 0'] }),
  illegible: () => {
    throw refusal(
      '未能识别行驶证，请在光线充足处重新拍摄',
      'The licence could not be read. Please take another photo in good light',
      'Не удалось распознать документ. Сделайте фото при хорошем освещении',
    )
  },
}

/** What was read of a VIN on the photo of that name. */
export function readVinOn(photoName: string, vin: string): VinReading {
  const flaw = Object.keys(BADLY_READ).find((name) => photoName.includes(name))
  return flaw ? BADLY_READ[flaw]!(vin) : clear(vin)
}
