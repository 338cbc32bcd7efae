/**
 * Runs a task while no other tab of the browser runs one of that name. A browser that is old, or keeps no data for the
 * app, just runs it.
 */
export async function withTabLock<T>(name: string, task: () => Promise<T>): Promise<T> {
  let started = false
  const start = () => {
    started = true
    return task()
  }
  try {
    return await navigator.locks.request(name, start)
  } catch (error) {
    if (started) throw error
    return task()
  }
}
