import type { IceServer, PeerSignal } from '@/platform/network/peer-link'

// What the app and the messaging service send each other on their socket, as JSON texts.

/** Who logs in, with the signature that the backend has issued. */
export interface ImCredentials {
  sdkAppId: number
  userId: string
  userSig: string
}

export interface ImMessage {
  /** The account of who gets it. */
  toUserId: string
  /** A random text that names the message for its sender: sent again with it, the message is the same one. */
  mark?: string
  /** "custom" for a card or a call, whose JSON text is `data`. */
  msgType: 'text' | 'custom' | 'image' | 'video' | 'file'
  text?: string
  data?: string
  desc?: string
  /** Where the service has put the file. */
  fileUrl?: string
  fileName?: string
  fileSize?: number
  /** The notification that the other one gets. */
  pushTitle: string
  pushDesc: string
  pushExt: string
}

/** What the two apps of a call tell each other. */
export type RoomSignal =
  /** I am there; my camera films, or does not. */
  | { isFilming: boolean }
  /** About one link: both sides may begin one, and one may follow another. */
  | ({ link: string } & PeerSignal)

/** The answer to a message bears its id. */
export type ImAnswer =
  | { type: 'sent'; id: number; msgKey: string; msgTime: number }
  | { type: 'failed'; id: number; message: string }

export type AppFrame =
  /** The first one: nothing else is taken before it. */
  | ({ type: 'login' } & ImCredentials)
  | ({ type: 'send'; id: number } & ImMessage)
  /** Into the room of a call, which only those find to whom the call was offered. */
  | { type: 'join'; roomId: number }
  | { type: 'signal'; roomId: number; data: RoomSignal }
  | { type: 'leave'; roomId: number }

export type ServiceFrame =
  | { type: 'loggedIn' }
  /** The signature has run out: a new one is asked for. */
  | { type: 'refused'; message: string }
  | ImAnswer
  /** `text` and `cdnUrl` are what a chat shows until it has the backend's copy. */
  | {
      type: 'message'
      msgKey: string
      /** Epoch seconds. */
      msgTime: number
      fromUserId: string
      peerUserId: string
      msgType: string
      text: string
      cdnUrl: string
      fileName: string
      fileSize: number
      customData: string
      customDesc: string
    }
  | {
      type: 'joined'
      roomId: number
      /** How many are there already. */
      peers: number
      /** A simulated person never comes, and yet is on the phone. */
      isSimulated: boolean
      /** By them the apps find each other. */
      iceServers: readonly IceServer[]
    }
  | { type: 'signal'; roomId: number; data: RoomSignal }
  /** Somebody has left the room, or lost the connection. */
  | { type: 'left'; roomId: number }
