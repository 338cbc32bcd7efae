/*
 * Turns the pending app update of the store into the texts of a dialog and carries out its install
 * action. A copy of the offer feeds the texts, while the store itself decides whether an offer is
 * open and what install acts on. A dismissal thus closes the offer without blanking its words.
 */
import { computed, ref, watch } from 'vue'
import { translate } from '@/locale/locale'
import { velmorOpenUrl } from '@/native-modules/velmor-open-url'
import { appInfo } from '@/platform/device/app-info'
import { showToast } from '@/platform/device/toast'
import { dismissAppUpdate, pendingAppUpdate } from '@/stores/app-update'

/** The update that is on offer, in words, and what the user can do about it. */
export function useUpdateOffer() {
  // The words stay while the dialog of a dismissed offer fades out.
  const offer = ref(pendingAppUpdate.value)
  watch(pendingAppUpdate, (next) => (offer.value = next ?? offer.value))

  const texts = computed(() => {
    const { forceUpdate: force = false, latestVersion = '', updateLog = '' } = offer.value ?? {}
    const versions = [appInfo().version, latestVersion]
    // Blank lines of the log are dropped, so an empty log gives no lines. A forced update has a
    // hint but an empty cancel text.
    return {
      force,
      title: translate(force ? 'commonAppUpdate.titleForce' : 'commonAppUpdate.titleNew'),
      versionText: translate(
        force ? 'commonAppUpdate.versionLineForce' : 'commonAppUpdate.versionLine',
        versions,
      ),
      logTitle: translate(force ? 'commonAppUpdate.logTitleForce' : 'commonAppUpdate.logTitleNew'),
      logLines: updateLog
        .split('\n')
        .map((line) => line.trim())
        .filter(Boolean),
      okText: translate('commonAppUpdate.actionUpdate'),
      hintText: force ? translate('commonAppUpdate.hintForce') : '',
      cancelText: force ? '' : translate('commonAppUpdate.actionLater'),
    }
  })

  function install() {
    const { updateUrl = '', forceUpdate } = pendingAppUpdate.value ?? {}
    // A forced offer is not dismissed here and stays open even after its address was opened; a
    // failed opening keeps either kind.
    if (!velmorOpenUrl(updateUrl)) {
      showToast(translate('commonAppUpdate.openFail'), { position: 'bottom' })
    } else if (!forceUpdate) dismissAppUpdate()
  }

  return { isOffered: computed(() => !!pendingAppUpdate.value), texts, install }
}
