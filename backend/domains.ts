import { accounts } from './accounts'
import type { Domain } from './core/backend'
import { dealers } from './dealers'
import { files } from './files'
import { notices } from './notices'
import { outbox } from './outbox'
import { platform } from './platform'
import { push } from './push'
import { usedCars } from './used-cars'

/** All parts of the backend. A new state is filled in this order. */
export const domains: Domain[] = [
  files,
  outbox,
  platform,
  push,
  notices,
  accounts,
  dealers,
  usedCars,
]
