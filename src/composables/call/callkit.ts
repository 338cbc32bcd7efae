/** Lets the phone's own call screen take calls for the app; a browser has none to start. */
export function initCallkit(): void {}
