/*
 * Lists, creates, updates and deletes the sub-accounts of a dealer. The record is a value from
 * which its type is derived, and the list request is handed that same value as the shape of its
 * rows, while the three writes pass none.
 */
import { optional } from '@/utils/record'
import type { PermissionCode } from './auth'
import { endpoint } from './endpoints'
import { PlainList } from './paging'

export type MemberPosition = 'sales' | 'aftersales' | 'customer_service' | 'operations'

/** How fast a member answers, over the last 7 days. */
export const MemberReplySpeed = {
  ...optional({ replyAvgSeconds: 0 }),
  replySampleCount: 0,
  /** Whether enough replies were measured to show the average. */
  replyDataSufficient: false,
}
export type MemberReplySpeed = typeof MemberReplySpeed

/**
 * The casts matter: without them the derived type would hold plain strings in place of the
 * position and permission unions.
 */
export const SubAccount = {
  ...MemberReplySpeed,
  id: 0,
  userId: 0,
  phone: '',
  avatar: '',
  nickname: '',
  position: '' as MemberPosition | '',
  permissions: ['' as PermissionCode],
  /** 1 enabled, 0 disabled. */
  status: 0,
  createdAt: '',
}
export type SubAccount = typeof SubAccount

export interface SubAccountCreateRequest {
  phone: string
  permissions: PermissionCode[]
}

/**
 * Permissions are required, so even a change of status alone has to carry the list.
 */
export interface SubAccountUpdateRequest {
  permissions: PermissionCode[]
  /** 1 enables and 0 disables; null leaves the status as it is. */
  status?: number | null
}

export interface SubAccountEndpoints {
  'GET /user/dealer/sub-accounts': { reply: PlainList<SubAccount> }
  'POST /user/dealer/sub-accounts': { body: SubAccountCreateRequest }
  'PUT /user/dealer/sub-accounts/:id': { body: SubAccountUpdateRequest }
  'DELETE /user/dealer/sub-accounts/:id': { reply: void }
}

export const fetchSubAccounts = endpoint('GET /user/dealer/sub-accounts', PlainList(SubAccount))
/**
 * `WRITE_EFFECTS` marks this and the deletion with `once`, but the update with `sets`.
 */
export const createSubAccount = endpoint('POST /user/dealer/sub-accounts')
export const updateSubAccount = endpoint('PUT /user/dealer/sub-accounts/:id')
export const deleteSubAccount = endpoint('DELETE /user/dealer/sub-accounts/:id')
