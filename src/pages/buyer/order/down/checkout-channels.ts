import type { CheckoutPreviewUnit, PaymentChannel } from '@/api/checkout'

const optionsOf = (unit?: CheckoutPreviewUnit) => unit?.channelOptions ?? []

/** The ways to pay that all units have in common. One that is closed for a unit is closed, with the first reason. */
export function mergeChannelOptions(
  units: readonly (CheckoutPreviewUnit | undefined)[],
): PaymentChannel[] {
  const [first, ...others] = units
  return optionsOf(first).flatMap((option) => {
    const same = others.map((unit) => optionsOf(unit).find(({ code }) => code === option.code))
    if (!option.code || same.includes(undefined)) return []
    const all = [option, ...(same as PaymentChannel[])]
    const available = all.every((channel) => channel.available)
    const reasons = all.map(({ unavailableReason }) => unavailableReason)
    return [
      { ...option, available, unavailableReason: available ? '' : (reasons.find(Boolean) ?? '') },
    ]
  })
}

export const isChannelAvailable = (code: string, channels: readonly PaymentChannel[]): boolean =>
  channels.find((channel) => channel.code === code)?.available === true

/** The buyer's choice as long as it can be had, else the first that can; "" when there is none. */
export const pickChannel = (chosen: string, channels: readonly PaymentChannel[]): string =>
  isChannelAvailable(chosen, channels)
    ? chosen
    : (channels.find(({ available }) => available)?.code ?? '')
