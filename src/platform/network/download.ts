import { addMediaFile } from '../files/media-files'
import type { NetworkFailure } from './answer'

export interface FileDownload {
  url: string
  /** The file's name, with the extension by which its kind is told. */
  name: string
  /** Milliseconds the download may take; 10 minutes when absent. */
  timeout?: number
}

/** Loads a file and gives its local path, which lasts for the run. Never rejects. */
export async function downloadFile({
  url,
  name,
  timeout = 600_000,
}: FileDownload): Promise<{ path: string } | NetworkFailure> {
  try {
    const response = await fetch(url, { signal: AbortSignal.timeout(timeout) })
    if (!response.ok) return { error: `status ${response.status}` }
    return { path: addMediaFile(await response.blob(), name) }
  } catch (error) {
    return { error: String(error) }
  }
}
