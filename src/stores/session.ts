import { computed, shallowRef, watch, type ShallowRef } from 'vue'
import {
  ApiError,
  apiErrorCode,
  mayPass,
  NETWORK_ERROR_CODE,
  UNAUTHORISED_CODE,
} from '@/api/api-error'
import { fetchAuthMe, type AuthProfile, type PermissionCode } from '@/api/auth'
import { quietly } from '@/api/error-toast'
import { getAccessToken, getSessionId } from '@/api/tokens'
import { mayRenewLater } from './token-refresh'

/** The main account of a merchant. */
export const USER_TYPE_DEALER = 'dealer'
/** A staff account of a merchant. Any other type is a buyer. */
export const USER_TYPE_SUB_ACCOUNT = 'sub_account'
const AUDIT_APPROVED = 1

/** Waits before the profile is asked for again, each twice as long as the one before. */
const FIRST_RETRY_MS = 2000
const LAST_RETRY_MS = 30_000

export const PERMISSION_PUBLISH: PermissionCode = 'publish'
export const PERMISSION_EDIT: PermissionCode = 'edit'
export const PERMISSION_SHOP: PermissionCode = 'shop'
export const PERMISSION_ORDER_MANAGE: PermissionCode = 'order_manage'
export const PERMISSION_CONTRACT_SIGN: PermissionCode = 'contract_sign'
export const PERMISSION_SERVICE_PRODUCT: PermissionCode = 'service_product'

interface SessionProfile extends Pick<
  AuthProfile,
  'userType' | 'userId' | 'avatar' | 'nickname' | 'email' | 'permissions'
> {
  auditStatus: number | null
}

const NOBODY: SessionProfile = {
  userType: '',
  userId: 0,
  avatar: '',
  nickname: '',
  email: '',
  permissions: [],
  auditStatus: null,
}

const profile = shallowRef(NOBODY)
const hasToken = shallowRef(Boolean(getAccessToken()))
const loaded = shallowRef(false)

/** "" while nobody is signed in or no profile has come yet. */
export const sessionUserType = computed(() => profile.value.userType)
/** 0 while nobody is signed in. */
export const sessionUserId = computed(() => profile.value.userId)
/** Object key or address of the picture. */
export const sessionAvatar = computed(() => profile.value.avatar)
export const sessionNickname = computed(() => profile.value.nickname)
export const sessionEmail = computed(() => profile.value.email)
/** 1 when the merchant is approved, null for everybody else than merchants. */
export const sessionDealerAuditStatus = computed(() => profile.value.auditStatus)
export const sessionPermissions = computed(() => profile.value.permissions)
export const sessionHasToken: Readonly<ShallowRef<boolean>> = hasToken
/** A profile has come, or it is known that none will. */
export const sessionLoaded: Readonly<ShallowRef<boolean>> = loaded

/** Somebody is signed in, and only the profile will tell who: what depends on that waits. */
export const isProfileAwaited = computed(() => hasToken.value && !loaded.value)

/** Whether the type is that of a merchant's main account. */
export const isDealerType = (userType: string) => userType === USER_TYPE_DEALER

/** Whether the type is that of a merchant's main account or staff. */
export const isDealerSideType = (userType: string) =>
  isDealerType(userType) || userType === USER_TYPE_SUB_ACCOUNT

/** An account of a merchant, approved or not. */
export const isDealerAccount = computed(() => isDealerSideType(sessionUserType.value))

/** The account of a shop's owner, who alone looks after staff and reads what they write. */
export const isMainAccount = computed(() => isDealerType(sessionUserType.value))

/** An account that may use the merchant side. */
export const isMerchant = computed(
  () =>
    sessionUserType.value === USER_TYPE_SUB_ACCOUNT ||
    (isDealerAccount.value && sessionDealerAuditStatus.value === AUDIT_APPROVED),
)

/** A merchant's account that still waits for its approval. */
export const isPendingDealer = computed(
  () => loaded.value && hasToken.value && isDealerAccount.value && !isMerchant.value,
)

