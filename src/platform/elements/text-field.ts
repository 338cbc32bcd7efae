import { computed, nextTick, onBeforeUnmount, onMounted, watch } from 'vue'
import { holdPageStill, keyboardHeight, onKeyboardHeight } from '../keyboard'
import type { FieldEvent, FieldFocusEvent, KeyboardHeightEvent } from './element-events'
import { limitChange, readChange } from './limit-text'
import './text-field.css'

/** Attributes of the browser's own field, to which they go as they are: no props, which is what the comment below says. */
interface FieldAttributes {
  autocapitalize?: string
  autocomplete?: string
}

/** What p-input and p-textarea have in common; any other attribute goes to the browser's own field. */
export interface TextFieldProps extends /* @vue-ignore */ FieldAttributes {
  modelValue?: string | number
  /** Longest text that can be typed, in UTF-16 units; below 0 there is no limit. What is bound has room anyhow. */
  maxlength?: number
  /** Takes what the field is for out of what was typed or pasted, of which `maxlength` may leave it too little. */
  read?: (typed: string) => string
  /** Acts on its change: true takes the focus, false gives it up. */
  focus?: boolean
  /** The word on the keyboard's confirm key. */
  confirmType?: ConfirmType
  /** The keyboard stays after the confirm key. */
  confirmHold?: boolean
  /** False for a page that makes room for the keyboard itself: the browser then leaves it where it is. */
  adjustPosition?: boolean
  /** The keyboard stays when the page around is tapped. */
  holdKeyboard?: boolean
  /** Px to keep free between the field and the keyboard. */
  cursorSpacing?: number
}

export type ConfirmType = 'done' | 'go' | 'next' | 'search' | 'send' | 'return'

export interface TextFieldEmits {
  'update:modelValue': [text: string]
  /** After each "update:modelValue". */
  input: [event: FieldEvent]
  focus: [event: FieldFocusEvent]
  blur: [event: FieldEvent]
  /** The confirm key; not the Enter that ends the writing of a Chinese word. */
  confirm: [event: FieldEvent]
  keyboardheightchange: [event: KeyboardHeightEvent]
}

type Emit = <E extends keyof TextFieldEmits>(name: E, ...payload: TextFieldEmits[E]) => void

/** Some browsers end the composition before they report its Enter, and tell it by this code alone. */
const COMPOSITION_KEY_CODE = 229

/** The behaviour of a text field; `listeners` and `attributes` belong to the browser's own field. */
export function useTextField(
  field: () => HTMLInputElement | HTMLTextAreaElement,
  props: TextFieldProps,
  emit: Emit,
) {
  /** The text that the owner knows. */
  let known = ''
  /** The length of the longest one: who mends a letter of a stored name that is longer than the limit loses no other. */
  let longest = 0
  let composing = false
  const event = () => ({ detail: { value: known } })

  /** The caret stays before the same text, also when some of what was typed in front is left out. */
  function show(text: string) {
    const { value, selectionStart } = field()
    if (value === text) return
    const caret = selectionStart ?? value.length
    const rest = value.slice(caret)
    field().value = text
    const place = text.endsWith(rest) ? text.length - rest.length : caret
    if (document.activeElement === field()) field().setSelectionRange(place, place)
  }

  /** Shows what the owner has bound. */
  function write() {
    if (props.modelValue === undefined) return
    const text = String(props.modelValue ?? '')
    longest = Math.max(longest, text.length)
    // A word that is still being written is the keyboard's, unless the owner has changed the text meanwhile.
    if (composing && text === known) return
    show(text)
    known = text
  }

  function take(isComposing: boolean) {
    composing = isComposing
    const { value, selectionStart } = field()
    const caret = selectionStart ?? value.length
    const limit = props.maxlength ?? -1
    const fitting = limit < 0 ? value : limitChange(known, value, caret, Math.max(limit, longest))
    const end = caret - (value.length - fitting.length)
    const text = props.read ? readChange(props.read, known, fitting, end) : fitting
    if (!composing) show(text)
    if (text === known) return
    known = text
    emit('update:modelValue', text)
    emit('input', event())
    // An owner that has refused the change must not see it stay.
    void nextTick(write)
  }

  function confirms(key: KeyboardEvent) {
    if (key.key !== 'Enter' || key.isComposing || key.keyCode === COMPOSITION_KEY_CODE) return false
    return field() instanceof HTMLInputElement || !(props.confirmType === 'return' || key.shiftKey)
  }

  function onKeydown(key: KeyboardEvent) {
    if (!confirms(key)) return
    key.preventDefault()
    emit('confirm', event())
    if (!props.confirmHold) field().blur()
  }

  // ---------------------------------------------------------------- focus and keyboard

  let height = 0
  let stopKeyboard: (() => void) | undefined
  let stopHolding: (() => void) | undefined

  function reportHeight(px: number) {
    height = px
    emit('keyboardheightchange', { detail: { height } })
    if (document.activeElement !== field()) stopKeyboard?.()
  }

  function keepFocus(press: MouseEvent) {
    if (!(press.target as Element).closest('input, textarea, select')) press.preventDefault()
  }

  function onFocus() {
    height = keyboardHeight()
    stopKeyboard?.()
    stopKeyboard = onKeyboardHeight(reportHeight)
    if (props.adjustPosition === false) stopHolding = holdPageStill()
    if (props.holdKeyboard) document.addEventListener('mousedown', keepFocus)
    emit('focus', { detail: { value: known, height } })
  }

  function letGo() {
    stopHolding?.()
    document.removeEventListener('mousedown', keepFocus)
  }

  function onBlur() {
    letGo()
    // A keyboard that is up goes down after the focus, and that is still reported.
    if (!height) stopKeyboard?.()
    emit('blur', event())
  }

  function followFocus() {
    if (props.focus) field().focus({ preventScroll: props.adjustPosition === false })
    else field().blur()
  }

  onMounted(() => {
    write()
    if (props.focus) followFocus()
  })
  watch(() => props.modelValue, write, { flush: 'post' })
  watch(() => props.focus, followFocus, { flush: 'post' })
  onBeforeUnmount(() => {
    letGo()
    stopKeyboard?.()
  })

  const listeners = {
    input: (change: Event) => take((change as InputEvent).isComposing),
    compositionend: () => take(false),
    focus: onFocus,
    blur: onBlur,
    keydown: onKeydown,
  }
  const attributes = computed(() => ({
    enterkeyhint: props.confirmType === 'return' ? ('enter' as const) : props.confirmType,
    style: props.cursorSpacing ? { scrollMarginBottom: `${props.cursorSpacing}px` } : undefined,
  }))
  return { listeners, attributes }
}
