import { expect, test } from 'vitest'
import { openDatabase } from './database'

test('a request that outlasts the backend fails, and the process goes on', () => {
  const db = openDatabase(':memory:')
  db.one('select 1')
  db.close()
  for (const late of [
    () => db.one('select 1'),
    () => db.run('select 2'),
    () => db.transaction(() => 3),
    () => db.script('select 4'),
  ])
    expect(late).toThrow('The database is closed')
})
