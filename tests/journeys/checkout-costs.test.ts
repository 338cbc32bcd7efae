/*
 * Checks that a price always comes with what it includes or leaves out: freight, customs and a
 * delivery that the seller arranges himself. The tests walk from a car to its checkout and on to
 * the order, and compare what the same sum says at each stop. Several run in Russian, where the
 * customs for Russia are shown. Addresses are changed behind the page's back, in the database or
 * through the backend, so the page has to be loaded or entered again before it can know of them.
 */
import { expect, test } from 'vitest'
import { AGREED, startApp } from './app'
import { ALEXEY, TIMUR } from './people'
import { button, isAt, says } from './screen'
import { onTop } from './visit'

const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'
const CHECKOUT = '/pages/buyer/order/down/down'
const ORDER = '/pages/buyer/order/detail/detail'

test('nobody orders at a sum without its freight, which comes as soon as the network lets it', async () => {
  const app = await startApp()
  const page = await app.openAs(ALEXEY, `${DETAIL}?id=1001`)
  // The route reads this at every request, so setting it to false lets the next one through. The
  // page is not reloaded, which means that it has to ask again by itself.
  let isLost = true
  await page.route('**/dict/ports*', (route) => (isLost ? route.abort() : route.continue()))
  await button(page, 'Buy now').click()
  const sum = onTop(page).locator('.bottom-bar__sum')
  await expect.poll(() => sum.innerText()).toBe('…')
  const freight = onTop(page).locator('.value-row').filter({ hasText: 'Intl. freight' })
  expect(await freight.innerText()).toContain('…')
  // An answer that failed to come is not the same as a port without freight, and the page must not
  // claim the latter.
  expect(await onTop(page).getByText('No freight data').count()).toBe(0)
  await button(page, 'Submit order').and(page.locator('[aria-busy=true]')).waitFor()

  isLost = false
  // Only a range passes: "¥1,200 – ¥3,400" would match, while a single amount or the dots would
  // not.
  await expect.poll(() => sum.innerText()).toMatch(/^¥[\d,]+\s–\s¥[\d,]+$/)
  await button(page, 'Submit order').click()
  await isAt(page, ORDER)
})

test('a buyer from Vladivostok reads the customs at a car as at its checkout, also with a service beside it', async () => {
  const app = await startApp()
  // The language comes last so that it wins over one that AGREED may hold.
  const buyer = { ...AGREED, 'velmor.locale': 'ru' }
  const page = await app.openAs(ALEXEY, `${DETAIL}?id=1001`, buyer)
  const customs = onTop(page).locator('.russian-customs__amount')
  await onTop(page)
    .getByRole('button', { name: 'Порт назначения' })
    .filter({ hasText: 'Владивосток' })
    .waitFor()
  await says(page, 'Таможенные платежи вносятся на границе; нам вы платите по договору.')
  // Read only after the port and the sentence about the border are there, since this text is the
  // measure for the checkout below.
  const due = await customs.innerText()

  await page.goto(`${app.url}/#${CHECKOUT}?units=used_car:1001:1,service:1:1`)
  await expect.poll(() => customs.innerText()).toBe(due)
  // With two cars the amount for one gives way to a general note that duties and taxes of the
  // buyer's country are added. A service alone, further down, has no such note at all.
  await page.goto(`${app.url}/#${CHECKOUT}?units=used_car:1001:1,used_car:1002:1`)
  await says(page, 'К этой сумме добавятся пошлины и налоги вашей страны')
  expect(await customs.count()).toBe(0)
  await page.goto(`${app.url}/#${CHECKOUT}?units=service:1:1`)
  await onTop(page).getByText('¥680').first().waitFor()
  expect(await onTop(page).locator('.total-note').count()).toBe(0)
})

