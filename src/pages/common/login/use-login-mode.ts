import { computed, ref } from 'vue'
import {
  LOGIN_TAB_LOGIN,
  LOGIN_TAB_REGISTER,
  loginFields,
  ROLE_BUYER,
  ROLE_SUPPLIER,
  type LoginMode,
  type LoginRole,
} from './login-fields'

/** Who signs in, and whether for the first time: both choose the rows of the form. */
export function useLoginMode() {
  const mode = ref<LoginMode>(LOGIN_TAB_LOGIN)
  const role = ref<LoginRole>(ROLE_BUYER)
  const isSupplier = computed(() => role.value === ROLE_SUPPLIER)

  return {
    mode,
    role,
    isSupplier,
    showForgot: computed(() => !isSupplier.value && mode.value === LOGIN_TAB_LOGIN),
    fields: computed(() => loginFields(role.value, mode.value)),
    submitTextKey: computed(() => {
      if (isSupplier.value) return 'commonLogin.submitSupplier'
      return mode.value === LOGIN_TAB_REGISTER ? 'commonLogin.submitReg' : 'commonLogin.submitLogin'
    }),
  }
}
