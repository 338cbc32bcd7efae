/*
 * Declares the calls that read a dealer's certification and submit one, on the same path. The
 * reply shape spreads the request shape, so a field added to the request also becomes part of the
 * reply.
 */
import { endpoint } from './endpoints'
import type { AuditStatus } from './vehicles'

export const DealerCertificationRequest = {
  enterpriseName: '',
  /** Object key of the photo of the business licence. */
  licenseImg: '',
  contactName: '',
  contactPhone: '',
}
export type DealerCertificationRequest = typeof DealerCertificationRequest

/**
 * The spread fields are those the dealer submits; the ones below occur only in the reply.
 */
export const DealerCertification = {
  ...DealerCertificationRequest,
  id: 0,
  avatar: '',
  auditStatus: 0 as AuditStatus,
  rejectReason: '',
}
export type DealerCertification = typeof DealerCertification

export interface CertificationEndpoints {
  'GET /user/dealer/certification': { reply: DealerCertification }
  'POST /user/dealer/certification': { body: DealerCertificationRequest }
}

export const fetchDealerCertification = endpoint(
  'GET /user/dealer/certification',
  DealerCertification,
)
export const submitDealerCertification = endpoint('POST /user/dealer/certification')
