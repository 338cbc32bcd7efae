import { endpoint } from './endpoints'
import type { PageQuery, PageResult } from './paging'

export interface CommentReply {
  id: number
  userId: number
  userName: string
  userAvatar: string
  content: string
  createdAt: string
}

export interface VehicleComment extends CommentReply {
  /** One level deep: the answer to a reply stands here too. */
  replies?: CommentReply[] | null
}

/** A comment of the signed-in user, with the vehicle it is about. */
export interface MyVehicleComment {
  id: number
  vehicleId: number
  vehicleTitle: string
  vehicleCover: string
  content: string
  createdAt: string
  replyCount: number
  replies: CommentReply[]
}

export interface VehicleCommentRequest {
  /** The top-level comment under which a reply stands, 0 for a new one. */
  parentId: number
  content: string
}

export interface VehicleCommentCreated {
  id: number
}

export interface VehicleCommentEndpoints {
  'GET /common/vehicles/:id/comments': { query: PageQuery; reply: PageResult<VehicleComment> }
  'POST /common/vehicles/:id/comments': {
    body: VehicleCommentRequest
    reply: VehicleCommentCreated
  }
  'DELETE /common/vehicles/:id/comments/:commentId': { reply: void }
  'GET /user/comments': { query: PageQuery; reply: PageResult<MyVehicleComment> }
}

export const fetchVehicleComments = endpoint('GET /common/vehicles/:id/comments')
export const postVehicleComment = endpoint('POST /common/vehicles/:id/comments')
export const deleteVehicleComment = endpoint('DELETE /common/vehicles/:id/comments/:commentId')
export const fetchMyVehicleComments = endpoint('GET /user/comments')
