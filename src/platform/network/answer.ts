/** What a server answered, whatever its status. */
export interface HttpAnswer {
  status: number
  /** Values by lower-case name. */
  headers: Record<string, string>
  body: string
}

/** No answer came: the network failed, the time was up or the call was aborted. */
export interface NetworkFailure {
  error: string
}
