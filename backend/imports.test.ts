/*
 * Reads the relative imports and re-exports of the backend's TypeScript files and follows them
 * depth first, failing if a chain returns to a file it has passed.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'

function importsOf(file: string): string[] {
  const names = readFileSync(file, 'utf8').matchAll(/^(?:import|export)\b[^']*?from '(\.[^']+)'/gms)
  return [...names].flatMap(([, name]) => {
    const path = join(dirname(file), name!)
    // A path may be written with its extension, without it, or name a folder. A bare folder exists
    // as well, so an extension is required too.
    return [path, `${path}.ts`, join(path, 'index.ts')].filter(
      (each) => /\.\w+$/.test(each) && existsSync(each),
    )
  })
}

test('no file of the backend leads back to itself, not even for a type', () => {
  const circles: string[] = []
  const done = new Set<string>()
  function follow(file: string, way: string[]) {
    // Has to come before the check of done: a file on the current way is already in that set, so
    // its circle would go unnoticed.
    if (way.includes(file)) circles.push([...way.slice(way.indexOf(file)), file].join(' → '))
    if (done.has(file)) return
    done.add(file)
    for (const next of importsOf(file)) if (next.startsWith('backend')) follow(next, [...way, file])
  }
  for (const file of readdirSync('backend', { encoding: 'utf8', recursive: true }))
    if (file.endsWith('.ts')) follow(join('backend', file), [])
  // An empty walk would find no circles either.
  expect(done.size).toBeGreaterThan(100)
  expect(circles).toEqual([])
})
