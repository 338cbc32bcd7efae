/** Tests and tools on Node see only that a component is one; the app's own check reads what is in it. */
declare module '*.vue' {
  import type { Component } from 'vue'
  const component: Component
  export default component
}
