import { fetchImUserSig } from '@/api/conversations'
import { translate } from '@/locale/locale'
import { API_BASE_URL } from '@/utils/settings'
import { callDiag, callDiagSince, yesNo } from './call-diag'
import { trtcJoin } from './call-media'
import { trtcUnavailableText } from './call-permission'
import { CALL_KIND_VIDEO } from './call-signal'
import { callKind, callRoomId } from './call-state'

/**
 * Connects the user with the other one of the current call, as long as it goes on. Gives why that has failed, as a text
 * for the user; "" for success.
 */
export async function joinCall(goesOn: () => boolean): Promise<string> {
  const [kind, roomId] = [callKind.value, callRoomId.value]
  const unavailable = trtcUnavailableText()
  if (unavailable) {
    callDiag('media-blocked')
    return unavailable
  }
  callDiag('media-enter', `kind=${kind}`)
  const askedAt = Date.now()
  let credentials
  try {
    credentials = await fetchImUserSig()
  } catch (error) {
    console.warn('call media userSig failed', error)
    return translate('common.networkError')
  }
  callDiagSince('userSig-ok', askedAt)
  // No microphone is turned on for a call that is over.
  if (!goesOn()) return ''

  const joinedAt = Date.now()
  const { sdkAppId, userId, userSig } = credentials
  const url = `${API_BASE_URL}/im`
  const video = kind === CALL_KIND_VIDEO
  const text = await trtcJoin({ url, sdkAppId, userId, userSig, roomId, video })
  callDiagSince('join-resolved', joinedAt, `ok=${yesNo(!text)}`)
  return text
}
