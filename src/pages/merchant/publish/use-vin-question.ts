import { useQuestion } from '@/composables/actions/use-question'
import { hasCheckDigit, isVinFormat, normalizeVin } from './vin-format'

interface VinQuestionOptions {
  /** The VIN as it was typed. */
  vin: () => string
  /** That of the listing as it was opened, which nobody has to think about again. */
  storedVin: () => string
  /** Does once more what the question has held up. */
  goOn: (action: string) => void
}

/**
 * Asks about a new VIN whose check digit is wrong, for it stands in the contract. Once, and then it passes: a car that was
 * made for Europe may have no such digit.
 */
export function useVinQuestion({ vin, storedVin, goOn }: VinQuestionOptions) {
  let askedVin = ''
  const { ask, dialog } = useQuestion(async (action: string) => goOn(action))

  /** Whether an action has to wait for the answer. */
  function asksAboutVin(action: string): boolean {
    const typed = normalizeVin(vin())
    const isKnown = [askedVin, normalizeVin(storedVin())].includes(typed)
    if (isKnown || !isVinFormat(typed) || hasCheckDigit(typed)) return false
    askedVin = typed
    ask(action)
    return true
  }

  return { asksAboutVin, vinQuestion: dialog }
}
