/**
 * The replies of the endpoints without their data, by method and path. One that the cache has kept may stem from an older
 * version of the app, whose records had fewer fields.
 */
export const emptyReplies = new Map<string, unknown>()
