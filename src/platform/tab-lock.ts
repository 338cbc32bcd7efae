/** Runs a task while no other tab of the browser runs one of that name. Old browsers just run it. */
export async function withTabLock<T>(name: string, task: () => Promise<T>): Promise<T> {
  const locks = globalThis.navigator?.locks
  return locks ? await locks.request(name, task) : task()
}
