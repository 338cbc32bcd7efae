/** The animation name that shows and hides at once. */
export const TRANSITION_NONE = 'none'

export const DEFAULT_DURATION_MS = 300

export const transitionNameOrDefault = (name = '') => name || 'fade'

export const transitionDurationOrDefault = (duration = 0) =>
  duration > 0 ? duration : DEFAULT_DURATION_MS

/** The two classes that a phase's start or end puts on the element, and what the owner adds to them. */
const phaseClass = (name: string, phase: string, active: string, extra: string[]) =>
  [`u-transition--${name}-${phase}`, `u-transition--${name}-${active}-active`, ...extra]
    .filter(Boolean)
    .join(' ')

export const transitionEnterClass = (name: string, atEnd: boolean, extra = '', active = '') =>
  phaseClass(name, atEnd ? 'enter-to' : 'enter', 'enter', [extra, active])

export const transitionLeaveClass = (name: string, atEnd: boolean, extra = '', active = '') =>
  phaseClass(name, atEnd ? 'leave-to' : 'leave', 'leave', [extra, active])
