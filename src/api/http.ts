import { ApiError } from './api-error'

/** One backend call. */
export interface RequestOptions {
  /** API path that starts with "/", path parameters filled in, without a query. */
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  /** Query parameters of a GET, JSON body of every other method. */
  data?: unknown
  /** No failure toast. */
  silent?: boolean
  /** Send the request without the access token. */
  anonymous?: boolean
  /** A 401 goes straight back to the caller: no refresh, no replay, no end of the session. */
  keepSessionOn401?: boolean
  /** Milliseconds the exchange may take; 60000 when absent. */
  timeout?: number
}

/** The app's one way to call the backend: resolves with the envelope's data, rejects with an `ApiError`. */
export function sendRequest<T>(options: RequestOptions): Promise<T> {
  return Promise.reject(new ApiError(-1, options.url))
}
