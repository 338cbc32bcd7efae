import 'vue'

declare module 'vue' {
  interface HTMLAttributes {
    /** What the browser shows above everything else. */
    popover?: 'auto' | 'manual'
  }
}
