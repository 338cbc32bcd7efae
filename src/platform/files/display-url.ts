import { fileBlob, findFile } from './table'

/**
 * The address that an image, a video or a link can load: a local file becomes its blob address,
 * "/static/…" its address under the app's base path; anything else stays as it is.
 */
export function displayUrl(path: string): string {
  if (path.startsWith('/static/')) return import.meta.env.BASE_URL + path.slice(1)
  const file = findFile(path)
  if (!file) return path
  return (file.address ??= URL.createObjectURL(fileBlob(file)))
}
