export interface AppInfo {
  /** Such as "1.4.2". */
  version: string
  /** The version as one number that grows with it: "10402" for 1.4.2. */
  versionCode: string
  /** Name under which a phone has installed the app; "" in a browser. */
  packageName: string
  /** Tags of the languages that the user wants the app to speak, the first one best. */
  languages: readonly string[]
}

/** Two digits each for the second and third part of a version. */
export function versionCodeOf(version: string): string {
  const [major = 0, minor = 0, patch = 0] = version.split(/[.+-]/).map(Number)
  return String(major * 10_000 + minor * 100 + patch)
}

export function appInfo(): AppInfo {
  return {
    version: __APP_VERSION__,
    versionCode: versionCodeOf(__APP_VERSION__),
    packageName: '',
    languages: navigator.languages,
  }
}
