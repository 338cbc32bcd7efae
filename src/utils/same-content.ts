/** Whether two values of plain data say the same, as what a list was and is asked for. */
export const isSameContent = (a: unknown, b: unknown): boolean =>
  JSON.stringify(a) === JSON.stringify(b)
