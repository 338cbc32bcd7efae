/** Every event of the elements here but "update:…" carries its values in `detail`. */
export interface ElementEvent<Detail> {
  readonly detail: Detail
}

export type ScrollAreaEvent = ElementEvent<{
  scrollTop: number
  scrollLeft: number
  scrollHeight: number
  scrollWidth: number
}>

/** What moved a pager: its timer, a finger, or a new `current`. */
export type PagerCause = 'autoplay' | 'touch' | ''

export type PagerEvent = ElementEvent<{ current: number; source: PagerCause }>

export type FieldEvent = ElementEvent<{ value: string }>

/** The height is that of the soft keyboard, which may still be on its way up. */
export type FieldFocusEvent = ElementEvent<{ value: string; height: number }>

export type KeyboardHeightEvent = ElementEvent<{ height: number }>

export type LineChangeEvent = ElementEvent<{ lineCount: number }>

/** The picture's own size in px. */
export type ImageLoadEvent = ElementEvent<{ width: number; height: number }>
