/*
 * Checks that choices in the topic sheet stay a draft until confirmed, that the limit holds, and
 * that ids without a tag survive.
 */
import { expect, test, vi } from 'vitest'
import { showToast } from '@/platform/device/toast'
import { useTopicPicker } from './use-topic-picker'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))

const tags = [1, 2, 3, 4, 5, 6].map((id) => ({ id, name: `Topic ${id}`, type: '' }))

test('five topics at most are chosen, and count once they are confirmed', () => {
  const topics = useTopicPicker(() => tags)
  topics.openTopics()
  // The first five fit; the sixth is refused with the only toast.
  for (const { id } of tags) topics.toggleTopic(id)
  expect(vi.mocked(showToast).mock.calls).toEqual([['buyerForumPost.errTopicLimit']])
  topics.closeTopics()
  expect(topics.topicIds.value).toEqual([])

  topics.openTopics()
  // The second 3 takes the first back, which leaves 4 and 2; dropping 4 then leaves 2.
  for (const id of [4, 2, 3, 3]) topics.toggleTopic(id)
  topics.confirmTopics()
  topics.dropTopic(4)
  expect(topics.topicChips.value.map(({ id }) => id)).toEqual([2])
})

test('topics of an older post that are no longer offered stay with it', () => {
  const topics = useTopicPicker(() => tags)
  topics.topicIds.value = [9, 1]
  topics.openTopics()
  topics.confirmTopics()
  // 9 has no tag, so it stays among the ids but gets no chip.
  expect([topics.topicIds.value, topics.topicChips.value.length]).toEqual([[9, 1], 1])
})
