import * as velmorCrash from '@/native-modules/velmor-crash'

/** What a call of the native module gives; the neutral value where the module is missing or fails. */
function guarded<Args extends unknown[], Result>(
  call: (...args: Args) => Result,
  neutral: Result,
): (...args: Args) => Result {
  return (...args) => {
    try {
      return call(...args)
    } catch {
      return neutral
    }
  }
}

/** Starts to catch native crashes for the rest of the run. The one call that throws when it fails. */
export const crashInstall = () => velmorCrash.install()

/** Keeps a native copy of a breadcrumb, for the next dump. */
export const crashNote = guarded(velmorCrash.note, undefined)

/** The dump of the last native crash, handed over once; "" when there is none. */
export const crashTakeDump = guarded(velmorCrash.takeDump, '')

/** Empties the native copy of the breadcrumbs. */
export const crashClearBreadcrumbs = guarded(velmorCrash.clearBreadcrumbs, undefined)

/** Leaves a dump of the kind "selftest". */
export const crashSelfTest = guarded(velmorCrash.selfTest, undefined)

/** How the device is connected: "wifi", "5g", "4g", "3g", "2g" or "offline"; anything else is unknown. */
export const crashNetworkType = guarded<[], string>(velmorCrash.networkType, '')
