import { uploadFile, type FileUpload } from '@/platform/network/upload'
import { fillHoles } from '@/utils/record'
import { ApiError, NETWORK_ERROR_CODE } from './api-error'
import { authHeader, buildApiUrl, readEnvelope } from './backend-reply'
import type { UploadEndpoints } from './endpoints'
import { sendWithTokens } from './http'
import { getSessionId } from './tokens'

export interface Upload<Reply> {
  /** The envelope's data; rejects with an `ApiError`. Callers decide what the user sees. */
  reply: Promise<Reply>
  abort: () => void
}

/** How an upload fails that the app itself has ended. */
export const UPLOAD_ABORTED = new ApiError(NETWORK_ERROR_CODE, '')

/**
 * Sends a local file to the backend, and once more when the session had to be renewed for it. One that is still on its way
 * when somebody else signs in ends as if the app had ended it, so that nothing follows from it in his name.
 */
export function startUpload<E extends keyof UploadEndpoints>(
  endpoint: E,
  emptyReply: UploadEndpoints[E]['reply'],
  path: string,
  options?: Pick<FileUpload, 'timeout' | 'onProgress'>,
): Upload<UploadEndpoints[E]['reply']> {
  const url = buildApiUrl(endpoint.slice('POST '.length))
  let abortSending = () => {}
  const session = getSessionId()
  let isAborted = false

  async function send() {
    if (isAborted) throw UPLOAD_ABORTED
    const { result, abort } = uploadFile({ ...options, url, path, headers: authHeader() })
    abortSending = abort
    const answer = await result
    if (isAborted || getSessionId() !== session) throw UPLOAD_ABORTED
    // The platform's text is no text for users.
    if ('error' in answer) throw new ApiError(NETWORK_ERROR_CODE, '')
    const { code, message, data } = readEnvelope(answer.body)
    if (code !== 0) throw new ApiError(code, message)
    return fillHoles(data, emptyReply)
  }

  return {
    reply: sendWithTokens(send),
    abort() {
      isAborted = true
      abortSending()
    },
  }
}
