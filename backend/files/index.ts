import type { OssObjectRef } from '../../src/api/object-storage'
import type { Domain } from '../core/backend'
import { DAY } from '../core/clock'
import { filter, text } from '../core/readers'
import { route, uploadRoute } from '../core/route'
import { anyone, signedIn } from '../core/who'
import { fileAddress, fileKey } from './keys'
import { filePages } from './pages'
import { filesSchema, findFile, removeFile, saveFile } from './store'

/** The object store has one bucket, whose name nobody reads. */
const BUCKET = 'velmor'

const objectRef = (key: string): OssObjectRef => ({ key, bucket: BUCKET })

/** Uploaded files, and the pictures that are drawn for the sample data. */
export const files: Domain = {
  schema: filesSchema,
  pages: filePages,
  routes: [
    uploadRoute('POST /common/oss/upload', signedIn, async (call, file) =>
      objectRef((await saveFile(call, call.user.id, file)).key),
    ),
    route(
      'GET /common/oss/sign-url',
      anyone,
      { key: text, bucket: filter(text), disposition: filter(text) },
      (call) => {
        const key = fileKey(call.query.key)
        return { ...objectRef(key), url: fileAddress(call, call.origin, key), expiresIn: DAY }
      },
    ),
    // Only who has brought a file takes it away, until others rely on it; for anybody else there is none.
    route('POST /common/oss/delete', signedIn, { key: text, bucket: text }, (call) => {
      const file = findFile(call, fileKey(call.body.key))
      if (file?.ownerId === call.user.id && !file.isHandedOver) removeFile(call, file)
    }),
  ],
}
