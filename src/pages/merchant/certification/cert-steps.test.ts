/*
 * Checks the state and badge of each step for four certification states.
 */
import { expect, test } from 'vitest'
import { certSteps, type CertState } from './cert-steps'

test.each<[CertState, string]>([
  ['guest', 'done active:2 wait:3 wait:4'],
  ['none', 'done active:2 wait:3 wait:4'],
  ['rejected', 'done active:! wait:3 wait:4'],
  ['pending', 'done done active:3 wait:4'],
])('the road of a dealer whose certification is "%s"', (state, road) => {
  // A step reads "active:2" with a badge and plain "done" without one.
  const steps = certSteps(state).map((step) => step.state + (step.badge && `:${step.badge}`))
  expect(steps.join(' ')).toBe(road)
})
