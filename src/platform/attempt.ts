/** Runs what someone else has registered: its error is reported like any uncaught one and stops nothing around it. */
export function attempt<T>(run: () => T): T | undefined {
  try {
    return run()
  } catch (error) {
    reportError(error)
    return undefined
  }
}
