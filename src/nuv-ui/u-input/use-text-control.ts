import { computed, nextTick, onBeforeUnmount, ref, useAttrs, watch, type StyleValue } from 'vue'
import type { FieldEvent, FieldFocusEvent } from '@/platform/elements/element-events'
import type { TextFieldProps } from '@/platform/elements/text-field'
import { useFormField } from '../u-form/use-form-field'

/** What u-input and u-textarea have in common; any other attribute, such as `autocomplete`, goes to the field. */
export interface TextControlProps extends TextFieldProps {
  placeholder?: string
  /** Of the placeholder alone, as its class. */
  placeholderStyle?: string
  placeholderClass?: string
  disabled?: boolean
  clearable?: boolean
  /** "focus" offers to clear only while the field has the focus. */
  clearTrigger?: string
  /** The field has the focus after it was cleared. */
  focusWhenClear?: boolean
  /** Shows a text that is changed elsewhere, such as in a sheet that a tap opens. */
  readonly?: boolean
  /** The name of a kit icon. */
  prefixIcon?: string
  /** Counts the characters against `maxlength`. */
  showWordLimit?: boolean
  /** Something is wrong with the text. */
  error?: boolean
  /** Narrow insets, which a row of a form asks for by itself. */
  compact?: boolean
  customClass?: string
  customStyle?: string
}

export interface TextControlEmits {
  'update:modelValue': [text: string]
  /** After each "update:modelValue" that typing causes. */
  input: [text: string]
  /** With the height of the soft keyboard. */
  focus: [keyboardHeight: number]
  blur: [text: string]
  confirm: [text: string]
  keyboardheightchange: [keyboardHeight: number]
  clear: []
  click: []
}

type Emit = <E extends keyof TextControlEmits>(name: E, ...payload: TextControlEmits[E]) => void

/** A tap on the control's own buttons takes the focus for a moment, which is no reason to check the field. */
const BLUR_MS = 150
const CLEAR_MS = 20

/** The behaviour of a text control around the field of the platform. */
export function useTextControl(props: TextControlProps, emit: Emit) {
  const attrs = useAttrs()
  const { disabled, compact, validateOnBlur, rowAttributes } = useFormField(props)
  const bound = () => String(props.modelValue ?? '')
  const text = ref(bound())
  const focused = ref(false)
  const focusRequest = ref(false)
  let blurTimer: ReturnType<typeof setTimeout> | undefined

  watch(bound, (given) => (text.value = given))
  watch(
    () => props.focus,
    (focus) => (focusRequest.value = !!focus),
    { immediate: true },
  )

  function onInput({ detail }: FieldEvent) {
    text.value = detail.value
    emit('update:modelValue', detail.value)
    emit('input', detail.value)
    // An owner that has refused the change must not see it stay. A number cannot tell: "1." is on its way to 1.5.
    if (typeof props.modelValue === 'string') void nextTick(() => (text.value = bound()))
  }

  function onFocus({ detail }: FieldFocusEvent) {
    clearTimeout(blurTimer)
    focused.value = true
    emit('focus', detail.height)
  }

  function onBlur({ detail }: FieldEvent) {
    clearTimeout(blurTimer)
    blurTimer = setTimeout(() => {
      focused.value = focusRequest.value = false
      emit('blur', detail.value)
      validateOnBlur()
    }, BLUR_MS)
  }

  function clear() {
    text.value = ''
    emit('update:modelValue', '')
    focusRequest.value = !!props.focusWhenClear
    setTimeout(() => emit('clear'), CLEAR_MS)
  }

  onBeforeUnmount(() => clearTimeout(blurTimer))

  const editable = computed(() => !disabled.value && !props.readonly)
  const clearShown = computed(
    () =>
      props.clearable &&
      editable.value &&
      text.value !== '' &&
      (props.clearTrigger !== 'focus' || focused.value),
  )
  const wordCount = computed(() =>
    props.showWordLimit && editable.value && (props.maxlength ?? -1) >= 0
      ? `${[...text.value].length}/${props.maxlength}`
      : '',
  )

  // Functions, since attributes are not tracked: the template calls them anew each time it is drawn.
  const root = () => ({
    class: [
      'u-field',
      {
        'u-field--compact': compact.value,
        'u-field--disabled': disabled.value,
        'u-field--error': props.error || rowAttributes.value?.['aria-invalid'],
      },
      props.customClass,
      attrs.class,
    ],
    style: [props.customStyle, attrs.style as StyleValue],
    onClick: () => emit('click'),
  })
  const field = () => ({
    ...rowAttributes.value,
    ...(props.error && { 'aria-invalid': 'true' as const }),
    ...attrs,
    modelValue: text.value,
    maxlength: props.maxlength,
    read: props.read,
    focus: focusRequest.value,
    confirmHold: props.confirmHold,
    adjustPosition: props.adjustPosition,
    holdKeyboard: props.holdKeyboard,
    cursorSpacing: props.cursorSpacing,
    disabled: !editable.value,
    class: ['u-field__text', !text.value && ['u-field__text--empty', props.placeholderClass]],
    style: text.value ? undefined : props.placeholderStyle,
  })
  const listeners = {
    input: onInput,
    focus: onFocus,
    blur: onBlur,
    confirm: ({ detail }: FieldEvent) => emit('confirm', detail.value),
    keyboardheightchange: ({ detail }: { detail: { height: number } }) =>
      emit('keyboardheightchange', detail.height),
  }

  return { text, focusRequest, root, field, listeners, clearShown, wordCount, clear }
}
