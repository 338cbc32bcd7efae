import { ref } from 'vue'

/** Where a car is to go, as the buyer has last said on a car's page; "" until then. His address knows better. */
export const arrivalCountry = ref('')
