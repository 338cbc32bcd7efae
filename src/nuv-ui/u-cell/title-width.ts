/** The width in px that a title keeps; undefined for texts in other units, which leave it to the title itself. */
export function fixedTitleWidth(width: number | string = ''): string | undefined {
  if (typeof width === 'number') return `${width}px`
  return width.endsWith('px') && !width.endsWith('rpx') ? width : undefined
}