test('the country chosen at a car decides on its customs, until there is an address', async () => {
  const app = await startApp()
  // The address is fetched before it is deleted, because the same one is put back near the end of
  // the test.
  const [home] = (await app.signIn(TIMUR)('GET /user/partner/addresses')).list
  app.backend.db.run(
    'delete from addresses where userId = (select id from users where email = :email)',
    { email: TIMUR },
  )
  const page = await app.openAs(TIMUR, `${DETAIL}?id=1001`, {
    ...AGREED,
    'velmor.locale': 'ru',
  })
  const customs = onTop(page).getByText('Растаможка в России')
  const choose = async (country: string) => {
    await onTop(page).getByRole('button', { name: 'Страна назначения' }).click()
    await onTop(page).getByRole('option', { name: country }).click()
  }
  // Waits for the total before it returns, so that a count of zero afterwards speaks of a filled
  // checkout and not of one that is still loading.
  const buy = async () => {
    await button(page, 'Купить сейчас').click()
    await isAt(page, CHECKOUT)
    await says(page, 'Итого')
  }
  await buy()
  expect(await customs.count()).toBe(0)
  await page.goBack()
  await isAt(page, DETAIL)
  await choose('Россия')
  await buy()
  await customs.waitFor()

  // The same user without the stored choice: Russia was chosen in the other page and must not
  // appear here.
  const other = await app.openAs(TIMUR, `${DETAIL}?id=1001`)
  const country = onTop(other).getByRole('button', { name: 'Destination country' })
  await country.filter({ hasText: 'Select country' }).waitFor()
  await button(other, 'Buy now').click()
  await isAt(other, CHECKOUT)
  await says(other, 'No shipping address yet')

  await app.signIn(TIMUR)('POST /user/partner/addresses', home!)
  // The page still has Russia as its chosen country, but the address lies in Kazakhstan and now
  // decides, so the customs disappear.
  await page.reload()
  await says(page, home!.consignee)
  expect(await customs.count()).toBe(0)
  // Where nothing was chosen, it counts at the car, too.
  await other.goBack()
  await country.filter({ hasText: 'Kazakhstan' }).waitFor()
})

test('each sum of a car explains itself, from its checkout to its contract', async () => {
  const app = await startApp()
  const checkoutOf = (car: number) => `${CHECKOUT}?units=used_car:${car}:1`
  const page = await app.openAs(TIMUR, checkoutOf(1001), { ...AGREED, 'velmor.locale': 'ru' })
  // Takes the numbers out of a text, so "¥1,200 – ¥3,400" becomes [1200, 3400]. A text without
  // digits makes it throw, which is why the first reading below is polled.
  const sumsOf = async (selector: string) => {
    const text = await onTop(page).locator(selector).innerText()
    return text.match(/[\d,]+/g)!.map((sum) => Number(sum.replaceAll(',', '')))
  }
  const order = async () => {
    await expect.poll(() => sumsOf('.bottom-bar__sum')).toHaveLength(2)
    const estimate = await sumsOf('.bottom-bar__sum')
    await button(page, 'Оформить заказ').click()
    await isAt(page, ORDER)
    await says(page, 'Это цена самого автомобиля')
    await says(page, 'Порт назначения')
    app.pass(31)
    await page.reload()
    await says(page, 'Договор купли-продажи')
    return estimate
  }

  // The estimate has two ends and the contract one total, which has to lie strictly between them.
  // The note about further costs has no place beside it any more.
  const [least, most] = await order()
  const [total] = await sumsOf('.detail-goods__total')
  expect(total).toBeGreaterThan(least!)
  expect(total).toBeLessThan(most!)
  expect(await onTop(page).locator('.total-note').count()).toBe(0)

  // The platform ships nothing to this port, so the dealer leaves it to the two of them.
  app.backend.db.run("update addresses set portCode = 'RUKGD'")
  await page.goto(`${app.url}/#${checkoutOf(1003)}`)
  await order()
  await says(page, 'Перевозка в сумму не входит, о ней договариваются с продавцом.')
  // The label was there when order() looked for it before the contract, so its absence now is a
  // change that the contract brought.
  expect(await onTop(page).getByText('Порт назначения').count()).toBe(0)
})
