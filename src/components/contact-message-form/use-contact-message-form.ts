import { computed, markRaw, reactive, ref } from 'vue'
import { fetchMessageTopics } from '@/api/dictionaries'
import { postContactMessage } from '@/api/platform'
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { isGuest } from '@/stores/session'
import { joinNonEmpty } from '@/utils/text'
import type { DropdownOption } from '../filter-dropdown/dropdown-option'

/**
 * A message to the operators, and what binds it to its form.
 *
 * `<contact-message-form v-bind="message.form" />`, once `loadTopics` has come through
 *
 * @param about what the message begins with when it is sent, such as the car that the user was looking at
 */
export function useContactMessageForm(about = () => '') {
  const topics = ref<string[]>([])
  const topicIndex = ref(0)
  const name = ref('')
  const contact = ref('')
  const content = ref('')
  onNextUser(() => (name.value = contact.value = content.value = ''))

  const problems = useFormProblems({
    'buyerContact.requiredName': 'name',
    'buyerContact.requiredContact': 'contact',
    'buyerContact.requiredContent': 'content',
  })

  const topicText = computed(() => topics.value[topicIndex.value] ?? '')

  async function readTopics(): Promise<readonly string[]> {
    topics.value = []
    topicIndex.value = 0
    const reply = await fetchMessageTopics()
    return (topics.value = reply.topics.filter(Boolean))
  }

  let loading: Promise<unknown> = Promise.resolve()
  /** Rejects when they do not come; the user has then been told. */
  function loadTopics(): Promise<readonly string[]> {
    const topics = readTopics()
    loading = topics
    return topics
  }

  /** What to say about the first field that lacks something; "" when none does. */
  function firstProblem(): MessageKey {
    if (!topicText.value) return 'buyerContact.requiredTopic'
    if (!content.value) return 'buyerContact.requiredContent'
    if (isGuest.value && !name.value) return 'buyerContact.requiredName'
    if (isGuest.value && !contact.value) return 'buyerContact.requiredContact'
    return ''
  }

  const { busy: submitting, submit } = useActions({
    async submit() {
      // Who writes faster than the topics come has not left theirs out, nor has who could not be shown any.
      if (!topicText.value) await loading.catch(loadTopics)
      const problem = firstProblem()
      if (problem) return problems.refuse(problem)
      const typed = content.value
      await postContactMessage({
        subject: topicText.value,
        content: joinNonEmpty([about(), typed], '\n\n'),
        name: name.value,
        contact: contact.value,
      })
      // What was typed meanwhile is not lost.
      if (content.value === typed) content.value = ''
      showToast(translate('buyerContact.submitOk'))
    },
  })

  const form = reactive({
    topicOptions: computed(() =>
      topics.value.map((label, index): DropdownOption => ({ value: String(index), label })),
    ),
    topicValue: computed(() => String(topicIndex.value)),
    topicText,
    name,
    contact,
    content,
    submitting,
    // With its refs as they are.
    problems: markRaw(problems),
    onChangeTopic(value: string) {
      if (topics.value[Number(value)]) topicIndex.value = Number(value)
    },
    'onUpdate:name': (text: string) => void (name.value = text),
    'onUpdate:contact': (text: string) => void (contact.value = text),
    'onUpdate:content': (text: string) => void (content.value = text),
    onSubmit: submit,
  })

  return { form, loadTopics }
}
