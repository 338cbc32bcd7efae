/*
 * Takes a dealer's application for certification and decides on it a little later. An application
 * is checked, written to the dealer's record with auditStatus 0 and followed by a planned event.
 * That event looks only at the company name, sets the status to 1 for passed or -1 for rejected,
 * and notifies the applicant. A rejected dealer applies again on the same record, and reading
 * shows the state in between.
 */
import type { DealerCertification, DealerCertificationRequest } from '../../src/api/certification'
import { nameCertifiedDealers } from '../accounts/sign-in'
import { timeFromNow } from '../core/clock'
import { notAllowed, notFound, refusal } from '../core/failures'
import { plan, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import { sameInAll, searchText, texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { notify } from '../notices/notify'

/**
 * Counted from the application. The tests let 30 seconds pass to be beyond it.
 */
const REVIEW_SECONDS = 20

/**
 * The reason is shown only while the status is -1. A new application doesn't clear the old reason
 * in the record, so without that condition it would still be read during the next wait.
 */
export function readCertification(call: Call<User>): DealerCertification {
  const { db, lang, user } = call
  const address = pictureAddress(call)
  const dealer = db.one<DealerCertification>(
    `select id, enterpriseName ->> :lang as enterpriseName, avatar, licenseImg, contactName, contactPhone, auditStatus,
       iif(auditStatus = -1, coalesce(rejectReason ->> :lang, ''), '') as rejectReason
     from dealers where id = :dealerId`,
    { dealerId: user.dealerId, lang },
  )
  // Before the first application the account has no dealer record, so there is nothing to find.
  if (!dealer) throw notFound()
  return { ...dealer, avatar: address(dealer.avatar), licenseImg: address(dealer.licenseImg) }
}

/** The dealer's record, which begins with the first application. */
function ownDealer({ db, user, ...call }: Call<User>): number {
  // After a rejection the existing record is used again, so one account doesn't collect several
  // companies.
  if (user.dealerId) return user.dealerId
  const nothing = sameInAll('')
  // These texts start empty rather than missing, because changeShop in profile.ts parses each of
  // them as JSON.
  const dealerId = db.insert('dealers', {
    companyIntro: nothing,
    companyAddress: nothing,
    shopCity: nothing,
    shopAddress: nothing,
    notice: nothing,
    createdAt: timeFromNow(call),
  })
  // Ties the record to the account, so that the next application finds it.
  db.update('users', user.id, { dealerId })
  return dealerId
}

/** Applies for certification, for the first time or after a rejection. */
export function applyForCertification(call: Call<User>, form: DealerCertificationRequest): void {
  const { db, user } = call
  if (user.type !== 'dealer') throw notAllowed()
  if (user.dealerAudit === 1)
    throw refusal('您的企业已通过认证', 'Your company is certified', 'Ваша компания уже проверена')
  const enterpriseName = form.enterpriseName.trim()
  if (!enterpriseName || !form.licenseImg || !form.contactName.trim())
    throw refusal(
      '请填写完整的认证资料',
      'Please complete the certification details',
      'Заполните все данные для проверки',
    )
  // Comes after all refusals, so a refused form leaves no empty record behind.
  const dealerId = ownDealer(call)
  // The trimmed name must follow the spread to replace the one from the form. Status 0 is what the
  // review looks for.
  db.update('dealers', dealerId, {
    ...form,
    enterpriseName: sameInAll(enterpriseName),
    auditStatus: 0,
    search: searchText(enterpriseName),
  })
  plan(call, companyIsReviewed, { dealerId, userId: user.id }, REVIEW_SECONDS)
}

const SHORT_NAME = texts(
  '企业名称与营业执照不一致，请填写全称，例如“杭州某某汽车贸易有限公司”',
  'The company name differs from the license. Please enter it in full, as “Example Motors Co., Ltd.”',
  'Название не совпадает со свидетельством. Укажите его полностью, например «Example Motors Co., Ltd.»',
)

/** What the names of companies and partnerships have in them, and those of traders on their own end with. */
const LEGAL_FORM =
  /公司|厂|中心|合伙|独资|个体工商户|[行店馆部社站所室]$|\b(co|company|ltd|limited|llc|inc)\b|ООО|^ИП /i

/** Licences give a name with its legal form. */
export const isFullName = (name: string): boolean => LEGAL_FORM.test(name)

const PASSED = texts('企业认证已通过', 'Your company is certified', 'Ваша компания прошла проверку')
const WELCOME = texts(
  '现在可以发布车源、接待买家了',
  'You can now list cars and talk with buyers',
  'Теперь можно размещать автомобили и общаться с покупателями',
)
const FAILED = texts(
  '企业认证未通过',
  'Your company was not certified',
  'Ваша компания не прошла проверку',
)

export const companyIsReviewed: LaterEvent<{ dealerId: number; userId: number }> = {
  name: 'company is reviewed',
  run(backend, { dealerId, userId }) {
    const { db } = backend
    const dealer = db.one<{ name: string }>(
      "select enterpriseName ->> 'zh' as name from dealers where id = :dealerId and auditStatus = 0",
      { dealerId },
    )
    // Only a waiting application is decided. If a dealer applies twice within the wait, two events
    // are planned; the first decides and the second finds no row with status 0.
    if (!dealer) return
    const objection: Texts | undefined = isFullName(dealer.name) ? undefined : SHORT_NAME
    // Passing overwrites an earlier reason with an empty object.
    db.update('dealers', dealerId, {
      auditStatus: objection ? -1 : 1,
      rejectReason: objection ?? {},
    })
    // Runs after the update, so that the new status is already stored when the certified dealers
    // are named.
    nameCertifiedDealers(backend)
    notify(backend, userId, {
      type: 'sys_certification',
      title: objection ? FAILED : PASSED,
      content: objection ?? WELCOME,
      refId: dealerId,
    })
  },
}
