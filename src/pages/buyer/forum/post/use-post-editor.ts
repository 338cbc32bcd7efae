/*
 * Holds the form for writing or changing a forum post, from loading the choices to saving. The
 * loaded record fills the fields once; after that they belong to the user. Snapshots of the form
 * are kept in one shared array, against which unsaved work is told and changes are merged on
 * saving. A new post and an existing one share the same checks and part only at the sending.
 */
import { computed, ref, watch } from 'vue'
import { createOnce } from '@/api/create-once'
import { fetchCategories } from '@/api/dictionaries'
import { isSameFile } from '@/api/object-address'
import { createForumPost, fetchForumPost, fetchForumTags, updateForumPost } from '@/api/forum'
import {
  SUBCATEGORY_ALL_VALUE,
  buildSubCategoryOptions,
  categoriesToOptions,
} from '@/components/forum-list/forum-filter'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import { keepNewerParts, saveChanges } from '@/composables/forms/keep-newer'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useMediaUploader } from '@/composables/forms/use-media-upload'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { forumRefreshTick } from '@/stores/forum-signals'
import { shrinkPhoto } from '@/utils/shrink-picture'
import { buildPostPrefill } from './post-prefill'
import { useTopicPicker } from './use-topic-picker'
import { postBody, storedPost, writtenPost, type WrittenPost } from './written-post'

export const MOST_IMAGES = 9

export type PostEditor = ReturnType<typeof usePostEditor>

/**
 * Writes a new post, or changes one.
 *
 * @param id of the post to change, 0 for a new one
 */
export function usePostEditor(id: number) {
  const title = ref('')
  const contentText = ref('')
  const categoryKey = ref('')
  const subCategoryKey = ref(SUBCATEGORY_ALL_VALUE)
  const photos = useMediaUploader({
    maxImages: MOST_IMAGES,
    maxMegabytes: 20,
    drawable: true,
    prepare: shrinkPhoto,
  })

  /** What there is to choose from, and the post as it is: nothing can be saved before it is there. */
  const source = useRecordLoader(
    async () => {
      // The three requests stand or fall together: if one fails, there is no record.
      const [categories, tags, post] = await Promise.all([
        fetchCategories({ type: 'post' }),
        fetchForumTags(),
        id > 0 ? fetchForumPost(id) : undefined,
      ])
      // A post that is gone gives no record, which keeps submit blocked.
      if (id > 0 && !post) return
      return { categories: categories.list, tags: tags.list, post }
    },
    { reloadOn: [currentLocale] },
  )
  const topics = useTopicPicker(() => source.record.value?.tags ?? [])

  // A snapshot of the form as it would be saved. The topic ids are copied, so the snapshot has a
  // list of its own.
  const post = () =>
    writtenPost(
      {
        title: title.value,
        contentText: contentText.value,
        categoryKey: categoryKey.value,
        subCategoryKey: subCategoryKey.value,
        topicIds: [...topics.topicIds.value],
      },
      photos.keys(),
    )
  // Starts with the empty form, the state against which a new post is compared.
  const versions = [post()]

  // Fills the form from the first record only. A reload after a change of language brings a new
  // record, which would otherwise overwrite what was typed. The watcher is not immediate, so
  // stopFilling is assigned before the callback can run.
  const stopFilling = watch(source.record, (loaded) => {
    if (!loaded) return
    stopFilling()
    if (!loaded.post) return
    const prefill = buildPostPrefill(loaded.post, loaded.categories)
    title.value = prefill.title
    contentText.value = prefill.contentText
    categoryKey.value = prefill.categoryKey
    subCategoryKey.value = prefill.subCategoryKey
    topics.topicIds.value = prefill.topicIds
    photos.prefill(prefill.images)
    // Replaces the empty snapshot in place, as the array is shared. It must come after all fields
    // and photos are filled, or an untouched post would look changed.
    versions.splice(0, 1, post())
  })

  const categories = computed(() => source.record.value?.categories ?? [])

  // The sub-category belongs to the category before. Without the reset, going from "2" with "21"
  // to "3" would still save 21, because the sub key wins over the main one.
  function selectCategory(value: string): void {
    categoryKey.value = value
    subCategoryKey.value = SUBCATEGORY_ALL_VALUE
  }

  /** Pictures are uploaded at once, and only for users. */
  function pickPhotos(): void {
    if (ensureSignedIn()) void photos.pickImages()
  }

  // The parameters id and versions hide the outer ones: for a new post the outer id is 0 and
  // cannot be used for an update.
  const savePost = (id: number, written: WrittenPost, versions: WrittenPost[]) =>
    saveChanges(written, {
      versions,
      merges: {
        tagIds: keepNewerParts,
        // The same picture may be stored under a different address, so files are compared instead
        // of strings.
        images: (stored, versions) => keepNewerParts(stored, versions, isSameFile),
      },
      // Reads the post afresh and passes it through the same prefill as the editor, so that the
      // stored state and the snapshots have the same shape.
      async read() {
        const stored = await fetchForumPost(id)
        return stored ? storedPost(stored, categories.value) : undefined
      },
      update: (merged) => updateForumPost(id, postBody(merged)),
    })
  const publishOnce = createOnce(
    (flags) => (written: WrittenPost) => createForumPost(flags)(postBody(written)),
    savePost,
  )

  const { refuse } = useFormProblems()
  const leavePage = useLeavePage()
  const { busy: submitting, submit } = useActions({
    async submit() {
      // The checks run in this order and the first that fails ends the attempt, so one problem is
      // told at a time. Signing in comes last, when the form is complete.
      if (id > 0 && !source.record.value) return false
      if (photos.uploading.value) return refuse('buyerForumPost.errImagesUploading')
      if (photos.failed.value) return refuse('buyerForumPost.errImagesFailed')
      if (!title.value.trim()) return refuse('buyerForumPost.errTitle')
      if (!categoryKey.value) return refuse('buyerForumPost.errCategory')
      if (!contentText.value.trim()) return refuse('buyerForumPost.errContent')
      if (!ensureSignedIn()) return false

      // If this throws, none of the steps below runs: no refresh of the forum, no toast, and the
      // page stays open with the text.
      await (id > 0 ? savePost(id, post(), versions) : sendVersion(post(), versions, publishOnce))
      forumRefreshTick.value++
      showToast(translate(id > 0 ? 'buyerForumPost.updateOk' : 'buyerForumPost.publishOk'))
      await leavePage()
    },
  })

  return {
    source,
    title,
    contentText,
    categoryKey,
    subCategoryKey,
    categoryOptions: computed(() => categoriesToOptions(categories.value)),
    subCategoryOptions: computed(() =>
      buildSubCategoryOptions(
        categories.value,
        categoryKey.value,
        translate('buyerForumPost.subCategoryAll'),
      ),
    ),
    selectCategory,
    photos,
    pickPhotos,
    topics,
    canSubmit: computed(
      () =>
        !!(title.value.trim() && categoryKey.value && contentText.value.trim()) &&
        !photos.uploading.value &&
        !photos.failed.value,
    ),
    // Pictures still uploading, or failed, count as unsaved even if the rest matches a snapshot.
    isUnsaved: () => isUnsaved(post(), versions) || photos.uploading.value || photos.failed.value,
    submitting,
    submit,
  }
}
