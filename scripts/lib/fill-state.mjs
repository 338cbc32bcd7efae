import Sqlite from 'libsql'

const DEALERS = 2_000
const CARS = 50_000
const ORDERS = 20_000
const POSTS = 20_000
const NOTICES = 20_000
/** Each with a user of its own. */
const CHATS = DEALERS

/**
 * Repeats the rows of a table until it has as many more. `changes` has the columns that differ, as SQL in which `n`
 * counts the new rows; those of the repeated row are called as usual.
 */
function repeatRows(db, table, count, changes) {
  const columns = db.prepare(`select name from pragma_table_info('${table}')`).all()
  const names = columns.map(({ name }) => name).filter((name) => changes[name] !== null)
  db.exec(`
    create temp table sample as select row_number() over () - 1 as place, * from ${table};
    create index temp.sample_place on sample (place);
    with recursive numbers (n) as (select 1 union all select n + 1 from numbers where n < ${count})
    insert into ${table} (${names}) select ${names.map((name) => changes[name] ?? name)}
    from numbers join sample on place = n % (select count(*) from sample);
    drop table sample`)
}

/** The rows that were added last to a table, one for each `n`. */
const added = (table, count) => `(select max(id) from ${table}) - ${count} + n`
const anyDealer = 'n % (select max(id) from dealers) + 1'
const itsSeller = `(select min(id) from users where users.dealerId = ${anyDealer})`
const earlier = `strftime('%Y-%m-%dT%H:%M:%SZ', createdAt, -n || ' minutes')`

/** Makes a large platform out of the sample data in a state file that no backend has open. */
export function fillState(file) {
  const db = new Sqlite(file)
  db.exec('begin')
  repeatRows(db, 'dealers', DEALERS, { id: null })
  repeatRows(db, 'users', DEALERS, {
    id: null,
    type: "'dealer'",
    email: "''",
    phone: "'199' || printf('%08d', n)",
    dealerId: added('dealers', DEALERS),
  })
  repeatRows(db, 'vehicles', CARS, {
    id: null,
    dealerId: anyDealer,
    publisherId: itsSeller,
    price: 'price + n % 997 * 10',
    vin: "substr(vin, 1, 11) || printf('%06d', n)",
    lockedBy: '0',
    createdAt: earlier,
  })
  repeatRows(db, 'vehicleViews', CARS, { vehicleId: added('vehicles', CARS) })
  repeatRows(db, 'orders', ORDERS, {
    id: null,
    dealerId: anyDealer,
    sellerId: itsSeller,
    createdAt: earlier,
  })
  const ofOrder = { id: null, orderId: added('orders', ORDERS) }
  for (const table of ['orderLines', 'payments', 'trackingEvents'])
    repeatRows(db, table, ORDERS, ofOrder)
  repeatRows(db, 'posts', POSTS, { id: null, replyCount: '0', createdAt: earlier })
  repeatRows(db, 'postComments', POSTS, {
    id: null,
    postId: added('posts', POSTS),
    parentId: '0',
    rootId: '0',
  })
  repeatRows(db, 'notices', NOTICES, { id: null, createdAt: earlier })
  repeatRows(db, 'conversations', CHATS, { id: null, buyerUserId: added('users', DEALERS) })
  repeatRows(db, 'messages', CHATS, {
    id: null,
    conversationId: added('conversations', CHATS),
    senderUserId: added('users', DEALERS),
    createdAt: earlier,
  })
  db.exec('commit')
  db.close()
}
