import { ApiError, apiErrorMessage, NETWORK_ERROR_CODE } from './api-error'
import { endpoint } from './endpoints'
import { quietly, showErrorToast } from './error-toast'
import { isHttpUrl, needsResign, ossKeyFromUrl, resizedUrl } from './object-address'
import { startUpload, UPLOAD_ABORTED, type Upload } from './upload'

export const OssObjectRef = {
  /** Path inside the bucket, without a leading "/". */
  key: '',
  bucket: '',
}
export type OssObjectRef = typeof OssObjectRef

export interface SignUrlRequest {
  key: string
  bucket?: string
  disposition?: string
}

export const SignedUrl = {
  ...OssObjectRef,
  /** Opens the object for `expiresIn` seconds. */
  url: '',
  expiresIn: 0,
}
export type SignedUrl = typeof SignedUrl

export interface StorageEndpoints {
  'GET /common/oss/sign-url': { query: SignUrlRequest; reply: SignedUrl }
  'POST /common/oss/delete': { body: OssObjectRef }
}

const DISPLAY_WIDTH = 1000

export const deleteOssObject = endpoint('POST /common/oss/delete')
export const signOssUrl = endpoint('GET /common/oss/sign-url', SignedUrl)

/**
 * Uploads a local file; records take the `key` it gets. Tells the user of a failure and rejects with an `ApiError`. The
 * caller can end it without a word by the running upload that it is handed.
 */
export async function uploadOssFile(
  path: string,
  onStart?: (upload: Upload<OssObjectRef>) => void,
): Promise<OssObjectRef> {
  const upload = startUpload('POST /common/oss/upload', OssObjectRef, path)
  onStart?.(upload)
  try {
    return await upload.reply
  } catch (failure) {
    if (failure !== UPLOAD_ABORTED) showErrorToast(apiErrorMessage(failure, ''))
    throw failure
  }
}

async function signedUrlOf(key: string): Promise<string> {
  const { url } = await signOssUrl({ key })
  // What comes back is opened and embedded, so it must be no other kind of address.
  if (!isHttpUrl(url)) throw new ApiError(NETWORK_ERROR_CODE, '')
  return url
}

/** The address of an object key; an address stays as it is. Rejects when the backend does not sign the key. */
export async function keyToSignedUrl(keyOrAddress: string): Promise<string> {
  if (!keyOrAddress || isHttpUrl(keyOrAddress)) return keyOrAddress
  return signedUrlOf(keyOrAddress)
}

/** What `resolveImageUrl` gives where it needs no call, and "" where it would: for records from the cache. */
export function absoluteImageOrEmpty(keyOrAddress: string, width = DISPLAY_WIDTH): string {
  const isReady = isHttpUrl(keyOrAddress) && !needsResign(keyOrAddress)
  return isReady ? resizedUrl(keyOrAddress, width) : ''
}

/** The address at which a picture of a record loads, given its key or address; rejects when there is none. */
export async function resolveImageUrl(keyOrAddress = '', width?: number): Promise<string> {
  if (!keyOrAddress) return ''
  return absoluteImageOrEmpty(keyOrAddress, width) || signedUrlOf(ossKeyFromUrl(keyOrAddress))
}

/**
 * Like `resolveImageUrl`, with "" in place of a failure: one missing picture must not cost a whole list, and several
 * must not tell the user one after the other.
 */
export async function tryResolveImageUrl(keyOrAddress = '', width?: number): Promise<string> {
  return quietly(() => resolveImageUrl(keyOrAddress, width)).catch(() => '')
}

/** The address of the first source of a video that can be had; "" when there is none. */
export async function firstSourceUrl(
  sources: readonly ({ url: string } | null | undefined)[],
): Promise<string> {
  for (const source of sources) {
    const address = await keyToSignedUrl(source?.url ?? '').catch(() => '')
    if (address) return address
  }
  return ''
}
