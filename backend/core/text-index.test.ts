/*
 * Builds the index over an in-memory table and searches it as the program does: `wordsOf` splits
 * the keyword, `textQuery` makes the match expression, `isFound` the condition. All steps share
 * one database, so the later ones rely on the rows that earlier ones left.
 */
import { expect, test } from 'vitest'
import type { Backend } from './backend'
import { openDatabase } from './database'
import { isFound, textIndex, textQuery } from './text-index'
import { wordsOf } from './spelling'

test('a keyword finds parts of words in any script, and codes by six letters of them', () => {
  const db = openDatabase(':memory:')
  db.script(`
    create table cars (id integer primary key, search text, vin text);
    ${textIndex('cars', 'vin')}`)
  const song = db.insert('cars', {
    search: '比亚迪 宋plus byd song plus dm-i "s"',
    vin: 'LBV0301A',
  })
  const li = db.insert('cars', { search: '理想 l7 li auto черный', vin: 'LSH9701B' })
  const find = (keyword: string) => {
    const found = textQuery({ db } as Backend, 'cars', wordsOf(keyword))
    return db.all<{ id: number }>(`select id from cars where ${isFound('cars')}`, { found })
  }
  // Words are joined by AND: 'us' is only in the song and 'l7' only in li, so together they find
  // nothing. Were `or` an operator, '"ong" or li' would find both rows. 'lsh97' has five letters,
  // one too few for the code.
  const cases: [keyword: string, found: number[]][] = [
    ['ong', [song]],
    ['宋', [song]],
    ['亚迪', [song]],
    ['理 L7', [li]],
    ['7', [li]],
    ['us dm-i', [song]],
    ['us l7', []],
    ['"', []],
    ['"ong" or li', []],
    ['* or', []],
    ['Чёрный', [li]],
    ['auto', [li]],
    ['l', [song, li]],
    ['lsh97', []],
    ['lsh970', [li]],
    ['H9701B', [li]],
  ]
  for (const [keyword, ids] of cases)
    expect(
      find(keyword).map(({ id }) => id),
      keyword,
    ).toEqual(ids)
  const queryOf = (keyword: string) => textQuery({ db } as Backend, 'cars', wordsOf(keyword))
  expect(queryOf('')).toBeUndefined()
  // Each letter is looked up in the whole index: a thousand times the same one kept everybody waiting.
  expect(queryOf('l L l 7')).toBe(queryOf('l 7'))

  // Somebody has filled a text with what nobody says, so that a letter begins thousands of parts.
  const odd = Array.from({ length: 9000 }, (_, index) => `l${String.fromCharCode(0x4e00 + index)}x`)
  const noise = db.insert('cars', { search: odd.join(''), vin: '' })
  // The 9000 parts all differ, so without the limit of 5000 the query would name every one.
  expect(queryOf('l')!.split(' OR ').length).toBeLessThan(6000)
  expect(find('l')).toEqual([song, li, noise].map((id) => ({ id })))
  db.run('delete from cars where id = :noise', { noise })

  db.update('cars', song, { search: '汉' })
  // A text of one letter is found because the index puts two blanks behind it, which makes the
  // three that it needs.
  expect([find('宋'), find('汉')]).toEqual([[], [{ id: song }]])
  db.run('delete from cars where id = :li', { li })
  expect(find('l7')).toEqual([])
})
