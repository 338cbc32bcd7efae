/*
 * Checks the shared keyboard state through a rise, a dip and a reset.
 */
import { expect, it } from 'vitest'
import { resetKeyboardHeight, setKeyboardHeight, useKeyboardHeight } from './use-keyboard-height'

it('keeps the room of the largest height until the keyboard goes down', () => {
  const { keyboardVisible, keyboardOffset, lastKeyboardHeight } = useKeyboardHeight()
  const state = () => [keyboardVisible.value, keyboardOffset.value, lastKeyboardHeight.value]

  setKeyboardHeight(299.6)
  // Lower than 299.6, so the offset stays 300 while the last height follows to 280.
  setKeyboardHeight(280)
  expect(state()).toEqual([true, 300, 280])
  resetKeyboardHeight()
  expect(state()).toEqual([false, 0, 280])
})
