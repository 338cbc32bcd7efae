export interface DeviceInfo {
  /** "android", "ios", "harmonyos", "windows", "macos", "linux", or "" when the browser does not tell. */
  osName: string
  osVersion: string
  /** "" when the browser does not tell. */
  model: string
  /** Language tag of the device's system. */
  language: string
}

interface Hints {
  model?: string
  platformVersion?: string
}

interface HintingNavigator {
  userAgentData?: { getHighEntropyValues: (names: string[]) => Promise<Hints> }
}

const SYSTEMS: [osName: string, pattern: RegExp][] = [
  ['harmonyos', /HarmonyOS ?([\d.]*)/],
  ['android', /Android ([\d.]+)/],
  ['ios', /(?:iPhone|iPad).* OS ([\d_]+)/],
  ['windows', /Windows NT ([\d.]+)/],
  ['macos', /Mac OS X ([\d_.]+)/],
  ['linux', /Linux()/],
]

/** Reads system and model from a browser's user agent. */
export function readUserAgent(userAgent: string, touchPoints = 0): Omit<DeviceInfo, 'language'> {
  // An iPad says that it is a Mac, which has no touch screen.
  if (userAgent.includes('Macintosh') && touchPoints > 1) {
    return { osName: 'ios', osVersion: '', model: 'iPad' }
  }
  const model =
    /iPhone|iPad/.exec(userAgent)?.[0] ?? /Android [\d.]+; ([^;)]+)/.exec(userAgent)?.[1]
  for (const [osName, pattern] of SYSTEMS) {
    const version = pattern.exec(userAgent)?.[1]
    if (version === undefined) continue
    // Browsers that hide the model of an Android phone call it "K".
    return {
      osName,
      osVersion: version.replaceAll('_', '.'),
      model: !model || model === 'K' ? '' : model.replace(/ Build\/.*/, ''),
    }
  }
  return { osName: '', osVersion: '', model: '' }
}

let hints: Hints = {}
void (navigator as HintingNavigator).userAgentData
  ?.getHighEntropyValues(['model', 'platformVersion'])
  .then(
    (answer) => (hints = answer),
    () => {},
  )

/** System, model and language of the device. */
export function deviceInfo(): DeviceInfo {
  const read = readUserAgent(navigator.userAgent, navigator.maxTouchPoints)
  return {
    osName: read.osName,
    osVersion: hints.platformVersion || read.osVersion,
    model: hints.model || read.model,
    // Read only when it is asked for: the first use of the browser's formats takes tens of milliseconds.
    get language() {
      return Intl.DateTimeFormat().resolvedOptions().locale
    },
  }
}
