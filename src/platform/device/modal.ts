import { showLayer } from './layers'
import SystemModal from './system-modal.vue'

export interface ModalOptions {
  title?: string
  text?: string
  confirmText: string
  /** Absent: the modal only tells something. */
  cancelText?: string
}

/** Asks the user over everything else. True when confirmed, false when cancelled, by Back too. */
export function showModal(options: ModalOptions): Promise<boolean> {
  return new Promise((resolve) => {
    const answer = (confirmed: boolean) => {
      close()
      resolve(confirmed)
    }
    const close = showLayer(SystemModal, { ...options, onAnswer: answer }, () => answer(false))
  })
}
