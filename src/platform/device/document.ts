import { fileBlob, findFile } from '../files/table'

function saveFile(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
}

/**
 * Shows a local PDF in the browser's reader, in a window of its own; where that is refused, and for any other kind,
 * the browser saves the file. False when there is no such file.
 */
export function openDocument(path: string): boolean {
  const file = findFile(path)
  if (!file) return false
  const name = path.split('/').at(-1)!
  const isPdf = /\.pdf$/i.test(name)
  // The kind is ours to say: a page in disguise would run with the rights of the app.
  const type = isPdf ? 'application/pdf' : 'application/octet-stream'
  const address = URL.createObjectURL(new Blob([fileBlob(file)], { type }))
  if (!isPdf || !window.open(address, '_blank')) saveFile(address, name)
  return true
}
