/*
 * Keeps the block state of the chat's other party and offers the two actions that change it. The
 * state comes from a loaded record that is tagged with the user who asked, and everything shown is
 * derived from it. An action sends its request, drops the remembered conversation and reloads, so
 * the result on display is what the reload found.
 */
import { computed, ref, watch } from 'vue'
import { blockUser, removeFromBlacklist } from '@/api/blacklist'
import { useActions } from '@/composables/actions/use-actions'
import { forgetConversation, readPeerInfo } from '@/composables/chat/conversation-lookup'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useInSight } from '@/platform/pages/use-in-sight'
import { sessionUserId } from '@/stores/session'

/** Whether the user has blocked the other one of the chat, and how that changes. */
export function useChatBlock(conversationId: number, readOnly: boolean) {
  const sheetShow = ref(false)

  const { record, refresh } = useRecordLoader(
    async () => {
      // Taken before the await: if the user changes meanwhile, the record still names the one who
      // asked, and `peer` turns undefined for the next one.
      const viewerUserId = sessionUserId.value
      const peer = await readPeerInfo(conversationId, viewerUserId, true)
      return peer && { ...peer, viewerUserId }
    },
    { needs: 'user', reloadOn: [sessionUserId], untilAnswered: true },
  )
  /** Who the one before has talked with is nobody to block. */
  const peer = computed(() =>
    record.value?.viewerUserId === sessionUserId.value ? record.value : undefined,
  )
  const blocked = computed(() => peer.value?.blocked === true)

  // A sheet opened by one user must not stay open for the next.
  watch(sessionUserId, () => (sheetShow.value = false))

  // The user may block somebody on another device.
  watch(useInSight(), (inSight) => inSight && void refresh(), { immediate: true })
  useRealtimeEvents(({ type, data }) => {
    if (type === 'new_message' && !data) void refresh()
  }, refresh)

  // Answers false only when there is nobody to act on, and undefined when done. A request that
  // rejects leaves the sheet open and skips the reload.
  async function change(request: (userId: number) => Promise<void>) {
    if (!peer.value) return false
    await request(peer.value.peerUserId)
    sheetShow.value = false
    forgetConversation(conversationId)
    await refresh()
  }

  const { busy, onBlockPeer, onUnblockPeer } = useActions({
    async onBlockPeer() {
      if ((await change((targetUserId) => blockUser({ targetUserId }))) === false) return false
      // Depends on the reloaded state, so no success is announced while the record still says
      // otherwise.
      if (blocked.value) showToast(translate('commonMessageChat.blockedDone'))
    },
    async onUnblockPeer() {
      if ((await change(removeFromBlacklist)) === false) return false
      if (!blocked.value) showToast(translate('common.unblockedDone'))
    },
  })

  return {
    blocked,
    busy,
    sheetShow,
    /** There is somebody to block: a shop's account only looks on where its staff talks. */
    canBlock: computed(() => peer.value !== undefined),
    stripText: computed(() => {
      // The block hint goes before the read-only one when both apply.
      if (blocked.value) return translate('commonMessageChat.blockedHint')
      return readOnly ? translate('commonMessageChat.readOnly') : ''
    }),
    onBlockPeer,
    onUnblockPeer,
  }
}
