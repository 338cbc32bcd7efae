import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import {
  fileAt,
  pickDocuments,
  pickImages,
  pickVideo,
  type PickedFile,
} from '@/platform/device/pickers'
import { openablePicture } from '@/utils/choose-images'
import { MB } from '@/utils/number-format'
import { shrinkPhoto } from '@/utils/shrink-picture'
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

/** A photo that the other side can open, no larger than it is looked at. */
async function pickPhoto(): Promise<PickedFile | undefined> {
  const picked = (await pickImages()).files[0]
  // Made anew, it would stand still.
  if (!picked || /\.gif$/i.test(picked.name)) return picked
  const photo = await openablePicture(picked.path)
  return photo ? fileAt(await shrinkPhoto(photo)) : undefined
}

interface ChatPicker {
  mediaType: ChatMediaType
  pick: () => Promise<PickedFile | undefined>
}

const PICKERS: Record<string, ChatPicker> = {
  [TOOL_IMAGE]: { mediaType: 'image', pick: pickPhoto },
  [TOOL_VIDEO]: { mediaType: 'video', pick: async () => (await pickVideo()).files[0] },
  // A picture or video that is picked here goes as the file that it is.
  [TOOL_FILE]: {
    mediaType: 'file',
    pick: async () => (await pickDocuments({ extensions: CHAT_FILE_EXTENSIONS })).files[0],
  },
}

/** Lets the user pick what the tool is for; undefined when nothing was picked. Call it within a tap. */
export async function pickChatMedia(toolKey: string): Promise<MediaPick | undefined> {
  const picker = PICKERS[toolKey]
  if (toolKey === TOOL_IMAGE) recordBreadcrumb('tap:pick_image')
  const file = await picker?.pick()
  return picker && file && { ...file, mediaType: picker.mediaType }
}
