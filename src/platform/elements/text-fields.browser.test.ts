/*
 * Types, composes and taps in the real p-input and p-textarea and compares three things: what the
 * field shows, what its owner holds, and which events came in which order. showField plays the
 * owner, binding a ref and passing each reported text through `accept` before storing it. Input
 * goes through the browser's own tools, so composition, caret and focus behave as they do for a
 * person. Field and owner may differ while a word is being composed, which is why many checks look
 * at both.
 */
import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h, nextTick, ref, shallowReactive } from 'vue'
import PInput from './p-input.vue'
import PTextarea from './p-textarea.vue'
import { clearScreen, send, show } from './testing'

afterEach(clearScreen)

type Told = { detail: Record<string, unknown> }

/**
 * `accept` is the owner's say: what it returns is stored instead of the reported text. The
 * remaining options become props that a test can change later through the returned `props`.
 */
function showField(
  component: typeof PInput | typeof PTextarea,
  {
    text = '',
    accept = (next: string) => next,
    ...given
  }: Record<string, unknown> & {
    text?: string
    accept?: (next: string) => string
  } = {},
) {
  const value = ref(text)
  const props = shallowReactive<Record<string, unknown>>(given)
  const events: string[] = []
  // Writes an event as its name and the values of its detail, so a focus with empty text and
  // keyboard height 0 reads 'focus  0', with two spaces.
  const note = (name: string) => (event: Told) =>
    events.push([name, ...Object.values(event.detail)].join(' '))
  const host = show(() =>
    h(component as typeof PInput, {
      modelValue: value.value,
      'onUpdate:modelValue': (next: string) => (value.value = accept(next)),
      onInput: note('input'),
      onFocus: note('focus'),
      onBlur: note('blur'),
      onConfirm: note('confirm'),
      onLinechange: note('lines'),
      ...props,
    }),
  )
  const field = host.querySelector<HTMLInputElement>('input, textarea')!
  return { value, props, events, field }
}

/**
 * Leaves the word open with the caret at its end; a further call replaces the open word instead of
 * adding to it.
 */
const compose = (text: string) =>
  send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
/**
 * Puts the text in as one change, unlike typing key by key, and ends an open composition.
 */
const commit = (text: string) => send('Input.insertText', { text })

test('tells of each change, of the focus and of the confirm key, which puts the keyboard away', async () => {
  const { value, events, field } = showField(PInput, { confirmType: 'search' })
  await userEvent.click(field)
  await userEvent.keyboard('ab{Enter}')
  expect(value.value).toBe('ab')
  expect(events).toEqual(['focus  0', 'input a', 'input ab', 'confirm ab', 'blur ab'])
  expect(field.enterKeyHint).toBe('search')
})

test.each([PInput, PTextarea])('a text never grows longer than allowed', async (component) => {
  const { value, field } = showField(component, { maxlength: 5, text: 'abcd' })
  await userEvent.click(field)
  field.setSelectionRange(2, 2)
  // The emoji takes two UTF-16 units and there is room for one. Half of it would be a broken
  // character, so nothing goes in.
  await commit('😀')
  expect([field.value, value.value]).toEqual(['abcd', 'abcd'])
  // One of the two letters fits. It goes in at the caret, and the text behind it stays whole.
  await commit('XY')
  expect([field.value, value.value, field.selectionStart]).toEqual(['abXcd', 'abXcd', 3])
})

test('a word in the making is told of, cut only when it is done, and not confirmed by its Enter', async () => {
  const { value, events, field } = showField(PInput, { maxlength: 4 })
  await userEvent.click(field)
  await compose('che')
  expect(value.value).toBe('che')
  await compose('chezi')
  // The owner gets the four letters that fit, while the field keeps all five: rewriting it now
  // would disturb the open word.
  expect([field.value, value.value]).toEqual(['chezi', 'chez'])
  // An Enter with code 229 belongs to the composition, so it neither confirms nor takes the focus
  // away.
  await send('Input.dispatchKeyEvent', {
    type: 'rawKeyDown',
    key: 'Enter',
    windowsVirtualKeyCode: 229,
  })
  await commit('车子')
  expect([field.value, value.value]).toEqual(['车子', '车子'])
  expect(events.filter((event) => event.startsWith('confirm'))).toEqual([])
  expect(document.activeElement).toBe(field)
})

test('what a field reads out of a word in the making is told of, and shown when that is done', async () => {
  const read = (typed: string) => typed.replace(/\W/g, '').slice(0, 6)
  const { value, field } = showField(PInput, { read, text: '1234' })
  await userEvent.click(field)
  field.setSelectionRange(2, 2)
  await compose('l s')
  expect([field.value, value.value]).toEqual(['12l s34', '12ls34'])
  // Read as a whole, 12lsj34 would be cut to 12lsj3. The expected 12ls34 means that the new letter
  // gives way and the text behind the caret survives.
  await compose('l s j')
  await commit('lsj')
  expect([field.value, value.value, field.selectionStart]).toEqual(['12ls34', '12ls34', 4])
})

