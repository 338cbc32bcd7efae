import { openPage } from '@/platform/pages/navigation'
import { pageUrl } from '@/utils/page-url'

/** Opens the page where a post is written, or changed when it has an id. */
export const openPostEditor = (id = 0) =>
  void openPage(pageUrl('/pages/buyer/forum/post/post', { id }), { animation: 'slide-in-bottom' })
