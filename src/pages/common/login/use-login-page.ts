/*
 * Runs the login page: its texts, captcha, code sending, submit and the ways off the page. The
 * composables it calls work on shared refs and on the reactive texts made here, so the draft and
 * the password reset see the same values as the rows. A submit passes the consent, the form check,
 * the request and completeLogin in that order and stops at the first that fails. Somebody found to
 * be signed in already is led on without a submit.
 */
import { computed, onMounted, reactive, ref, toRef, watch } from 'vue'
import { isNetworkError } from '@/api/api-error'
import { useActions } from '@/composables/actions/use-actions'
import { useCaptcha } from '@/composables/forms/use-captcha'
import {
  CODE_CHANNEL_EMAIL,
  CODE_CHANNEL_SMS,
  useCodeSender,
  type CodeChannel,
} from '@/composables/forms/use-code-sender'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { onPageShow } from '@/platform/pages/page-hooks'
import { findInPage } from '@/platform/pages/page-stack'
import {
  CONSENT_AGREED,
  CONSENT_VIEW_POLICY,
  openConsentDialog,
  privacyConsent,
} from '@/stores/privacy-consent'
import { isGuest, sessionLoaded } from '@/stores/session'
import { recheckSession } from '@/stores/session-check'
import { isDigitsOfLength, isEmailAddress, PHONE_LENGTH } from '@/utils/account-checks'
import { checkLoginForm, FIELD_OF_ERROR } from './check-login-form'
import { completeLogin, goOnSignedIn, type LoginAsker } from './complete-login'
import { requestSession } from './request-session'
import type { LoginField, LoginFieldKey, LoginTexts } from './login-fields'
import { useLoginDraft } from './use-login-draft'
import { useLoginMode } from './use-login-mode'
import { usePasswordReset } from './use-password-reset'

export const AGREEMENT_ID = 'login-agreement'

/**
 * Every key but emailCode gives SMS, so this is meant for the two code fields alone.
 */
const channelOf = (key: LoginFieldKey): CodeChannel =>
  key === 'emailCode' ? CODE_CHANNEL_EMAIL : CODE_CHANNEL_SMS

/** What the hint under the captcha says: codes are asked for with it. */
const captchaHintKeyOf = (fields: readonly LoginField[]) =>
  fields.some(({ sendCode }) => sendCode)
    ? 'commonLogin.captchaHint'
    : 'commonLogin.captchaHintRefresh'