test('shows what its owner makes of the text', async () => {
  const accept = (next: string) => next.replace(/\D/g, '')
  const { value, field } = showField(PInput, { accept })
  await userEvent.click(field)
  // At 'a' the owner stores '1' once more, which changes nothing in the ref and draws nothing; the
  // field has to put its text back by itself.
  await userEvent.keyboard('1a2')
  expect([field.value, value.value]).toEqual(['12', '12'])
  field.setSelectionRange(1, 1)
  // The refused 'b' must leave the caret at 1, before the '2', or the 3 would land elsewhere.
  await userEvent.keyboard('b3')
  expect([field.value, field.selectionStart]).toEqual(['132', 2])
  // A message that is sent while its last word is still open leaves an empty field.
  await compose('34')
  // The word is still open, but the owner's text now differs from the one last reported, so it
  // wins over the composition.
  value.value = ''
  await nextTick()
  expect(field.value).toBe('')
})

test('the first tap into a figure selects it, the next places the cursor, and so does another app', async () => {
  const { field } = showField(PInput, { type: 'digit', text: '9.93' })
  // At the left edge, so a tap that places the cursor puts it before the first digit.
  const tap = () => userEvent.click(field, { position: { x: 1, y: 5 } })
  await tap()
  await userEvent.keyboard('12.8')
  expect(field.value).toBe('12.8')
  await tap()
  await userEvent.keyboard('3')
  expect(field.value).toBe('312.8')

  // The window loses the focus and gets it back; its field stays the active one.
  field.dispatchEvent(new FocusEvent('blur'))
  field.dispatchEvent(new FocusEvent('focus'))
  await userEvent.keyboard('4')
  expect(field.value).toBe('3412.8')

  // Here the focus really leaves and comes back, so the figure is selected again and the 5
  // replaces it all.
  field.blur()
  field.focus()
  await userEvent.keyboard('5')
  expect(field.value).toBe('5')

  // The same, and its form takes the focus from it meanwhile, of which no event tells.
  field.dispatchEvent(new FocusEvent('blur'))
  // Added after the blur sent by hand, so it catches the real one. Capturing puts it ahead of the
  // field's ordinary listeners, which then hear nothing of the loss.
  const hideEvent = (event: Event) => event.stopImmediatePropagation()
  field.addEventListener('blur', hideEvent, { capture: true, once: true })
  field.blur()
  await nextTick()
  field.focus()
  await userEvent.keyboard('6')
  expect(field.value).toBe('6')
})

test('a figure stays selected where the browser places the cursor after the click', async () => {
  const { field } = showField(PInput, { type: 'digit', text: '27.93' })
  // Sets the cursor in a microtask after the click, as a browser that is late with it would; the
  // selection has to cover all 5 characters again.
  const placeCursor = () => void Promise.resolve().then(() => field.setSelectionRange(1, 1))
  field.addEventListener('click', placeCursor, { once: true })
  await userEvent.click(field)
  await expect.poll(() => field.selectionEnd! - field.selectionStart!).toBe(5)
  await userEvent.keyboard('18')
  expect(field.value).toBe('18')
})

test('a text is not selected by the tap into it', async () => {
  const { field } = showField(PInput, { type: 'tel', text: '139' })
  await userEvent.click(field, { position: { x: 1, y: 5 } })
  await userEvent.keyboard('0')
  expect(field.value).toBe('0139')
})

test('the focus follows its flag when that changes', async () => {
  const { props, field } = showField(PInput, { focus: true })
  expect(document.activeElement).toBe(field)
  field.blur()
  // Draws the field anew with the flag still true; that is no change, so the focus must not come
  // back.
  props.placeholder = 'drawn anew'
  await nextTick()
  expect(document.activeElement).not.toBe(field)
  props.focus = false
  // Without this tick false and true would fall into one flush, and the watcher would see no
  // change.
  await nextTick()
  props.focus = true
  await nextTick()
  expect(document.activeElement).toBe(field)
})

test('an area grows with its lines; Enter starts one unless the key has another meaning', async () => {
  const { value, events, field, props } = showField(PTextarea, {
    autoHeight: true,
    style: 'width: 200px',
  })
  const oneLine = field.offsetHeight
  expect(oneLine).toBe(24)
  await userEvent.click(field)
  await userEvent.keyboard('a{Enter}b{Enter}c')
  await nextTick()
  expect(field.offsetHeight).toBe(3 * oneLine)
  expect(events.filter((event) => /lines|confirm/.test(event))).toEqual(['lines 2', 'lines 3'])

  props.confirmType = 'send'
  await nextTick()
  // Shift+Enter still starts a line under 'send'; the plain Enter at the end confirms and adds
  // none.
  await userEvent.keyboard('{Shift>}{Enter}{/Shift}d{Enter}')
  expect(field.value).toBe('a\nb\nc\nd')
  expect(events).toContain('confirm a\nb\nc\nd')

  value.value = 'one two three'
  await expect.poll(() => events.at(-1)).toBe('lines 1')
  // The text stays the same and just the width changes: at 50 px each of the three words takes its
  // own line, so lines and height must follow the size too.
  props.style = 'width: 50px; color: red'
  await expect.poll(() => events.at(-1)).toBe('lines 3')
  await expect.poll(() => field.offsetHeight).toBe(3 * oneLine)
})

test.each([PInput, PTextarea])('a text takes its direction from itself', async (component) => {
  const { value, field } = showField(component, { text: 'ok, 15000 USD' })
  expect(getComputedStyle(field).direction).toBe('ltr')
  // Both texts hold Latin letters and digits; what differs is the script of the first letter, and
  // that decides.
  value.value = 'أو 15000 USD؟'
  await nextTick()
  expect(getComputedStyle(field).direction).toBe('rtl')
})
