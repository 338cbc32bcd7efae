import { nextTick, ref } from 'vue'

/**
 * The element that a page's scroll area brings into sight, a second time too: the area acts on a change alone.
 *
 * `<p-scroll :scroll-to="scrollTarget">…</p-scroll> <button @click="scrollToId('comments')">`
 */
export function useScrollTarget() {
  const scrollTarget = ref('')

  async function scrollToId(id: string): Promise<void> {
    scrollTarget.value = ''
    await nextTick()
    scrollTarget.value = id
  }

  return { scrollTarget, scrollToId }
}
