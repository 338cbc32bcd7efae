import { ossKeyFromUrl } from '@/api/object-address'
import type { ServiceProduct, ServiceProductRequest } from '@/api/service-products'
import type { MessageKey } from '@/locale/locale'
import { isWrongFigure, parseAmountText } from '@/utils/typed-number'

/** What the merchant has entered, as it was typed. */
export interface ServiceForm {
  /** "" while none is chosen. */
  categoryId: string
  title: string
  description: string
  price: string
  externalUrl: string
  sortOrder: string
}

export const emptyServiceForm = (): ServiceForm => ({
  categoryId: '',
  title: '',
  description: '',
  price: '',
  externalUrl: '',
  sortOrder: '0',
})

export const serviceFormOf = (product: ServiceProduct): ServiceForm => ({
  categoryId: String(product.categoryId),
  title: product.title,
  description: product.description,
  price: String(product.price),
  externalUrl: product.externalUrl,
  sortOrder: String(product.sortOrder),
})

/** The object keys of a product's pictures, the cover first. */
export const servicePictures = ({ coverImage, images }: ServiceProduct): string[] => [
  ...new Set([coverImage, ...images].filter(Boolean).map(ossKeyFromUrl)),
]

/** What is sent of a stored service when nothing in its form is changed. */
export const storedService = (product: ServiceProduct) =>
  buildServicePayload(serviceFormOf(product), servicePictures(product))

/** The field that holds something else than the figure that it is for. */
export const wrongFigure = (form: ServiceForm) =>
  (['price', 'sortOrder'] as const).find((key) => isWrongFigure(form[key], parseAmountText))

/** What is wrong with a form; "" for nothing. */
export function serviceProblem(form: ServiceForm): MessageKey {
  const { categoryId, title, price } = form
  if (!(Number(categoryId) > 0)) return 'merchantServicePublish.errCategory'
  if (!title.trim()) return 'merchantServicePublish.errTitle'
  if (wrongFigure(form)) return 'common.errFigure'
  return parseAmountText(price) > 0 ? '' : 'merchantServicePublish.errPrice'
}

export const buildServicePayload = (
  form: ServiceForm,
  images: readonly string[],
): ServiceProductRequest => ({
  categoryId: Number(form.categoryId),
  title: form.title.trim(),
  description: form.description.trim(),
  price: parseAmountText(form.price),
  externalUrl: form.externalUrl.trim(),
  coverImage: images[0] ?? '',
  images: [...images],
  sortOrder: parseAmountText(form.sortOrder) || 0,
})
