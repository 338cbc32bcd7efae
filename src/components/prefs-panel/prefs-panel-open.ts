import { ref } from 'vue'

/** Whether the preferences are open: set by the entry that opens them, followed by the one panel that shows them. */
export const prefsPanelOpen = ref(false)
