import { endpoint } from './endpoints'

export interface UpdateCheckRequest {
  appKey: string
  platform: string
  currentVersion: string
  versionCode: string
}

export const AppVersionInfo = {
  latestVersion: '',
  latestVersionCode: '',
  /** "none" when there is nothing to update. */
  updateType: '',
  /** Release notes, one a line. */
  updateLog: '',
  updateUrl: '',
  forceUpdate: false,
  wgtUrl: '',
  wgtSize: 0,
  wgtMd5: '',
}
export type AppVersionInfo = typeof AppVersionInfo

export interface PageViewRequest {
  /** With a leading "/", without query and fragment. */
  pagePath: string
  deviceId: string
  lang: string
  platform: string
}

export const OkReply = {
  ok: false,
}
export type OkReply = typeof OkReply

/** The channels to reach the platform, each '' when not offered. */
export const ContactInfo = {
  phone: '',
  email: '',
  wechat: '',
  ins: '',
  telegram: '',
  whatsapp: '',
  max: '',
}
export type ContactInfo = typeof ContactInfo

export interface ContactMessageRequest {
  subject: string
  content: string
  name: string
  contact: string
}

export const ContactMessageCreated = {
  id: 0,
}
export type ContactMessageCreated = typeof ContactMessageCreated

export interface PlatformEndpoints {
  'GET /common/app-version': { query: UpdateCheckRequest; reply: AppVersionInfo }
  'POST /common/page-view': { body: PageViewRequest; reply: OkReply }
  'GET /common/contact-info': { reply: ContactInfo }
  'POST /common/contact-message': { body: ContactMessageRequest; reply: ContactMessageCreated }
}

/** Silent for the automatic check, not when the user asked for it. */
export const fetchAppVersion = (query: UpdateCheckRequest, silent: boolean) =>
  endpoint('GET /common/app-version', AppVersionInfo, { silent })(query)
export const postPageView = endpoint('POST /common/page-view', OkReply, { silent: true })
export const fetchContactInfo = endpoint('GET /common/contact-info', ContactInfo)
export const postContactMessage = endpoint('POST /common/contact-message', ContactMessageCreated)
