import { deleteForumPost } from '@/api/forum'
import { useQuestion } from '@/composables/actions/use-question'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { forumRefreshTick } from '@/stores/forum-signals'

/**
 * Deletes a post of the user's own, after a question.
 *
 * `const { askRemovePost, postRemoval } = usePostRemoval(list.removeRow)` with `<delete-dialog v-bind="postRemoval" … />`
 *
 * @param onRemoved takes the post out of what is shown
 */
export function usePostRemoval(onRemoved: (id: number) => void) {
  const { ask, dialog } = useQuestion(async (id: number) => {
    await deleteForumPost(id)
    onRemoved(id)
    forumRefreshTick.value++
    showToast(translate('common.deleted'))
  })
  return { askRemovePost: ask, postRemoval: dialog }
}
