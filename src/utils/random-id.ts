/** The form with a random hex digit for each "x" and one of 8, 9, a and b for each "y". Nobody can guess it. */
export function randomId(form: string): string {
  const random = crypto.getRandomValues(new Uint8Array(form.length))
  return form.replace(/[xy]/g, (mark, index: number) => {
    const digit = random[index]! % 16
    return (mark === 'x' ? digit : 8 + (digit % 4)).toString(16)
  })
}

/** A random (version 4) UUID. */
export const randomUuid = () => randomId('xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx')
