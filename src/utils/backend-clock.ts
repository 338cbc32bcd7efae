let aheadMs = 0

/** Learns from the date of an answer how far the phone's clock is off. */
export function setByBackendClock(answeredAt = ''): void {
  const time = Date.parse(answeredAt)
  if (time) aheadMs = time - Date.now()
}

/** The present moment as the backend's clock shows it, by which all records are dated. */
export const backendNow = () => Date.now() + aheadMs
