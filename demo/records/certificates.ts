/*
 * Lists the learner's certificates by source and shows a single one. Every list and detail route
 * shares one function and differs only in the sources it lets through. A detail is either a
 * finished picture or a set of values plus the id of a template; the template is fetched
 * separately, and its placeholders bear the names of those values.
 */
import { certificateSheet } from '../company/pictures'
import { type MemberAsk, type Route, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { certificatesOf } from './awards'

/**
 * Everybody but the first member has none: their lists are empty and their details refused.
 */
const own = (ask: MemberAsk) => (ask.member.id === 'member-1' ? certificatesOf(ask.now) : [])

type Certificate = ReturnType<typeof certificatesOf>[0]

/** Lists of a single source leave the source out, and class certificates are named by their class. */
const rows =
  (...sources: number[]) =>
  (ask: MemberAsk) => {
    required(ask.query, 'page', 'pageSize')
    // No sources at all means every source, as on the page for all certificates.
    const found = own(ask).filter(({ certtype }) => !sources.length || sources.includes(certtype))
    return paged(
      found.map(({ id, name, certtype, issued, effectiveTime }) => ({
        id,
        ...(certtype === 3 ? { className: name } : { name }),
        ...(sources.length !== 1 && { certtype }),
        ...(certtype === 8 ? { certificateTime: issued } : { issueTime: issued }),
        ...(effectiveTime && { effectiveTime }),
      })),
      ask.query,
    )
  }

/**
 * Still in the lists, but its detail is refused, which shows what happens when a certificate has
 * gone in the meantime.
 */
const GONE = 'certificate-9'

/**
 * The id alone isn't enough, its source must fit the route as well: certificate-7 comes from an
 * exam, so the route for classes answers 404.
 */
function detail(ask: MemberAsk, id: string | undefined, ...sources: number[]) {
  const found = own(ask).find((one: Certificate) => one.id === id && sources.includes(one.certtype))
  if (!found || found.id === GONE) throw new Refusal(404, 'no such certificate', 404)
  const { name, about, number, issued, effectiveTime } = found
  const isPicture = found.id === 'certificate-2'
  // This one comes as a ready picture, without a template or values.
  if (isPicture) return { id, imgPath: certificateSheet(`${name}　${ask.member.fullName}`) }
  return {
    id,
    certificateId: `certificate-template-${found.certtype}`,
    memberName: ask.member.fullName,
    businessName: about,
    certNum: number,
    scoreLevel: 3,
    issueTime: issued,
    effectiveTime: effectiveTime ?? null,
  }
}

/**
 * Sent with the placeholders unfilled. {memberName}, {businessName}, {certNum} and {issueTime}
 * must keep the names of the fields in detail.
 */
const WORDS = `<div style="text-align:center">
<p style="margin:112px 0 0;font-size:46px;letter-spacing:14px;color:#7c3a0a"><strong>荣誉证书</strong></p>
<p style="margin:38px 0 0;font-size:26px"><strong>{memberName}</strong> 同志：</p>
<p style="margin:18px 64px 0;font-size:20px;line-height:34px">您已完成“{businessName}”的全部学习与考核，特发此证。</p>
<p style="margin:34px 0 0;font-size:15px;color:#646e7b">证书编号：{certNum}　签发时间：{issueTime}</p>
</div>`

const api = '/api/v1'

export const certificateRoutes: Route[] = [
  member('GET', `${api}/system/certificate-record/page`, rows()),
  member('GET', `${api}/course-study/certificate/course-page`, rows(1)),
  member('GET', `${api}/course-study/certificate/subject-page`, rows(2)),
  member('GET', `${api}/training/student/class-student/front/certificate-page`, rows(3)),
  member('GET', `${api}/exam/auth-exam/my-certificate-list`, rows(4, 8)),
  member('GET', `${api}/course-study/certificate/my-certificate-detail/:id`, (ask) =>
    detail(ask, ask.params.id, 1, 2),
  ),
  member('GET', `${api}/training/student/class-student/front/my-certificate-detail/:id`, (ask) =>
    detail(ask, ask.params.id, 3),
  ),
  member('GET', `${api}/exam/auth-exam/my-certificate-detail`, (ask) =>
    detail(ask, required(ask.query, 'id').id, 4, 8),
  ),
  member('GET', `${api}/system/certificate/:id`, ({ params }) => ({
    id: params.id,
    type: 1,
    imgPath: certificateSheet(''),
    content: WORDS,
  })),
]