/** The login page, given what asked for it. */
export function useLoginPage(askedBy: LoginAsker) {
  const problems = useFormProblems(FIELD_OF_ERROR)
  const { refuse, onRowTap } = problems
  const captcha = useCaptcha()
  const codes = useCodeSender()
  const login = useLoginMode()
  const { isSupplier, mode, role, fields } = login

  // The captcha entry is a ref inside a reactive object, which Vue unwraps: reading or writing
  // texts.captcha reaches the captcha's own code directly.
  const texts: LoginTexts = reactive({
    email: '',
    password: '',
    nickname: '',
    phone: '',
    captcha: captcha.captchaCode,
    emailCode: '',
    smsCode: '',
  })
  const agreed = ref(false)
  const { resetDraft, ...reset } = usePasswordReset(texts, refuse)

  // Stored values are put back during this call, before the captcha is fetched on mount. Of the
  // texts, the password, the captcha and the codes are left out; the times at which codes were
  // sent are kept.
  useLoginDraft({
    mode,
    role,
    email: toRef(texts, 'email'),
    nickname: toRef(texts, 'nickname'),
    phone: toRef(texts, 'phone'),
    ...resetDraft,
    emailCodeSentAt: codes.emailSentAt,
    smsCodeSentAt: codes.smsSentAt,
  })
  // A failed first captcha is swallowed, so the page stays usable and the user can ask for another
  // picture.
  onMounted(() => captcha.refresh().catch(() => {}))

  // The captcha is asked for first, then the address or number; "" means that the code can be
  // sent. With a filled captcha, the ten digits "1380013800" give errPhone.
  function codeProblem(key: LoginFieldKey): MessageKey {
    if (!captcha.filled()) return 'commonLogin.errCaptchaNeed'
    if (key === 'emailCode') return isEmailAddress(texts.email) ? '' : 'commonLogin.errEmail'
    return isDigitsOfLength(texts.phone.trim(), PHONE_LENGTH) ? '' : 'commonLogin.errPhone'
  }

  const { busy: isSendingCode, onSendCode } = useActions({
    async onSendCode(key: LoginFieldKey) {
      if (codes.leftOf(channelOf(key)) > 0) return false
      const problem = codeProblem(key)
      if (problem) return refuse(problem)
      if (key === 'emailCode') {
        const sent = await codes.sendEmail(texts.email.trim(), captcha.answer())
        if (sent) showToast(translate('commonLogin.codeSentRenewed'))
        // Renewed even after a success, because the registration that follows sends a captcha of
        // its own.
        captcha.renew()
      } else {
        const sent = await codes.sendSms(texts.phone.trim(), captcha.answer())
        // The captcha serves for the next code too.
        if (sent) showToast(translate('commonLogin.codeSent'))
        else captcha.renew()
      }
    },
  })

  // A supplier's login carries no captcha, so its failure calls for no new picture.
  const renewCaptcha = () => isSupplier.value || captcha.renew()

  const { busy: submitting, submit } = useActions({
    async submit() {
      // Comes before the form check: without consent the user sees the dialog and no message about
      // a field.
      if (privacyConsent.value !== CONSENT_AGREED) {
        openConsentDialog(CONSENT_VIEW_POLICY)
        return false
      }
      // A copy taken before the request, so what is typed meanwhile does not change what is sent.
      const form = {
        ...texts,
        role: role.value,
        mode: mode.value,
        captchaId: captcha.captchaId.value,
        agreed: agreed.value,
      }
      const problem = checkLoginForm(form)
      // The box stands below the button, on a small phone out of sight.
      if (problem === 'commonLogin.errAgree')
        findInPage(AGREEMENT_ID)?.scrollIntoView({ behavior: 'smooth', block: 'nearest' })
      if (problem) return refuse(problem)
      const tokens = await requestSession(form).catch((failure) => {
        // What found no answer may have got through: sent again as it is, it counts once.
        if (!isNetworkError(failure)) renewCaptcha()
        throw failure
      })
      // False when the tokens came but the session did not load; a buyer then needs a new captcha
      // for the next try.
      const isSignedIn = await completeLogin(tokens, askedBy)
      if (!isSignedIn) renewCaptcha()
      return isSignedIn
    },
  })

  /** Who has signed in already, in another tab or before coming back by the browser's buttons, has nothing to do here. */
  function leaveSignedIn() {
    // Skipped during a submit, since completeLogin leads on by itself once the session is loaded
    // and the page would otherwise be left twice.
    if (sessionLoaded.value && !isGuest.value && !submitting.value) void goOnSignedIn(askedBy)
  }
  onPageShow(() => {
    leaveSignedIn()
    // The profile of a stored session may only have failed to come.
    void recheckSession(0)
  })
  // Covers a session that finishes loading, or a sign-in that shows, while the page is already
  // open.
  watch([isGuest, sessionLoaded], leaveSignedIn)

  /** The keyboard's confirm key: on to the next field, and from the last one to the submit. */
  function onConfirm(key: LoginFieldKey) {
    // Past the last row the lookup gives undefined: in a buyer's login the captcha has index 2 of
    // three rows, index 3 is empty, and the form is submitted.
    const next = fields.value[fields.value.findIndex((field) => field.key === key) + 1]
    if (next) onRowTap(next.key)
    else void submit()
  }

  return {
    ...login,
    ...reset,
    problems,
    texts,
    onConfirm,
    captchaImage: captcha.captchaImage,
    captchaHintKey: computed(() => captchaHintKeyOf(fields.value)),
    onRefreshCaptcha: captcha.renew,
    sendLabelOf: (key: LoginFieldKey) => codes.labelOf(channelOf(key)),
    // One code on its way turns both buttons off, whereas the wait after sending counts for its
    // own channel only.
    sendOffOf: (key: LoginFieldKey) =>
      isSendingCode.value || codes.leftOf(channelOf(key)) > 0 || !captcha.filled(),
    onSendCode,
    agreed,
    submitting,
    submit,
  }
}
