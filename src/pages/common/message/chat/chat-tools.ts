/*
 * Lists what the chat's tool panel offers besides typing text, depending on the viewer's side. The
 * list is the common tools followed by the cards of that role. A card tool's key also leads to the
 * kind of thing to pick, through a separate table, so a new card tool needs an entry in both
 * places.
 */
import {
  PICK_KIND_CONTRACT,
  PICK_KIND_ORDER,
  PICK_KIND_SERVICE,
  PICK_KIND_VEHICLE,
} from '@/components/card-pick/card-pick-page'
import { TOOL_CALL_AUDIO, TOOL_CALL_VIDEO } from '@/composables/call/call-signal'
import type { MessageKey } from '@/locale/locale'

export const TOOL_IMAGE = 'img'
export const TOOL_FILE = 'file'
export const TOOL_VIDEO = 'video'
/**
 * These four are the keys of `PICK_KINDS`; media and call tools have no entry there, so a lookup
 * with their keys gives undefined although its type says string.
 */
export const TOOL_CARD_VEHICLE = 'card-vehicle'
export const TOOL_CARD_SERVICE = 'card-service'
export const TOOL_CARD_CONTRACT = 'card-contract'
export const TOOL_CARD_ORDER = 'card-order'

/**
 * The role values double as the property names of `CARD_TOOLS`, so both must change together.
 */
export const CHAT_ROLE_DEALER = 'dealer'
export const CHAT_ROLE_BUYER = 'buyer'

/** The side that the viewer is on; "" when that cannot be told. */
export type ChatRole = typeof CHAT_ROLE_DEALER | typeof CHAT_ROLE_BUYER | ''

export interface ChatToolItem {
  key: string
  /** Of the kit's icon font. */
  icon: string
  labelKey: MessageKey
}

const COMMON_TOOLS: readonly ChatToolItem[] = [
  { key: TOOL_IMAGE, icon: 'image', labelKey: 'commonMessageChat.mediaImage' },
  { key: TOOL_FILE, icon: 'file', labelKey: 'commonMessageChat.mediaFile' },
  { key: TOOL_VIDEO, icon: 'video-camera', labelKey: 'commonMessageChat.mediaVideo' },
  { key: TOOL_CALL_AUDIO, icon: 'phone', labelKey: 'commonMessageChat.callAudio' },
  { key: TOOL_CALL_VIDEO, icon: 'phone', labelKey: 'commonMessageChat.callVideo' },
]

/**
 * The record type makes the compiler ask for a list for each role. The unknown role has an empty
 * one, so it gets just the five common tools, while a dealer gets eight and a buyer six.
 */
const CARD_TOOLS: Readonly<Record<ChatRole, readonly ChatToolItem[]>> = {
  dealer: [
    { key: TOOL_CARD_VEHICLE, icon: 'idcard', labelKey: 'commonMessageChat.cardVehicle' },
    { key: TOOL_CARD_SERVICE, icon: 'application', labelKey: 'commonMessageChat.cardService' },
    { key: TOOL_CARD_CONTRACT, icon: 'page-fill', labelKey: 'commonMessageChat.cardContract' },
  ],
  buyer: [{ key: TOOL_CARD_ORDER, icon: 'ordered-list', labelKey: 'commonMessageChat.cardOrder' }],
  '': [],
}

/** What each card tool lets the user pick. */
export const PICK_KINDS: Readonly<Record<string, string>> = {
  [TOOL_CARD_VEHICLE]: PICK_KIND_VEHICLE,
  [TOOL_CARD_SERVICE]: PICK_KIND_SERVICE,
  [TOOL_CARD_CONTRACT]: PICK_KIND_CONTRACT,
  [TOOL_CARD_ORDER]: PICK_KIND_ORDER,
}

/** What the user can send besides text. Cards are for the two who talk. */
export const chatToolItems = (role: ChatRole): readonly ChatToolItem[] => [
  ...COMMON_TOOLS,
  ...CARD_TOOLS[role],
]
