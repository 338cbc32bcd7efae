import { texts, type Texts } from './texts'

/** Why a session ended, as the header "X-Auth-Reason" tells it. */
export type EndReason = 'frozen' | 'password' | 'cancel' | 'security'

/** An answer that is no success: its code and what the user reads of it. */
export class Failure extends Error {
  /** Outside the API, where no envelope tells the code. */
  readonly statusCode = 400

  constructor(
    readonly code: number,
    readonly texts: Texts | string,
    readonly endReason?: EndReason,
  ) {
    super(typeof texts === 'string' ? texts : texts.en)
  }
}

/** What was sent cannot be read: a fault of the sender's code, not of its user. */
export const malformed = (detail: string) => new Failure(400, detail)

/** A user reads it, too: not all fields of the app end there, and some are filled with what an earlier version has stored. */
export const tooLong = (most: number) =>
  new Failure(
    400,
    texts(
      `内容过长，最多 ${most} 个字符`,
      `This text is too long: at most ${most} characters`,
      `Слишком длинный текст: не больше ${most} символов`,
    ),
  )

/** The user asked for something that cannot be done now. */
export const refusal = (zh: string, en: string, ru: string) => new Failure(409, texts(zh, en, ru))

/** Nothing there, or nothing for this user: both look the same from outside. */
export const notFound = (
  what = texts(
    '内容不存在或已删除',
    'Not found or no longer available',
    'Не найдено или уже удалено',
  ),
) => new Failure(65, what)

/** What somebody answers to was taken back, which says nothing of the post or the car below which it stood. */
export const commentGone = () =>
  notFound(texts('该评论已被删除', 'This comment has been deleted', 'Этот комментарий удалён'))

export const notSignedIn = (reason?: EndReason) =>
  new Failure(401, texts('请先登录', 'Please sign in', 'Войдите в аккаунт'), reason)

export const notAllowed = () =>
  new Failure(403, texts('没有权限', 'You do not have permission', 'Недостаточно прав'))
