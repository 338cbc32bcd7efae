/*
 * Describes the buttons of the page and carries out their taps. Each button is only data with a
 * key, and act looks that key up in one table of handlers. Whether a variant can be picked decides
 * the layout: if so, the bar holds the picker alone and the ways to get in touch become icons; if
 * not, chat and message fill the bar and there are no icons.
 */
import { computed, ref, type Ref } from 'vue'
import type { ActionIconItem } from '@/components/action-icons/action-icons.vue'
import type { BottomBarAction } from '@/components/bottom-bar/bottom-bar-action'
import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import { translate } from '@/locale/locale'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_CONTACT, PAGE_ONLINE_SERVICE } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'

interface VariantPicker {
  canPick: Readonly<Ref<boolean>>
  buttonText: Readonly<Ref<string>>
  buttonDot: Readonly<Ref<string>>
  open: () => void
}

/**
 * The bar at the bottom of a new car's page: one is bought by getting in touch.
 *
 * @param about the car and what was chosen of it, which the support is to know from the first message
 */
export function useNewDetailActions(
  { canPick, buttonText, buttonDot, open }: VariantPicker,
  about: Readonly<Ref<string>>,
) {
  // Only opening happens here; whoever holds the returned ref has to set it back to false.
  const isMessageOpen = ref(false)

  // The keys must match those in barActions and icons, since a key without an entry does nothing
  // when tapped.
  const ways: Readonly<Record<string, () => void>> = {
    config: open,
    consult() {
      recordBreadcrumb('tap:contact')
      // The subject is read at the tap, so it names the configuration chosen by then.
      void openPage(pageUrl(PAGE_CONTACT, { about: about.value }))
    },
    message: () => void (isMessageOpen.value = true),
    chat: () => void openPage(pageUrl(PAGE_ONLINE_SERVICE, { about: about.value })),
  }

  const barActions = computed((): BottomBarAction[] =>
    canPick.value
      ? [{ key: 'config', text: buttonText.value, dotColor: buttonDot.value }]
      : [
          { key: 'chat', text: translate('buyerVehicleDetail.iconChat'), primary: true },
          { key: 'message', text: translate('buyerVehicleDetail.iconMessage') },
        ],
  )

  const icons = computed((): ActionIconItem[] =>
    canPick.value
      ? [
          {
            key: 'consult',
            text: translate('buyerVehicleDetail.iconConsult'),
            icon: 'headset',
          },
          {
            key: 'message',
            text: translate('buyerVehicleDetail.iconMessage'),
            icon: 'email',
          },
          {
            key: 'chat',
            text: translate('buyerVehicleDetail.iconChat'),
            icon: 'message',
          },
        ]
      : [],
  )

  return { barActions, icons, isMessageOpen, act: (key: string) => ways[key]?.() }
}
