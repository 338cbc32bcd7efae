/*
 * Leads a tapped row to its page by its kind: a chat, a comment thread or, for what is left, a
 * notice. Only a notice row marks anything here, since it may stand for several notices of which
 * its page shows one.
 */
import { markNotificationsRead } from '@/composables/messages/read-notifications'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_CHAT } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { MSG_ROW_KIND_COMMENT, MSG_ROW_KIND_CONV } from './message-items'
import type { MessageRowView } from './message-rows'

/** Opens what a row stands for. */
export function openMessageRow({ kind, id, who, readOnly, unreadIds }: MessageRowView): void {
  if (kind === MSG_ROW_KIND_CONV) {
    // Both values travel as text in the URL, so false becomes an empty string.
    const query = { conversationId: id, peerName: who, readOnly: readOnly ? '1' : '' }
    void openPage(pageUrl(PAGE_CHAT, query))
  } else if (kind === MSG_ROW_KIND_COMMENT) {
    void openPage(pageUrl('/pages/common/message/interact/interact', { id }))
  } else {
    // The page marks the one that it shows.
    void markNotificationsRead(unreadIds.filter((unreadId) => unreadId !== id))
    void openPage(pageUrl('/pages/common/message/notice/notice', { id }))
  }
}
