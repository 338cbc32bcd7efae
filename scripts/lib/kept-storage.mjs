// What an earlier visit has left in the app's storage.

/** Of somebody who has agreed to the privacy policy as it stands. */
export const AGREED = {
  'velmor.privacyConsent': 'agreed',
  'velmor.privacyConsentVersion': '2026-10',
  'velmor.locale': 'en',
}

/** Of somebody who is signed in. */
export const sessionOf = ({ token, refreshToken, accessExpiresAt }) => ({
  velmor_token: token,
  velmor_refresh_token: refreshToken,
  velmor_access_expires_at: String(accessExpiresAt),
  velmor_session_id: 'test',
})
