/*
 * Keeps the state of the report dialog and sends what is written there as a contact message. The
 * dialog's events write into the refs, and submitting reads the reason, the description and the
 * post at that moment. If sending throws, the dialog stays open with its text and no success toast
 * appears.
 */
import { computed, reactive, ref } from 'vue'
import { postContactMessage } from '@/api/platform'
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { buildReport, REPORT_REASONS } from './report-reasons'

/**
 * Reports a post to the operators.
 *
 * `const { openReport, report } = usePostReport(() => post)` with `<report-dialog v-bind="report" />`
 */
export function usePostReport(post: () => { id: number; title: string }) {
  const show = ref(false)
  const reason = ref(REPORT_REASONS[0]!)
  const description = ref('')
  // A dialog that one user left open must not greet the next.
  onNextUser(() => (show.value = false))

  // Only the description starts afresh; the reason picked last time stays chosen.
  function openReport(): void {
    description.value = ''
    show.value = true
  }

  const { refuse } = useFormProblems()
  const { busy, submit } = useActions({
    async submit() {
      if (!ensureSignedIn()) return false
      if (!description.value) return refuse('buyerForumReport.requiredDesc')
      await postContactMessage(
        buildReport(translate(reason.value.labelKey), description.value, post()),
      )
      show.value = false
      showToast(translate('buyerForumReport.submitOk'))
    },
  })

  /** Not while it is sent: the answer would close the next one, unsent. */
  function close(): void {
    if (!busy.value) show.value = false
  }

  // Inside reactive() the refs and computed values are unwrapped, so v-bind hands plain values to
  // the dialog and still follows their changes.
  const report = reactive({
    show,
    busy,
    reasonText: computed(() => translate(reason.value.labelKey)),
    reasonHint: computed(() => translate(reason.value.hintKey)),
    reasonValue: computed(() => reason.value.code),
    reasonOptions: computed(() =>
      REPORT_REASONS.map(({ code, labelKey }) => ({ value: code, label: translate(labelKey) })),
    ),
    description,
    canSubmit: computed(() => description.value !== ''),
    'onUpdate:description': (text: string) => void (description.value = text),
    // A code that is not in the list leaves the present reason in place, so reason is never
    // undefined.
    onPickReason: (code: string) =>
      void (reason.value = REPORT_REASONS.find((known) => known.code === code) ?? reason.value),
    onSubmit: submit,
    onClose: close,
  })
  return { openReport, report }
}
