import { addMediaFile } from '../files/media-files'
import type { NetworkFailure } from './answer'
import { startDeadline } from './deadline'
import { noteUnderWay } from './under-way'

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
  const controller = new AbortController()
  const end = (reason: Error) => controller.abort(reason)
  const stopWaiting = startDeadline(() => end(new Error('no answer in time')), timeout)
  const { move, settle } = noteUnderWay(end)
  try {
    const response = await fetch(url, { signal: controller.signal })
    if (!response.ok) return { error: `status ${response.status}` }
    const parts = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      transform(part, stream) {
        move()
        stream.enqueue(part)
      },
    })
    const { headers } = response
    const file = await new Response(response.body?.pipeThrough(parts), { headers }).blob()
    return { path: addMediaFile(file, name) }
  } catch (error) {
    return { error: String(error) }
  } finally {
    stopWaiting()
    settle()
  }
}
