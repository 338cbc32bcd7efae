import { computed, ref } from 'vue'
import { fetchMessageTopics } from '@/api/dictionaries'
import { postContactMessage } from '@/api/platform'
import { translate } from '@/locale/locale'
import { isGuest } from '@/stores/session'
import type { DropdownOption } from '../filter-dropdown/dropdown-option'

/**
 * The state of a `contact-message-form`, which sends a message to the operators.
 *
 * @param toast shows the user a text
 */
export function useContactMessageForm(toast: (text: string) => void) {
  const topics = ref<string[]>([])
  const topicIndex = ref(0)
  const name = ref('')
  const contact = ref('')
  const content = ref('')
  const submitting = ref(false)

  const hasTopics = computed(() => topics.value.length > 0)
  const topicText = computed(() => topics.value[topicIndex.value] ?? '')
  const topicValue = computed(() => String(topicIndex.value))
  const topicOptions = computed<DropdownOption[]>(() =>
    topics.value.map((label, index) => ({ value: String(index), label })),
  )

  /** Rejects when they do not come; the user has then been told. */
  async function loadTopics() {
    topics.value = []
    topicIndex.value = 0
    const reply = await fetchMessageTopics()
    topics.value = reply.topics.filter(Boolean)
  }

  function pickTopic(value: string) {
    const index = topicOptions.value.findIndex((option) => option.value === value)
    if (index >= 0) topicIndex.value = index
  }

  /** The key of what to say about the first field that lacks something; "" when none does. */
  function firstProblem() {
    if (!topicText.value) return 'buyerContact.requiredTopic'
    if (!content.value) return 'buyerContact.requiredContent'
    if (isGuest.value && !name.value) return 'buyerContact.requiredName'
    if (isGuest.value && !contact.value) return 'buyerContact.requiredContact'
    return ''
  }

  /** Whether the message was sent. */
  async function submit(): Promise<boolean> {
    if (submitting.value) return false
    const problem = firstProblem()
    if (problem) {
      toast(translate(problem))
      return false
    }
    submitting.value = true
    const message = {
      subject: topicText.value,
      content: content.value,
      name: name.value,
      contact: contact.value,
    }
    try {
      await postContactMessage(message)
      // What was typed meanwhile is not lost.
      if (content.value === message.content) content.value = ''
      toast(translate('buyerContact.submitOk'))
      return true
    } catch {
      return false
    } finally {
      submitting.value = false
    }
  }

  return {
    topics,
    topicIndex,
    hasTopics,
    topicText,
    topicValue,
    topicOptions,
    name,
    contact,
    content,
    submitting,
    loadTopics,
    pickTopic,
    setName: (text: string) => void (name.value = text),
    setContact: (text: string) => void (contact.value = text),
    setContent: (text: string) => void (content.value = text),
    submit,
  }
}
