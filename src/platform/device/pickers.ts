import { addMediaFile } from '../files/media-files'
import { fileBlob, findFile } from '../files/table'

export interface PickedFile {
  /** Local path, which lasts for the run. */
  path: string
  name: string
  /** Bytes. */
  size: number
}

/** Without files and without an error, the user picked nothing. */
export interface PickResult {
  files: PickedFile[]
  /** Why the picker failed; "" otherwise. */
  error: string
}

export type MediaSource = 'album' | 'camera'

export interface MediaPick {
  /** How many files the user may pick; 1 when absent. */
  count?: number
  /** Both when absent. */
  sources?: readonly MediaSource[]
}

export interface DocumentPick {
  count?: number
  /** Such as "pdf"; all kinds when absent. */
  extensions?: readonly string[]
}

interface FileChoice {
  count: number
  accept: string
  /** Goes straight to the camera. */
  camera?: boolean
}

let endLast: () => void = () => {}

function chooseFiles({ count, accept, camera }: FileChoice): Promise<File[]> {
  // Only one picker can be open: an earlier one that never answered is over.
  endLast()
  const input = document.createElement('input')
  return new Promise<File[]>((resolve, reject) => {
    endLast = () => resolve([])
    input.type = 'file'
    input.accept = accept
    input.multiple = count > 1
    input.hidden = true
    if (camera) input.setAttribute('capture', 'environment')
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
    input.addEventListener('cancel', () => resolve([]))
    document.body.append(input)
    try {
      input.showPicker()
    } catch (error) {
      reject(error)
    }
  }).finally(() => input.remove())
}

/** A local file as a picker gives it, also one that was made of what was picked. */
export function fileAt(path: string): PickedFile {
  const file = findFile(path)
  return { path, name: path.split('/').at(-1)!, size: file ? fileBlob(file).size : 0 }
}

async function pick(choice: FileChoice, isWanted: (file: File) => boolean): Promise<PickResult> {
  try {
    const chosen = await chooseFiles(choice)
    const wanted = chosen.filter(isWanted).slice(0, choice.count)
    return {
      files: wanted.map((file) => fileAt(addMediaFile(file, file.name))),
      error: chosen.length > 0 && wanted.length === 0 ? 'files of another kind' : '',
    }
  } catch (error) {
    return { files: [], error: String(error) }
  }
}

const pickMedia =
  (kind: 'image' | 'video') =>
  ({ count = 1, sources = ['album', 'camera'] }: MediaPick = {}) =>
    pick({ count, accept: `${kind}/*`, camera: !sources.includes('album') }, ({ type }) =>
      type.startsWith(`${kind}/`),
    )

/** Lets the user pick pictures. Call it within a tap. */
export const pickImages = pickMedia('image')

/** Lets the user pick a video. Call it within a tap. */
export const pickVideo = pickMedia('video')

/**
 * Lets the user pick documents. Call it within a tap. Many browsers offer the other kinds as well, so look at the names.
 */
export function pickDocuments({ count = 1, extensions = [] }: DocumentPick = {}) {
  return pick({ count, accept: extensions.map((name) => `.${name}`).join() }, () => true)
}
