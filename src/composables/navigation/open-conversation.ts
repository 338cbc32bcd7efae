import { initConversation } from '@/api/conversations'
import { openPage } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { PAGE_CHAT } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { tellWaiting } from '../loading/tell-waiting'

/**
 * Opens the chat about a vehicle, or with a member of a dealer; the other id is 0. False when there is none, which a
 * failed call has told the user. The caller sees to it that the user is signed in.
 */
export async function openConversation(
  vehicleId: number,
  dealerUserId: number,
  peerName: string,
): Promise<boolean> {
  const askedFrom = pageStack().at(-1)
  const opened = await tellWaiting(initConversation({ vehicleId, dealerUserId })).catch(
    () => undefined,
  )
  if (!opened || opened.conversationId <= 0) return false
  // It opens over no page that the user has gone to since.
  if (pageStack().at(-1) !== askedFrom) return true
  void openPage(pageUrl(PAGE_CHAT, { conversationId: opened.conversationId, peerName }))
  return true
}

/** Opens the chat with the dealer of a vehicle. */
export async function chatAboutVehicle(vehicleId: number, peerName: string): Promise<boolean> {
  return vehicleId > 0 && openConversation(vehicleId, 0, peerName)
}
