import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import {
  pickDocuments,
  pickImages,
  pickVideo,
  type PickedFile,
  type PickResult,
} from '@/platform/device/pickers'
import { MB } from '@/utils/number-format'
import { TOOL_FILE, TOOL_IMAGE, TOOL_VIDEO } from './chat-tools'

export type ChatMediaType = 'image' | 'video' | 'file'

export interface MediaPick extends PickedFile {
  mediaType: ChatMediaType
}

/** The largest file of each kind that can be sent, in bytes. */
export const MEDIA_SIZE_LIMITS: Readonly<Record<ChatMediaType, number>> = {
  image: 10 * MB,
  video: 50 * MB,
  file: 20 * MB,
}

const CHAT_FILE_EXTENSIONS = [
  ...['jpg', 'png', 'gif', 'webp', 'mp4', 'mov', 'avi', 'webm'],
  ...['pdf', 'doc', 'docx', 'xls', 'xlsx'],
]

const PICKERS: Record<string, { mediaType: ChatMediaType; pick: () => Promise<PickResult> }> = {
  [TOOL_IMAGE]: { mediaType: 'image', pick: () => pickImages() },
  [TOOL_VIDEO]: { mediaType: 'video', pick: () => pickVideo() },
  // A picture or video that is picked here goes as the file that it is.
  [TOOL_FILE]: {
    mediaType: 'file',
    pick: () => pickDocuments({ extensions: CHAT_FILE_EXTENSIONS }),
  },
}

/** Lets the user pick what the tool is for; undefined when nothing was picked. Call it within a tap. */
export async function pickChatMedia(toolKey: string): Promise<MediaPick | undefined> {
  const picker = PICKERS[toolKey]
  if (toolKey === TOOL_IMAGE) recordBreadcrumb('tap:pick_image')
  const file = (await picker?.pick())?.files[0]
  return picker && file && { ...file, mediaType: picker.mediaType }
}
