/** Addresses that the backend answers; every other one belongs to the app. */
export const isBackendPath = (url: string): boolean =>
  /^\/(api|files|outbox|livechat|m|zh|en|ru)(\/|\?|$)/.test(url)
