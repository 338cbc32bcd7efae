import { reactive } from 'vue'

export interface PullRefresh {
  refreshing: boolean
  readonly refresherStyle: 'white'
  readonly refresherBg: string
  readonly onRefresherRefresh: () => Promise<void>
}

/**
 * The state of a list that can be pulled down; the sign stays until the reload has ended, well or badly.
 *
 * `<p-scroll v-bind="usePullRefresh(list.load)">`, with the result kept in a variable: it is reactive as a whole.
 */
export function usePullRefresh(reload: () => Promise<unknown>): PullRefresh {
  const state: PullRefresh = reactive({
    refreshing: false,
    refresherStyle: 'white',
    refresherBg: '#161616',
    async onRefresherRefresh() {
      state.refreshing = true
      try {
        await reload()
      } finally {
        state.refreshing = false
      }
    },
  })
  return state
}
