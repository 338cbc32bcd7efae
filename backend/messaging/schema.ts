/*
 * Holds the tables behind the chats and the shape in which their rows are read. A conversation is
 * one row for each pair of buyer and dealer user, whatever car they talk about, and messages point
 * to it by conversationId. The schema is plain SQL text, so the interfaces below have to be kept
 * in step with it by hand.
 */
import type { SendMessageRequest } from '../../src/api/conversations'

/** Who talks with whom, and what they have said. */
export const messagingSchema = `
  create table conversations (
    id integer primary key autoincrement,
    buyerUserId integer,
    -- Somebody who works for a dealer.
    dealerUserId integer,
    -- The car they last met over, 0 when it was none.
    vehicleId integer default 0,
    -- The car that the buyer has come from and has not written about yet.
    askedCar integer default 0,
    askedAt text default '',
    createdAt text,
    unique (buyerUserId, dealerUserId)
  );
  create index conversations_dealer on conversations (dealerUserId);

  create table messages (
    id integer primary key autoincrement,
    conversationId integer,
    senderUserId integer,
    msgType text,
    content text,
    -- An object key.
    fileUrl text,
    fileName text,
    fileSize integer,
    -- Signals that only the apps read, as the offer of a call, are not shown.
    isShown integer default 1,
    -- By the one who got it.
    isRead integer default 0,
    keptByBuyer integer default 1,
    keptByDealer integer default 1,
    recalledAt text default '',
    -- When the assistant has read it, '' before.
    hintedAt text default '',
    -- The message's key in the instant-messaging service, '' for one that came another way.
    imMsgKey text default '',
    -- For a dealer's first answer: how long the buyer had waited for it.
    replySeconds integer,
    createdAt text
  );
  create index messages_conversation on messages (conversationId, id);
  create index messages_unread on messages (conversationId, senderUserId) where not isRead;
  create index messages_key on messages (conversationId, imMsgKey) where imMsgKey <> '';
  create index messages_replies on messages (senderUserId, createdAt) where replySeconds is not null;
`

/**
 * Leaves out createdAt, so code that needs it has to widen this type.
 */
export interface ConversationRow {
  id: number
  buyerUserId: number
  dealerUserId: number
  vehicleId: number
  askedCar: number
  askedAt: string
}

/**
 * The type and content of the message and its file come from SendMessageRequest, so a stored
 * message can be read like a sent one. keptByBuyer, keptByDealer and replySeconds are columns too,
 * but are not declared here.
 */
export interface MessageRow extends SendMessageRequest {
  id: number
  conversationId: number
  senderUserId: number
  /**
   * SQLite has no booleans: this and isRead are 0 or 1.
   */
  isShown: number
  isRead: number
  recalledAt: string
  hintedAt: string
  imMsgKey: string
  createdAt: string
}
