import { accounts } from './accounts'
import { cart } from './cart'
import { catalogue } from './catalogue'
import { clips } from './clips'
import type { Domain } from './core/backend'
import { dealers } from './dealers'
import { dictionaries } from './dictionaries'
import { files } from './files'
import { home } from './home'
import { notices } from './notices'
import { outbox } from './outbox'
import { platform } from './platform'
import { push } from './push'
import { services } from './services'
import { usedCars } from './used-cars'

/** All parts of the backend. A new state is filled in this order. */
export const domains: Domain[] = [
  files,
  clips,
  outbox,
  platform,
  push,
  notices,
  accounts,
  dictionaries,
  catalogue,
  dealers,
  usedCars,
  services,
  home,
  cart,
]
