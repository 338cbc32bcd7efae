import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { DRAWN, fileKey } from './keys'
import { findFile } from './store'

/** The key of a file that the caller has uploaded. Only simulated people send drawn ones. */
export function ownFile(call: Call<User>, keyOrAddress: string): string {
  const key = fileKey(keyOrAddress)
  const isDrawn = call.isSimulated && key.startsWith(DRAWN)
  if (!isDrawn && findFile(call, key)?.ownerId !== call.user.id)
    throw refusal(
      '文件不存在，请重新上传',
      'The file is not there. Please upload it again',
      'Файл не найден. Загрузите его ещё раз',
    )
  return key
}

/** The same for what somebody else relies on: it stays, whatever becomes of its sender. */
export function handOver(call: Call<User>, keyOrAddress: string): string {
  const key = ownFile(call, keyOrAddress)
  call.db.run('update files set isHandedOver = 1 where key = :key', { key })
  return key
}
