import { ref } from 'vue'
import { logoutHooks } from './auth-hooks'

/** Where cars are to go, as the buyer has said on the page of one; "" until then. His address knows better. */
export const arrivalCountry = ref('')

// Those of the next user may go elsewhere.
logoutHooks.push(() => void (arrivalCountry.value = ''))
