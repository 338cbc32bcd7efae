import { ref } from 'vue'

/** Rises when the user has ordered something or cancelled an order: what he can buy is read anew. */
export const ordersChangedTick = ref(0)
