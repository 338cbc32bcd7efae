/*
 * Mounts the vehicle card in a browser to check which handler a tap reaches and that its height
 * survives a failed picture. Both tests share one item.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount } from '@/testing/mount'
import VehicleCard from './vehicle-card.vue'
import type { VehicleCardView } from './vehicle-card-view'

/**
 * The cover is not a decodable image, so it fails to load without any network request.
 */
const item: VehicleCardView = {
  id: 1,
  kind: 'used',
  tagText: 'Used',
  coverImage: 'data:image/png;base64,broken',
  title: 'Li Auto L7',
  meta1: '2023',
  meta2: '',
  priceText: '¥195.8k',
  guideText: '',
  saveText: '',
  oldPriceText: '',
  actions: [{ key: 'config', text: 'Configurations', primary: false }],
}

test('a tap on a button of the card is no tap on the card', async () => {
  const onTap = vi.fn()
  const onAction = vi.fn()
  const { host } = mount(VehicleCard, { item, onTap, onAction })
  await userEvent.click(host.querySelector('button')!)
  expect(onAction).toHaveBeenCalledWith('config', item)
  // The button lies inside the card, so its click must not count as a tap on the card as well.
  expect(onTap).not.toHaveBeenCalled()
  await userEvent.click(host.querySelector('h3')!)
  expect(onTap).toHaveBeenCalledWith(item)
})

test('a picture that does not open leaves the card as high as it was', async () => {
  const { host } = mount(VehicleCard, { item })
  const card = host.querySelector('.vehicle-card')!
  const { height } = card.getBoundingClientRect()
  // Waits for the failed image to leave the DOM; measured earlier, the height would prove nothing.
  await expect.poll(() => host.querySelector('img')).toBeNull()
  expect(card.getBoundingClientRect().height).toBe(height)
})
