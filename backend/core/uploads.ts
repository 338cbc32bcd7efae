import { Readable } from 'node:stream'
import type { MultipartFile } from '@fastify/multipart'
import type { FastifyError, FastifyRequest } from 'fastify'
import { malformed, refusal } from './failures'

export const LARGEST_UPLOAD_BYTES = 110 * 1024 * 1024

export interface UploadedFile {
  name: string
  type: string
  content: Readable
}

/** The parser's own refusals say what they are; all else is a body that breaks off or makes no sense. */
function refuseBody(error: unknown): never {
  throw (error as FastifyError).statusCode ? error : malformed('The upload is incomplete')
}

async function* bytesOf({ file }: MultipartFile) {
  try {
    yield* file
  } catch (error) {
    refuseBody(error)
  }
  if (file.truncated) throw refusal('文件过大', 'The file is too large', 'Файл слишком большой')
}

/** The one file that a request brings; undefined when it brings none. */
export async function readUpload(request: FastifyRequest): Promise<UploadedFile | undefined> {
  if (!request.isMultipart()) throw malformed('A file as multipart/form-data is expected')
  const part = await request.file().catch(refuseBody)
  return part && { name: part.filename, type: part.mimetype, content: Readable.from(bytesOf(part)) }
}
