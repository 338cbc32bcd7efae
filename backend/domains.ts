import { accounts } from './accounts'
import { addressBook } from './address-book'
import { cart } from './cart'
import { catalogue } from './catalogue'
import { clips } from './clips'
import { community } from './community'
import { contracts } from './contracts'
import type { Domain } from './core/backend'
import { dealers } from './dealers'
import { dictionaries } from './dictionaries'
import { disputes } from './disputes'
import { files } from './files'
import { home } from './home'
import { logistics } from './logistics'
import { merchantServices } from './merchant-services'
import { merchantVehicles } from './merchant-vehicles'
import { messaging } from './messaging'
import { notices } from './notices'
import { orders } from './orders'
import { outbox } from './outbox'
import { partners } from './partners'
import { payments } from './payments'
import { platform } from './platform'
import { push } from './push'
import { services } from './services'
import { shop } from './shop'
import { staff } from './staff'
import { tracking } from './tracking'
import { usedCars } from './used-cars'
import { vin } from './vin'

/** All parts of the backend. A new state is filled in this order. */
export const domains: Domain[] = [
  files,
  clips,
  outbox,
  platform,
  push,
  accounts,
  addressBook,
  dictionaries,
  catalogue,
  dealers,
  partners,
  logistics,
  usedCars,
  services,
  community,
  home,
  cart,
  payments,
  contracts,
  tracking,
  disputes,
  orders,
  messaging,
  notices,
  shop,
  staff,
  merchantVehicles,
  merchantServices,
  vin,
]
