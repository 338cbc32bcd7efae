import { endpoint } from './endpoints'
import type { WriteFlags } from './http'
import { type PageQuery, PageResult } from './paging'

export const CommentReply = {
  id: 0,
  /** 0 once it was taken back: a text of the backend's says so in its place, above the answers to it. */
  userId: 0,
  userName: '',
  userAvatar: '',
  content: '',
  createdAt: '',
}
export type CommentReply = typeof CommentReply

export const VehicleComment = {
  ...CommentReply,
  /** One level deep: the answer to a reply stands here too. */
  replies: [CommentReply],
}
export type VehicleComment = typeof VehicleComment

/** A comment of the signed-in user, with the vehicle it is about. */
export const MyVehicleComment = {
  id: 0,
  vehicleId: 0,
  vehicleTitle: '',
  vehicleCover: '',
  content: '',
  createdAt: '',
  replyCount: 0,
  replies: [CommentReply],
}
export type MyVehicleComment = typeof MyVehicleComment

export interface VehicleCommentRequest {
  /** The top-level comment under which a reply stands, 0 for a new one. */
  parentId: number
  content: string
}

export const VehicleCommentCreated = {
  id: 0,
}
export type VehicleCommentCreated = typeof VehicleCommentCreated

export interface VehicleCommentEndpoints {
  'GET /common/vehicles/:id/comments': { query: PageQuery; reply: PageResult<VehicleComment> }
  'POST /common/vehicles/:id/comments': {
    body: VehicleCommentRequest
    reply: VehicleCommentCreated
  }
  'DELETE /common/vehicles/:id/comments/:commentId': { reply: void }
  'GET /user/comments': { query: PageQuery; reply: PageResult<MyVehicleComment> }
}

export const fetchVehicleComments = endpoint(
  'GET /common/vehicles/:id/comments',
  PageResult(VehicleComment),
)
/** For `sendOnce`. */
export function postVehicleComment(flags: WriteFlags) {
  const post = endpoint('POST /common/vehicles/:id/comments', VehicleCommentCreated, flags)
  return (vehicleId: number, parentId: number, content: string) =>
    post(vehicleId, { parentId, content })
}
export const deleteVehicleComment = endpoint('DELETE /common/vehicles/:id/comments/:commentId')
export const fetchMyVehicleComments = endpoint('GET /user/comments', PageResult(MyVehicleComment))
