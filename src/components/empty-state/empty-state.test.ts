/*
 * Pins the order in which an icon is chosen: one asked for by name, then that of the scene, then
 * the default; a named icon without a font gets "nuv".
 */
import { expect, it } from 'vitest'
import { emptyStateIcon } from './empty-state'

it.each([
  { asked: ['cart'], icon: 'cart', font: 'app' },
  { asked: ['cart', 'star'], icon: 'star', font: 'nuv' },
  { asked: ['', 'star', 'app'], icon: 'star', font: 'app' },
  { asked: ['a scene that nobody knows'], icon: 'no-content', font: 'nuv' },
  { asked: [], icon: 'no-content', font: 'nuv' },
])('$asked shows $icon of the font $font', ({ asked, icon, font }) => {
  expect(emptyStateIcon(...asked)).toEqual({ icon, font })
})
