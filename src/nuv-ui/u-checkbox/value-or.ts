/** What a control with two values stands for where no value is given: a plain yes or no. */
export const valueOr = <Value>(value: Value | undefined, otherwise: boolean) =>
  value === undefined ? (otherwise as Value) : value
