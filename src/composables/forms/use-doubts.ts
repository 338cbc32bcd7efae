import { reactive, ref, toRefs } from 'vue'
import { useQuestion } from '@/composables/actions/use-question'

/** What looks mistyped. */
export interface Doubt {
  field: string
  /** The figure as it would be sent, written in full. */
  text: string
}

interface DoubtsOptions<Action> {
  doubts: () => readonly Doubt[]
  /** Does once more what the question has held up. */
  goOn: (action: Action) => unknown
  /** Leads to the first field in doubt, to check it again. */
  leadTo: (field: string) => void
}

/**
 * Asks about all that looks mistyped in a form before it goes on. Once, and then it passes: what is odd may be right.
 *
 * `if (asksAbout('submit')) return false` with a `doubt-dialog` for the question
 */
export function useDoubts<Action>({ doubts, goOn, leadTo }: DoubtsOptions<Action>) {
  const asked = new Set<string>()
  const msg = ref('')
  let firstField = ''
  const { ask, dialog } = useQuestion(async (action: Action) => void goOn(action))

  /** Whether an action has to wait for the answer. */
  function asksAbout(action: Action): boolean {
    const open = doubts().filter(({ text }) => !asked.has(text))
    if (!open[0]) return false
    for (const { text } of open) asked.add(text)
    firstField = open[0].field
    msg.value = open.map(({ text }) => text).join('\n\n')
    ask(action)
    return true
  }

  return {
    asksAbout,
    question: reactive({
      ...toRefs(dialog),
      msg,
      onClose() {
        dialog.onClose()
        leadTo(firstField)
      },
    }),
  }
}
