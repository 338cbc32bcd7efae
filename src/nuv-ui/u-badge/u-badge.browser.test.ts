/*
 * Checks the text of a badge's bubble, or that there is no bubble.
 */
import { expect, test } from 'vitest'
import { mount } from '@/testing/mount'
import UBadge from './u-badge.vue'

// The number 0 is hidden unless `showZero` is set, while the text "0" shows. A dot has a bubble
// with empty text, unlike the undefined of a missing one.
test.each([
  { props: { value: 5 }, shows: '5' },
  { props: { value: 120, max: 99 }, shows: '99+' },
  { props: { value: 99, max: 99 }, shows: '99' },
  { props: { value: 0 }, shows: undefined },
  { props: { value: 0, showZero: true }, shows: '0' },
  { props: { value: '0' }, shows: '0' },
  { props: { value: '' }, shows: undefined },
  { props: { value: 7, isDot: true }, shows: '' },
  { props: { value: 7, hidden: true }, shows: undefined },
])('$props shows $shows', ({ props, shows }) => {
  const { host } = mount(UBadge, props)
  expect(host.querySelector('.u-badge__content')?.textContent).toBe(shows)
})