/** Nobody is signed in, or only a merchant that is not approved. */
export const isGuest = computed(() => !hasToken.value || isPendingDealer.value)

/** Whether the account's list holds the permission, whatever its role. */
export const hasPermission = (code: PermissionCode) => sessionPermissions.value.includes(code)

/** Whether somebody is signed in who is known not to hold the permission. */
export const lacksPermission = (code: PermissionCode) =>
  loaded.value && !isGuest.value && !hasPermission(code)

let lastUserId = 0
let isNext = false

/** Whether somebody else was signed in before, to whom belongs what is still open. */
export const isNextUser = () => isNext

let retryTimer: ReturnType<typeof setTimeout> | undefined
let retryMs = FIRST_RETRY_MS

function endRetries() {
  clearTimeout(retryTimer)
  retryMs = FIRST_RETRY_MS
}

function retryLater() {
  clearTimeout(retryTimer)
  retryTimer = setTimeout(() => void quietly(loadSession), retryMs)
  retryMs = Math.min(2 * retryMs, LAST_RETRY_MS)
}

/** Forgets who was signed in. */
export function resetSessionRefs(): void {
  endRetries()
  isNext = false
  profile.value = NOBODY
  hasToken.value = false
  loaded.value = true
}

/** The session that is shown as signed in. */
let shownSession = getSessionId()

/** Another tab has signed out, or in as somebody else, and this one still shows who was signed in before. */
export const isSessionReplaced = () => hasToken.value && getSessionId() !== shownSession

let lastLoad = 0
let shownLoad = 0

/**
 * Takes over a profile, unless a later load has already brought a newer one. Whoever was shown as a guest is signed in
 * from now on, and not before: a token alone does not tell who it is.
 */
function showProfile(load: number, newProfile: AuthProfile) {
  if (load < shownLoad) return
  shownLoad = load
  endRetries()
  const { userType, userId, avatar, nickname, email, permissions, dealer } = newProfile
  profile.value = {
    userType,
    userId,
    avatar,
    nickname,
    email,
    permissions,
    auditStatus: dealer?.auditStatus ?? null,
  }
  hasToken.value = true
  if (lastUserId && lastUserId !== userId) isNext = true
  lastUserId = userId
}

/** The profile of whoever is signed in when it comes; undefined when nobody is any more. */
async function fetchCurrentProfile(): Promise<AuthProfile | undefined> {
  for (let attempt = 1; attempt <= 2; attempt++) {
    const token = getAccessToken()
    if (!token) return
    const fetched = await fetchAuthMe()
    if (getAccessToken() === token) return fetched
  }
  throw new ApiError(NETWORK_ERROR_CODE, 'The tokens keep changing')
}

/** Whether the same profile may still come: a 401 tells nothing while the tokens could not be renewed. */
const mayComeLater = (failure: unknown) =>
  mayPass(failure) || (apiErrorCode(failure) === UNAUTHORISED_CODE && mayRenewLater())

/**
 * Loads the profile of the stored token; false when nobody is known to be signed in. A known profile outlives a failure.
 * Without one, the app that has just started waits for it on a bad line, and asks until there is an answer.
 */
export async function loadSession(): Promise<boolean> {
  const load = ++lastLoad
  if (!getAccessToken()) {
    resetSessionRefs()
    return false
  }
  shownSession = getSessionId()
  try {
    const current = await fetchCurrentProfile()
    if (current) showProfile(load, current)
    loaded.value = true
    return current !== undefined
  } catch (failure) {
    if (!sessionUserType.value) {
      if (getAccessToken() && mayComeLater(failure)) retryLater()
      else resetSessionRefs()
    }
    return loaded.value && hasToken.value
  }
}

const firstAnswer = new Promise<unknown>((resolve) => {
  watch(loaded, resolve, { once: true, flush: 'sync' })
})

/** Who is signed in, 0 for nobody. An app that has just started learns it from the backend first. */
export async function knownUserId(): Promise<number> {
  if (isProfileAwaited.value) await firstAnswer
  return sessionUserId.value
}
