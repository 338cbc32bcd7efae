import { ref } from 'vue'

/** Where cars are to go, as the buyer has said on the page of one; "" until then. His address knows better. */
export const arrivalCountry = ref('')
