import { computed, ref, shallowRef } from 'vue'
import type { Tag } from '@/api/dictionaries'
import { toggleCode } from '@/components/choice-chips/toggle-code'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'

export const MOST_TOPICS = 5

export type TopicPicker = ReturnType<typeof useTopicPicker>

/** The topics of a post. What is chosen in the sheet counts once it is confirmed. */
export function useTopicPicker(tags: () => readonly Tag[]) {
  /** In the order in which they were chosen; those of an older post may have no tag any more. */
  const topicIds = shallowRef<readonly number[]>([])
  const draft = shallowRef<readonly number[]>([])
  const topicOpen = ref(false)

  function openTopics(): void {
    draft.value = topicIds.value
    topicOpen.value = true
  }

  function closeTopics(): void {
    topicOpen.value = false
  }

  function toggleTopic(id: number): void {
    if (draft.value.includes(id) || draft.value.length < MOST_TOPICS)
      draft.value = toggleCode(draft.value, id)
    else showToast(translate('buyerForumPost.errTopicLimit', [MOST_TOPICS]))
  }

  function confirmTopics(): void {
    topicIds.value = draft.value
    closeTopics()
  }

  function dropTopic(id: number): void {
    topicIds.value = topicIds.value.filter((chosen) => chosen !== id)
  }

  return {
    topicIds,
    topicChips: computed(() => tags().filter(({ id }) => topicIds.value.includes(id))),
    /** All there are to choose from. */
    topicPanelItems: computed(() =>
      tags().map(({ id, name }) => ({ id, name, active: draft.value.includes(id) })),
    ),
    topicDraftCount: computed(() => draft.value.length),
    topicOpen,
    openTopics,
    closeTopics,
    toggleTopic,
    confirmTopics,
    dropTopic,
  }
}
