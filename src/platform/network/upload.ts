import { fileBlob, findFile } from '../files/table'
import type { HttpAnswer, NetworkFailure } from './answer'
import { noteUnderWay } from './under-way'

export interface FileUpload {
  url: string
  /** Local path of the file. */
  path: string
  /** Name of the form field that holds the file; "file" when absent. */
  field?: string
  headers?: Record<string, string>
  /** Milliseconds the upload may take; 10 minutes when absent. */
  timeout?: number
  /** Called with the part that is sent, from 0 to 1. */
  onProgress?: (part: number) => void
}

export interface UploadTask {
  /** Never rejects: any HTTP status is an answer, and all else a failure with its text. */
  result: Promise<HttpAnswer | NetworkFailure>
  abort: () => void
}

function readHeaders(request: XMLHttpRequest) {
  const lines = request.getAllResponseHeaders().trim().split(/\r?\n/)
  return Object.fromEntries(lines.map((line) => line.split(/:\s*(.*)/, 2)))
}

/** Sends a local file as a multipart form and hands out the running task at once. */
export function uploadFile({
  url,
  path,
  field = 'file',
  headers = {},
  timeout = 600_000,
  onProgress,
}: FileUpload): UploadTask {
  const file = findFile(path)
  if (!file) {
    return { result: Promise.resolve({ error: `no such file: ${path}` }), abort: () => {} }
  }

  const form = new FormData()
  form.append(field, fileBlob(file), path.split('/').at(-1))

  const request = new XMLHttpRequest()
  const abort = () => request.abort()
  const { move, settle } = noteUnderWay(abort)
  const result = new Promise<HttpAnswer | NetworkFailure>((resolve) => {
    request.onload = () =>
      resolve({
        status: request.status,
        headers: readHeaders(request),
        body: request.responseText,
      })
    request.onerror = () => resolve({ error: 'upload failed' })
    request.ontimeout = () => resolve({ error: 'upload timed out' })
    request.onabort = () => resolve({ error: 'upload aborted' })
    request.upload.onprogress = ({ loaded, total }) => {
      move()
      onProgress?.(total ? loaded / total : 0)
    }
    try {
      request.open('POST', url)
      request.timeout = timeout
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
      request.send(form)
    } catch (error) {
      resolve({ error: String(error) })
    }
  })
  void result.then(settle)
  return { result, abort }
}
