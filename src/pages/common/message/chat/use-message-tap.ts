/*
 * Answers a tap on a chat row. A failed row is tried again; any other first passes through
 * withOpenFile, which renews an expired media address, and then goes to the handler that OPEN
 * holds for its kind. Pictures, videos and calls are looked up by id in the history, while files,
 * voice messages and cards work from the row itself. The preview shares one list of gallery items,
 * which is filled anew before it opens.
 */
import { shallowRef } from 'vue'
import { hasExpired } from '@/api/object-address'
import { firstSourceUrl, keyToSignedUrl } from '@/api/object-storage'
import { findImageUrl } from '@/components/app-image/image-urls'
import type { GalleryItem } from '@/components/media-gallery/gallery-items'
import { useMediaPreview } from '@/components/media-preview/use-media-preview'
import { useActions } from '@/composables/actions/use-actions'
import { CALL_KIND_AUDIO, CALL_KIND_VIDEO, type CallKind } from '@/composables/call/call-signal'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { openWebDocument } from '@/composables/navigation/open-web-document'
import { translate } from '@/locale/locale'
import { openDocument } from '@/platform/device/document'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_USED_CAR_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import type { ChatRowView } from './chat-row-view'
import { useVoicePlayer } from './use-voice-player'

export interface MessageTapOptions {
  /** The messages of the history, whose pictures and videos open side by side. */
  messages: () => readonly ChatMessage[]
  refresh: () => Promise<unknown>
  retryRow: (id: number) => Promise<unknown>
  startCall: (kind: CallKind) => void
}

async function toGalleryItem({ kind, mediaUrl }: ChatMessage): Promise<GalleryItem> {
  const plain = { title: '', durationText: '' }
  if (kind === 'image') {
    return { ...plain, kind, url: await findImageUrl(mediaUrl), playable: false, videoUrl: '' }
  }
  // A video has its address resolved here, before the gallery opens, and carries it in videoUrl;
  // url stays empty, so the item has no still picture.
  const videoUrl = await firstSourceUrl([{ url: mediaUrl }])
  return { ...plain, kind: 'video', url: '', playable: true, videoUrl }
}

/** What a tap on a message does. */
export function useMessageTap({ messages, refresh, retryRow, startCall }: MessageTapOptions) {
  const previewItems = shallowRef<readonly GalleryItem[]>([])
  const { open, preview } = useMediaPreview(() => previewItems.value)
  const voice = useVoicePlayer()

  /** The row with a file that opens: in a chat that stays open for days, its address runs out. */
  async function withOpenFile(row: ChatRowView): Promise<ChatRowView> {
    if (!hasExpired(row.mediaUrl)) return row
    await refresh()
    // The history is read again because the refresh may have replaced its messages. A row that is
    // no longer found there keeps its old address.
    const { mediaUrl } = messages().find(({ id }) => id === row.id) ?? row
    return { ...row, mediaUrl }
  }

  async function openPreview({ id }: ChatRowView): Promise<void> {
    const media = messages().filter(
      ({ kind, mediaUrl, isRecalled }) =>
        (kind === 'image' || kind === 'video') && mediaUrl && !isRecalled,
    )
    // Promise.all keeps the order of media, so an index into media also fits previewItems. The
    // items must be in place before open is called. One address that fails to resolve rejects the
    // whole list, and nothing opens.
    previewItems.value = await Promise.all(media.map(toGalleryItem))
    // With a text, picture 5, a recalled picture 6 and video 7 in the history, a tap on 7 opens
    // index 1. A row that the filter left out, or that is not in the history, gives -1 and opens
    // nothing.
    const index = media.findIndex((message) => message.id === id)
    if (index >= 0) open(index)
  }

  async function openFile({ mediaUrl, fileName, sendState }: ChatRowView): Promise<void> {
    // One that is on its way still lies on the phone.
    if (sendState) openDocument(mediaUrl)
    else await openWebDocument(await keyToSignedUrl(mediaUrl), fileName)
  }

  function openCard({ card }: ChatRowView): void {
    if (card?.target === 'vehicle') {
      void openPage(pageUrl(PAGE_USED_CAR_DETAIL, { id: card.refId }))
    } else showToast(translate('common.apiPending'))
  }

  function callBack({ id }: ChatRowView): void {
    const { callType } = messages().find((message) => message.id === id)?.call ?? {}
    // Without a call record, or with any type but video, the call back is an audio call.
    startCall(callType === CALL_KIND_VIDEO ? CALL_KIND_VIDEO : CALL_KIND_AUDIO)
  }

  const OPEN: Readonly<Record<ChatRowView['kind'], (row: ChatRowView) => unknown>> = {
    text: () => {},
    image: openPreview,
    video: openPreview,
    audio: voice.toggle,
    file: openFile,
    card: openCard,
    call: callBack,
  }

  const { onMessageTap } = useActions(
    {
      async onMessageTap(row: ChatRowView) {
        if (row.sendState === 'failed') await retryRow(row.id)
        else await OPEN[row.kind](await withOpenFile(row))
      },
    },
    { keyOf: ({ id }) => id },
  )

  return { onMessageTap, preview, playingId: voice.playingId }
}
