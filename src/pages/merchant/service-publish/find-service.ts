import { fetchDealerServiceProducts, type ServiceProduct } from '@/api/service-products'

const PAGE_SIZE = 50

/** A service of the merchant's own list, which is read until it is found. */
export async function findService(id: number): Promise<ServiceProduct | undefined> {
  for (let page = 1; ; page++) {
    const { list, total } = await fetchDealerServiceProducts({ page, pageSize: PAGE_SIZE })
    const found = list.find((product) => product.id === id)
    if (found || list.length === 0 || page * PAGE_SIZE >= total) return found
  }
}
