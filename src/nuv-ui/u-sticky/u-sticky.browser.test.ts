/*
 * Scrolls a box past a sticky header and checks where the header stands at five points of the way.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { mount } from '@/testing/mount'
import UStickyBox from '../u-sticky-box/u-sticky-box.vue'
import USticky from './u-sticky.vue'

test('a header follows its rows to their end, and no further', () => {
  const { host } = mount(() =>
    h('div', { class: 'area', style: 'height: 300px; overflow: auto' }, [
      h('div', { style: 'height: 100px' }),
      h(UStickyBox, () => [
        h(USticky, { offsetTop: 44 }, () => h('h2', { style: 'height: 40px' }, 'header')),
        h('div', { style: 'height: 500px' }),
      ]),
      h('div', { style: 'height: 1000px' }),
    ]),
  )
  const area = host.querySelector('.area')!
  const topAt = (scrolled: number) => {
    area.scrollTop = scrolled
    return host.querySelector('.u-sticky')!.getBoundingClientRect().top
  }
  // The header is held at 44 once 56 px are scrolled. Its box ends at 640, so at 600 just its own
  // 40 px are left and its top is at 0.
  expect([0, 50, 200, 600, 660].map(topAt)).toEqual([100, 50, 44, 0, -60])
})
