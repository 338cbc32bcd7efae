import type { Colour } from '../dictionaries/options'

/** The paint in which pictures show a colour. */
export const PAINT: Record<Colour, string> = {
  Black: '1c1d21',
  White: 'f2f3f5',
  Silver: 'b9bfc8',
  Grey: '767c86',
  Red: 'a81e2b',
  Blue: '2f5fb3',
  Green: '45604d',
  Yellow: 'e2b82c',
  Orange: 'd9731f',
  Brown: '6d4a33',
}
