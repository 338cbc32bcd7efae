import type { AppVersionInfo, UpdateCheckRequest } from '../../src/api/platform'
import type { Backend } from '../core/backend'
import type { Call } from '../core/route'

export const appOfferSchema = `
  create table appOffer (id integer primary key, kind text, version text, notes text);
  insert into appOffer values (1, 'none', '2.0.0', '');
`

/** The newer version that the update check finds; testers set it beside the outbox. */
export interface AppOffer {
  kind: 'none' | 'optional' | 'forced'
  version: string
  /** One a line. */
  notes: string
}

export const appOffer = ({ db }: Backend): AppOffer =>
  db.one<AppOffer>('select kind, version, notes from appOffer')!

export const setAppOffer = ({ db }: Backend, offer: AppOffer): void =>
  db.update('appOffer', 1, { ...offer })

/** The code of a version name, as the app computes its own: 1.4.2 gives 10402. */
const versionCode = (version: string): number => {
  const [major = 0, minor = 0, patch = 0] = version.split('.').map((part) => parseInt(part) || 0)
  return major * 10_000 + minor * 100 + patch
}

export function checkVersion(
  call: Call,
  { versionCode: installed }: UpdateCheckRequest,
): AppVersionInfo {
  const { kind, version, notes } = appOffer(call)
  const isNewer = kind !== 'none' && versionCode(version) > Number(installed)
  return {
    latestVersion: version,
    latestVersionCode: String(versionCode(version)),
    updateType: isNewer ? 'app' : 'none',
    updateLog: notes.replaceAll('\r', ''),
    updateUrl: isNewer ? `${call.origin}/` : '',
    forceUpdate: isNewer && kind === 'forced',
    wgtUrl: '',
    wgtSize: 0,
    wgtMd5: '',
  }
}
