/*
 * Gives signed-in users their own account: the profile with its shop, and counts of favourites,
 * comments and unread messages. Most of the profile comes from the call's user, while status,
 * position and shop are queried here.
 */
import type { ProfileUpdateRequest, UserStats } from '../../src/api/account'
import type { AuthDealerSummary, AuthProfile } from '../../src/api/auth'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { countFavorites } from '../used-cars/favorites'
import { countComments } from '../used-cars/comments'

export function profileOf(call: Call<User>): AuthProfile {
  const { db, lang, user } = call
  const address = pictureAddress(call)
  const { status, position } = db.one<{ status: number; position: string }>(
    'select status, position from users where id = :id',
    { id: user.id },
  )!
  // Without a matching dealer this is undefined, and the profile then carries no dealer.
  const dealer = db.one<AuthDealerSummary>(
    `select id, enterpriseName ->> :lang as enterpriseName, auditStatus, logo, avatar
     from dealers where id = :dealerId`,
    { dealerId: user.dealerId, lang },
  )
  return {
    userId: user.id,
    userType: user.type,
    email: user.email,
    phone: user.phone,
    nickname: user.nickname,
    avatar: address(user.avatar),
    status,
    permissions: user.permissions,
    position,
    dealer: dealer && { ...dealer, logo: address(dealer.logo), avatar: address(dealer.avatar) },
  }
}

/** An empty text leaves its value as it is. */
export function updateProfile({ db, user }: Call<User>, profile: ProfileUpdateRequest): void {
  // The keys left over serve as column names, so a request may hold only fields of users. With
  // nickname 'Omar' and position '', nickname alone is written.
  db.update(
    'users',
    user.id,
    Object.fromEntries(Object.entries(profile).filter(([, text]) => text)),
  )
}

/**
 * A domain that has no unreadMessages adds 0 to the sum.
 */
export const userStats = (call: Call<User>): UserStats => ({
  favoriteCount: countFavorites(call, call.user.id),
  commentCount: countComments(call, call.user.id),
  unreadMessageCount: call.domains.reduce(
    (count, domain) => count + (domain.unreadMessages?.(call, call.user.id) ?? 0),
    0,
  ),
})
