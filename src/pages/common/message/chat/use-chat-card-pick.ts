/*
 * Works out which side of the conversation the user is on and runs the list from which a card is
 * picked. One loaded conversation feeds the role, the name and the two ids that the list needs.
 * `openPick` sets the kind and loads the list; `onPick` uses that same kind to turn the chosen row
 * into a card and send it.
 */
import { computed, ref } from 'vue'
import {
  PICK_KIND_CONTRACT,
  PICK_KIND_ORDER,
  PICK_KIND_SERVICE,
  PICK_KIND_VEHICLE,
  type CardPickContext,
  type CardPickRow,
} from '@/components/card-pick/card-pick-page'
import { useCardPickList } from '@/components/card-pick/use-card-pick-list'
import {
  cardPayloadOf,
  MSG_TYPE_CONTRACT_CARD,
  MSG_TYPE_ORDER_CARD,
  MSG_TYPE_SERVICE_CARD,
  MSG_TYPE_VEHICLE_CARD,
  type CardType,
} from '@/composables/chat/chat-card'
import { readConversation } from '@/composables/chat/conversation-lookup'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { sessionUserId } from '@/stores/session'
import { cleanPeerName } from '@/utils/peer-name'
import { CHAT_ROLE_BUYER, CHAT_ROLE_DEALER, type ChatRole } from './chat-tools'

/**
 * A kind that is not in here has no card type, and picking a row of it sends nothing.
 */
const CARD_TYPES: Readonly<Record<string, CardType>> = {
  [PICK_KIND_VEHICLE]: MSG_TYPE_VEHICLE_CARD,
  [PICK_KIND_SERVICE]: MSG_TYPE_SERVICE_CARD,
  [PICK_KIND_ORDER]: MSG_TYPE_ORDER_CARD,
  [PICK_KIND_CONTRACT]: MSG_TYPE_CONTRACT_CARD,
}

/** The cars, services and orders that the user can send as cards, which depends on the side that they are on. */
export function useChatCardPick(
  conversationId: number,
  sendCard: (type: CardType, payload: string) => Promise<unknown>,
) {
  const { record: conversation, refresh: resolveRole } = useRecordLoader(
    () => readConversation(conversationId),
    { needs: 'user', untilAnswered: true },
  )
  const party = computed<CardPickContext>(() => {
    const { dealerId = 0, buyerUserId = 0 } = conversation.value ?? {}
    return { dealerId, buyerUserId }
  })
  // With user 7 and a `dealerUserId` of 7 this is the dealer, even if the buyer has the same id,
  // as that is compared first. Ids of 0 or less, an unloaded conversation and an outsider give ''.
  const role = computed<ChatRole>(() => {
    const { dealerUserId, buyerUserId } = conversation.value ?? {}
    const userId = sessionUserId.value
    if (userId <= 0) return ''
    if (dealerUserId === userId) return CHAT_ROLE_DEALER
    return buyerUserId === userId ? CHAT_ROLE_BUYER : ''
  })
  /** As the message centre has it. */
  const peerName = computed(() => cleanPeerName(conversation.value?.otherUserName ?? ''))
  const pickKind = ref('')
  const pick = useCardPickList(
    () => pickKind.value,
    () => party.value,
  )

  // The kind has to be set before the load, because the list reads it through its getter.
  function openPick(kind: string): void {
    pickKind.value = kind
    pick.reset()
    void pick.load()
  }

  function onPick({ id }: CardPickRow): void {
    const type = CARD_TYPES[pickKind.value]
    if (type) void sendCard(type, cardPayloadOf(type, id))
  }

  return { role, peerName, resolveRole, pick, openPick, onPick }
}
