import { computed, ref, watch } from 'vue'
import { blockUser, removeFromBlacklist } from '@/api/blacklist'
import { useActions } from '@/composables/actions/use-actions'
import { forgetConversation, loadPeerInfo } from '@/composables/chat/conversation-lookup'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { sessionUserId } from '@/stores/session'

/** Whether the user has blocked the other one of the chat, and how that changes. */
export function useChatBlock(conversationId: number, readOnly: boolean) {
  const blocked = ref(false)
  const peerUserId = ref(0)
  const sheetShow = ref(false)

  async function refreshBlockState(): Promise<void> {
    const peer = await loadPeerInfo(conversationId, sessionUserId.value)
    if (!peer) return
    peerUserId.value = peer.peerUserId
    blocked.value = peer.blocked
  }

  watch(sessionUserId, () => {
    peerUserId.value = 0
    blocked.value = sheetShow.value = false
    void refreshBlockState()
  })

  async function change(request: (userId: number) => Promise<void>) {
    if (peerUserId.value <= 0) return false
    await request(peerUserId.value)
    sheetShow.value = false
    forgetConversation(conversationId)
    await refreshBlockState()
  }

  const { busy, onBlockPeer, onUnblockPeer } = useActions({
    async onBlockPeer() {
      if ((await change((targetUserId) => blockUser({ targetUserId }))) === false) return false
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
    canBlock: computed(() => peerUserId.value > 0),
    stripText: computed(() => {
      if (blocked.value) return translate('commonMessageChat.blockedHint')
      return readOnly ? translate('commonMessageChat.readOnly') : ''
    }),
    refreshBlockState,
    onBlockPeer,
    onUnblockPeer,
  }
}
