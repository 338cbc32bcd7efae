import type { CommentReply, MyVehicleComment } from '@/api/vehicle-comments'
import { translate } from '@/locale/locale'
import { monthDayTimeText } from '@/stores/time-texts'
import { joinNonEmpty } from '@/utils/text'

/** 05-12 14:03; "" for no time. */
export const interactTimeText = monthDayTimeText

/** An answer as it is drawn. */
export interface InteractReplyView {
  reply: CommentReply
  isMine: boolean
  name: string
}

/** The answers that say something. Call it where they are drawn, so that the names follow the language. */
export const buildInteractReplies = (
  { replies }: MyVehicleComment,
  viewerId: number,
): InteractReplyView[] =>
  replies
    .filter(({ content }) => content)
    .map((reply) => {
      const isMine = viewerId > 0 && reply.userId === viewerId
      const nameless = translate(`buyerMessageInteract.${isMine ? 'me' : 'unknownUser'}`)
      return { reply, isMine, name: reply.userName || nameless }
    })

/** "3 replies · 05-12 14:03": how many there are, and when the last of all was written. */
export function interactMetaText({ replies, replyCount, createdAt }: MyVehicleComment): string {
  const latest = replies.findLast((reply) => reply.createdAt)?.createdAt ?? createdAt
  return joinNonEmpty(
    [translate('common.replyCount', [replyCount]), interactTimeText(latest)],
    ' · ',
  )
}
