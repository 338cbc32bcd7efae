import { readFileSync } from 'node:fs'

/** Whether a version lies in a range such as "^20.19 || >=24"; no package is installed yet that could tell. */
export function isInRange(version, range) {
  const [major, minor] = version.split('.').map(Number)
  return range.split('||').some((part) => {
    const [, sign, least, leastMinor = 0] = /(\^|>=)(\d+)(?:\.(\d+))?/.exec(part)
    return major === Number(least) ? minor >= leastMinor : sign === '>=' && major > least
  })
}

/** Another Node.js would fail somewhere below with a message that nobody understands. */
export function checkNode() {
  const { engines } = JSON.parse(readFileSync(new URL('../../package.json', import.meta.url)))
  if (isInRange(process.versions.node, engines.node)) return
  console.error(`Velmor needs Node.js ${engines.node}. This is ${process.versions.node}.`)
  process.exit(1)
}
