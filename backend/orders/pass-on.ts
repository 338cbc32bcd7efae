import type { Backend } from '../core/backend'

/** Gives the unfinished orders of somebody who leaves a dealer to the dealer's own account. */
export const passOnOrders = ({ db }: Backend, userId: number): void =>
  void db.run(
    `update orders set sellerId = main.id
     from users as main
     where sellerId = :userId and orders.status not in ('COMPLETED', 'CANCELLED')
       and main.dealerId = orders.dealerId and main.type = 'dealer' and main.status = 1`,
    { userId },
  )
