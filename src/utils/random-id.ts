/** The form with a random hex digit for each "x" and one of 8, 9, a and b for each "y". */
export function randomId(form: string): string {
  return form.replace(/[xy]/g, (mark) => {
    const digit = Math.floor(Math.random() * 16)
    return (mark === 'x' ? digit : 8 + (digit % 4)).toString(16)
  })
}
