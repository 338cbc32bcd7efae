declare const __APP_VERSION__: string

declare module 'virtual:page-modules' {
  import type { Component } from 'vue'
  const pages: Record<string, () => Promise<{ default: Component }>>
  export default pages
}
