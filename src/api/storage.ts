export interface OssObjectRef {
  /** Path inside the bucket, without a leading "/". */
  key: string
  bucket: string
}

export interface SignUrlRequest {
  key: string
  bucket?: string
  disposition?: string
}

export interface SignedUrl extends OssObjectRef {
  /** Opens the object for `expiresIn` seconds. */
  url: string
  expiresIn: number
}

export interface StorageEndpoints {
  'GET /common/oss/sign-url': { query: SignUrlRequest; reply: SignedUrl }
  'POST /common/oss/delete': { body: OssObjectRef }
}
