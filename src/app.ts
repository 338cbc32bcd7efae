import { defineComponent } from 'vue'

/** The app's root: it has no screen and starts what lives as long as the app. */
export const App = defineComponent({
  setup() {
    return () => null
  },
})
