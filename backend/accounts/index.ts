import type { Domain } from '../core/backend'
import { blocksSchema } from './blocks'
import { captchaSchema } from './captcha'
import { codesSchema } from './codes'
import { accountRoutes } from './routes'
import { sampleBuyers } from './sample'
import { sessionsSchema } from './sessions'
import { usersSchema } from './users'

/** Who people are: sign-up and sign-in, profile, deletion, and whom they have blocked. */
export const accounts: Domain = {
  schema: usersSchema + sessionsSchema + captchaSchema + codesSchema + blocksSchema,
  sample: sampleBuyers,
  routes: accountRoutes,
  forgetUser: ({ db }, userId) =>
    void db.run('delete from blocks where userId = :userId', { userId }),
}
