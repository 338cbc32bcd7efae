import { hostWindow } from '../host'
import { deviceInfo } from './device-info'

const PHONE_SYSTEMS = ['android', 'ios', 'harmonyos']

/** Opens the phone's dialler with a number. False on a device that is no phone, and for a text without a digit. */
export function dialNumber(number: string): boolean {
  const dialled = number.replace(/[^\d+*#]/g, '')
  if (!/\d/.test(dialled) || !PHONE_SYSTEMS.includes(deviceInfo().osName)) return false
  hostWindow.location.href = `tel:${dialled.replaceAll('#', '%23')}`
  return true
}
