import { endpoint } from './endpoints'
import type { AuditStatus } from './vehicles'

export interface DealerCertificationRequest {
  enterpriseName: string
  /** Object key of the photo of the business licence. */
  licenseImg: string
  contactName: string
  contactPhone: string
}

export interface DealerCertification extends DealerCertificationRequest {
  id: number
  avatar: string
  auditStatus: AuditStatus
  rejectReason: string
}

export interface CertificationEndpoints {
  'GET /user/dealer/certification': { reply: DealerCertification }
  'POST /user/dealer/certification': { body: DealerCertificationRequest }
}

export const fetchDealerCertification = endpoint('GET /user/dealer/certification')
export const submitDealerCertification = endpoint('POST /user/dealer/certification')
