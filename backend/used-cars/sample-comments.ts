import type { Backend } from '../core/backend'
import { dealerMembers } from '../accounts/users'
import { DAY, HOUR, timeFromNow } from '../core/clock'

interface CommentSeed {
  vehicleId: number
  by: string
  text: string
  daysAgo: number
  answer?: string
}

const COMMENTS: CommentSeed[] = [
  {
    vehicleId: 1001,
    by: 'alexey@example.com',
    daysAgo: 6,
    text: 'Есть ли отчёт по батарее?',
    answer: 'Да, ёмкость 97 %. Отчёт пришлём в чат.',
  },
  {
    vehicleId: 1001,
    by: 'omar@example.com',
    daysAgo: 4,
    text: 'Can the display be set to English?',
    answer: 'Yes, we do it before shipping, free of charge.',
  },
  { vehicleId: 1001, by: 'liwei@example.com', daysAgo: 1, text: '可以发车底照片吗？' },
  {
    vehicleId: 1002,
    by: 'timur@example.com',
    daysAgo: 5,
    text: 'Is the 86 kWh battery still under warranty?',
    answer: 'It is, until 2030 or 200 000 km.',
  },
  {
    vehicleId: 1003,
    by: 'marina@example.com',
    daysAgo: 3,
    text: 'Сколько идёт доставка до Владивостока?',
    answer: 'Обычно 12–16 дней от оплаты.',
  },
  {
    vehicleId: 1005,
    by: 'alexey@example.com',
    daysAgo: 2,
    text: 'Подогрев сидений есть спереди и сзади?',
  },
  {
    vehicleId: 1008,
    by: 'omar@example.com',
    daysAgo: 8,
    text: 'Any rust on the frame? It was sold near the sea.',
    answer: 'No rust. We can show the underside on a video call.',
  },
  { vehicleId: 1011, by: 'timur@example.com', daysAgo: 7, text: 'Does it have the diff lock?' },
]

export function sampleComments(backend: Backend): void {
  const { db } = backend
  const add = (vehicleId: number, userId: number, content: string, seconds: number, parentId = 0) =>
    db.insert('comments', {
      vehicleId,
      userId,
      parentId,
      content,
      createdAt: timeFromNow(backend, -seconds),
    })

  for (const { vehicleId, by, text, daysAgo, answer } of COMMENTS) {
    const author = db.one<{ id: number }>('select id from users where email = :by', { by })!
    const { dealerId } = db.one<{ dealerId: number }>(
      'select dealerId from vehicles where id = :vehicleId',
      { vehicleId },
    )!
    const id = add(vehicleId, author.id, text, daysAgo * DAY)
    if (answer)
      add(vehicleId, dealerMembers(backend, dealerId)[0]!.id, answer, daysAgo * DAY - 2 * HOUR, id)
  }
}
