/*
 * Checks how the payment channels of several units are merged and how one is picked from them.
 * Channels are written as short text, which one helper parses and another writes back for
 * comparison.
 */
import { expect, test } from 'vitest'
import { CheckoutPreviewUnit, type PaymentChannel } from '@/api/checkout'
import { fillHoles } from '@/utils/record'
import { mergeChannelOptions, pickChannel } from './checkout-channels'

/** Channels as "bank paypal!currency": the second one is closed, with its reason. */
const unit = (channels: string) => {
  // "bank!currency" is closed with a reason, "bank!" closed without one. An empty text gives one
  // channel with an empty code, which merging drops.
  const channelOptions = channels.split(' ').map((channel) => {
    const [code, unavailableReason = ''] = channel.split('!')
    return { code, available: !channel.includes('!'), unavailableReason }
  })
  return fillHoles({ channelOptions }, CheckoutPreviewUnit)
}
const textOf = (channels: readonly PaymentChannel[]) =>
  channels
    .map(
      ({ code, available, unavailableReason }) => code + (available ? '' : `!${unavailableReason}`),
    )
    .join(' ')

// In the third case bank has no reason in the first unit and takes "currency" from the second,
// while paypal keeps "vehicle", the first of its two.
test.each([
  [['bank paypal'], 'bank paypal'],
  [['bank paypal', 'bank!currency'], 'bank!currency'],
  [['bank! paypal!vehicle', 'paypal!amount_limit bank!currency'], 'bank!currency paypal!vehicle'],
  [['', 'bank'], ''],
  [[], ''],
])('%s have in common "%s"', (units, common) => {
  expect(textOf(mergeChannelOptions(units.map(unit)))).toBe(common)
})

test('a unit without an answer has nothing in common with others', () => {
  expect(mergeChannelOptions([unit('bank'), undefined])).toEqual([])
})

// A closed choice gives way to the first open channel, and to "" when all are closed.
test.each([
  ['paypal', 'bank paypal', 'paypal'],
  ['paypal', 'bank paypal!vehicle', 'bank'],
  ['', 'bank! paypal', 'paypal'],
  ['bank', 'bank!', ''],
])('"%s" of "%s" is "%s"', (chosen, channels, picked) => {
  expect(pickChannel(chosen, unit(channels).channelOptions as PaymentChannel[])).toBe(picked)
})
