import { expect, test } from 'vitest'
import { startApp } from './app'
import { loseReply } from './network'
import { button, field, isAt, signIn } from './screen'
import { tells } from './toasts'

const LOGIN = '/pages/common/login/login'
const SHELL = '/pages/buyer/shell/shell'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'

test('who sends a comment again because its reply was lost has written one', async () => {
  const app = await startApp()
  const page = await app.openAs('timur@example.com', `${DETAIL}?id=1001`)
  const comment = field(page, 'Share your thoughts…')
  await loseReply(page, '/comments')
  await comment.fill('Is the tow bar included?')
  await comment.press('Enter')
  await tells(page, 'Network error, please try again later')
  await comment.press('Enter')
  await tells(page, 'Comment posted')
  const { list } = await app.guest('GET /common/vehicles/:id/comments', { id: 1001 })
  expect(list.filter(({ content }) => content === 'Is the tow bar included?')).toHaveLength(1)
})

test('who signs in again because the reply was lost needs no other captcha', async () => {
  const app = await startApp()
  const page = await app.open(LOGIN)
  await loseReply(page, '/email-login')
  await signIn(page, 'timur@example.com')
  await tells(page, 'Network error, please try again later')
  await button(page, 'Sign in').click()
  await isAt(page, SHELL)
})
