import { ref } from 'vue'
import { fetchCaptcha, type CaptchaAnswer } from '@/api/auth'
import { CAPTCHA_LENGTH } from '@/utils/account-checks'

/** A picture with characters to type, and what was typed. It loads nothing by itself: `refresh` does. */
export function useCaptcha() {
  const captchaId = ref('')
  const captchaImage = ref('')
  const captchaCode = ref('')
  let loading = false

  /** Asks for another picture; rejects and keeps the old one when none comes. */
  async function refresh(): Promise<void> {
    if (loading) return
    loading = true
    try {
      const captcha = await fetchCaptcha()
      captchaId.value = captcha.captchaId
      captchaImage.value = captcha.image
    } finally {
      loading = false
    }
  }

  const clear = () => void (captchaCode.value = '')

  /** Begins anew with another picture. */
  function renew(): void {
    clear()
    // What is typed meanwhile was read from the old picture. A failure has been toasted.
    refresh().then(clear, () => {})
  }

  const answer = (): CaptchaAnswer => {
    return { captchaId: captchaId.value, captchaCode: captchaCode.value.trim() }
  }
  const filled = () => answer().captchaCode.length === CAPTCHA_LENGTH

  return { captchaId, captchaImage, captchaCode, refresh, renew, filled, answer }
}
