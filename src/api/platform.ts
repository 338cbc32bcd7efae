import { endpoint } from './endpoints'

export interface UpdateCheckRequest {
  appKey: string
  platform: string
  currentVersion: string
  versionCode: string
}

export interface AppVersionInfo {
  latestVersion: string
  latestVersionCode: string
  /** "none" when there is nothing to update. */
  updateType: string
  /** Release notes, one a line. */
  updateLog: string
  updateUrl: string
  forceUpdate: boolean
  wgtUrl: string
  wgtSize: number
  wgtMd5: string
}

export interface PageViewRequest {
  /** With a leading "/", without query and fragment. */
  pagePath: string
  deviceId: string
  lang: string
  platform: string
}

export interface OkReply {
  ok: boolean
}

/** The channels to reach the platform, each '' when not offered. */
export interface ContactInfo {
  phone: string
  email: string
  wechat: string
  ins: string
  telegram: string
  whatsapp: string
  max: string
}

export interface ContactMessageRequest {
  subject: string
  content: string
  name: string
  contact: string
}

export interface ContactMessageCreated {
  id: number
}

export interface PlatformEndpoints {
  'GET /common/app-version': { query: UpdateCheckRequest; reply: AppVersionInfo }
  'POST /common/page-view': { body: PageViewRequest; reply: OkReply }
  'GET /common/contact-info': { reply: ContactInfo }
  'POST /common/contact-message': { body: ContactMessageRequest; reply: ContactMessageCreated }
}

/** Silent for the automatic check, not when the user asked for it. */
export const fetchAppVersion = (query: UpdateCheckRequest, silent: boolean) =>
  endpoint('GET /common/app-version', { silent })(query)
export const postPageView = endpoint('POST /common/page-view', { silent: true })
export const fetchContactInfo = endpoint('GET /common/contact-info')
export const postContactMessage = endpoint('POST /common/contact-message')
