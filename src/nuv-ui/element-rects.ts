import { measureElements as queryRects, type ElementRect } from '@/platform/measure'

export { queryRects }
export type { ElementRect }

/** Measures one element; all zeros when there is none with the id. */
export const queryRectById = (id: string, callback: (rect: ElementRect) => void) =>
  queryRects([id], ([rect]) => callback(rect!))

let count = 0

/** An id that no other element has: the prefix and a number. */
export const nextElementId = (prefix: string) => `${prefix}-${++count}`

/** What an element measures that is not there. */
export const zeroRect = (): ElementRect => ({
  left: 0,
  top: 0,
  right: 0,
  bottom: 0,
  width: 0,
  height: 0,
})
