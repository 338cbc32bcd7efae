import { initConversation } from '@/api/conversations'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_CHAT } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { tellWaiting } from '../loading/tell-waiting'
import { markPlace } from './mark-place'

/** Opens the conversation that a call gives; false when it gives none. */
export async function openChatGivenBy(
  call: Promise<{ conversationId: number }>,
  peerName: string,
): Promise<boolean> {
  const isStillHere = markPlace()
  const { conversationId } = await tellWaiting(call)
  if (conversationId <= 0) return false
  // It opens over nothing that the user has gone to since.
  if (!isStillHere()) return true
  void openPage(pageUrl(PAGE_CHAT, { conversationId, peerName }))
  return true
}

/**
 * Opens the chat about a vehicle, or with a member of a dealer; the other id is 0. False when there is none, which a
 * failed call has told the user. The caller sees to it that the user is signed in.
 */
export const openConversation = (
  vehicleId: number,
  dealerUserId: number,
  peerName: string,
): Promise<boolean> =>
  openChatGivenBy(initConversation({ vehicleId, dealerUserId }), peerName).catch(() => false)

/** Opens the chat with the dealer of a vehicle. */
export async function chatAboutVehicle(vehicleId: number, peerName: string): Promise<boolean> {
  return vehicleId > 0 && openConversation(vehicleId, 0, peerName)
}
