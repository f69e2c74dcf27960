/*
 * Serves the staff pages for following up AI body tests: counts by staff member, a filtered list
 * of cards, the details behind a card, and the change of a status. The counts and the list both
 * start from `madeBetween`, so they cover the same store and days. Members and tests are looked up
 * by id on each call, so a card shows the member's present data. The status call is the one that
 * changes a record, and it leaves to `mark` who may do so and in which order.
 */
import type * as api from '@/api/followUps'
import type { TimeSpan } from '@/api/types'
import dayjs from 'dayjs'
import { checkStore, type Login } from '../account/login'
import { testsOf } from '../bodytests/bodyTests'
import type { Club, Endpoints } from '../club'
import { spentBy } from '../sales/orders'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { isCalled, memberOf, sourceName, staffName } from '../shared/people'
import { bodyTypes, followKind, type FollowUp, mark, normalCourses } from './followUps'

const BARE_DAY = /^\d{4}-\d\d-\d\d$/

/** The follow-ups of the login's store that were made between two days, the newest first. */
function madeBetween(club: Club, { storeId }: Login, { startTime, endTime }: TimeSpan) {
  // A time of day would spoil the text comparison below: "2026-03-01" sorts before "2026-03-01
  // 00:00", so records of the first day would drop out.
  if (!BARE_DAY.test(startTime) || !BARE_DAY.test(endTime)) wrongCall('days come without a time of day')
  // `filter` makes a new array, so sorting it leaves the order of `club.followUps` as it is.
  return club.followUps
    .filter(({ memberId, createTime }) => {
      // Only the day is compared, so both ends are included: a record of 23:10 on the last day
      // still counts.
      const day = createTime.slice(0, 10)
      // The store is that of the member, not of the staff member who follows up.
      return memberOf(club, memberId).storeId === storeId && day >= startTime && day <= endTime
    })
    .sort((a, b) => (a.createTime > b.createTime ? -1 : 1))
}

/** A follow-up's test, with its BMI as it was computed. */
function testOf(club: Club, { memberId, bodyTestId }: FollowUp) {
  const test = testsOf(club, memberId).find(({ id }) => id === bodyTestId)
  // Undefined if the test can't be found. The BMI uses the height kept with the member and isn't
  // rounded: 75 kg at 170 cm gives about 25.95.
  return test && { ...test, bmi: test.weight / (memberOf(club, memberId).height / 100) ** 2 }
}

/**
 * One row of the list. `aiGenerateCount` covers all follow-ups of the member, whatever days were
 * asked for. Posture levels start at 1, so level 6 reads index 5, 匀称, and a missing level reads
 * index -1, which gives undefined. Without a test, the other test fields are undefined too.
 */
function card(club: Club, record: FollowUp): api.FollowRecord {
  const member = memberOf(club, record.memberId)
  const test = testOf(club, record)
  return {
    followId: record.id,
    memberId: member.id,
    memberType: followKind(club, member),
    memberName: member.fullName,
    sex: member.sex,
    age: member.birthday && dayjs().diff(member.birthday, 'year'),
    mobile: member.mobile,
    headImage: member.faceUrl || member.headImage,
    followCreateTime: record.createTime,
    aiGenerateCount: club.followUps.filter(({ memberId }) => memberId === member.id).length,
    postureAssess: bodyTypes[(test?.postureAssessLevel ?? 0) - 1],
    height: test?.height,
    weight: test?.weight,
    bmi: test?.bmi,
    bodyTestTime: test?.recordTime,
    followStatus: record.status,
    failReason: record.failReason,
    target: record.target,
    normalCourseCount: normalCourses(club, member.id),
  }
}

/**
 * Picked by the member's id modulo 3, so a member keeps the same goal on every call: id 7 gives
 * 增肌.
 */
const goals = ['减脂塑形', '增肌', '']

export const behindLogin: Endpoints = (side, club) => {
  const path = '/member/memberBodyTest'

  side.post(`${path}/storeStaffFollowStats`, async (c) => {
    const asked = await needs<typeof api.AiFollowList>(
      c,
      ...(['storeId', 'keyWord', 'startTime', 'endTime', 'page', 'limit', 'status'] as const),
    )
    checkStore(c.var.login, asked.storeId)
    const records = madeBetween(club, c.var.login, asked)
    // Staff without a record in these days are left out, so everyone listed has at least one count
    // above zero.
    const people = club.staff.filter(
      (person) => isCalled(person, asked.keyWord) && records.some(({ sysUserId }) => sysUserId === person.id),
    )
    return ok<typeof api.AiFollowList>(
      people.map(({ id, fullName }) => {
        // Mind the order of the numbers below: 3 is "did not buy" and 4 is "bought".
        const count = (status: number) => records.filter((one) => one.sysUserId === id && one.status === status).length
        return {
          sysUserId: id,
          sysUserName: fullName,
          notFollowCount: count(1),
          followedCount: count(2),
          boughtCourseCount: count(4),
          notBoughtCourseCount: count(3),
        }
      }),
    )
  })

  side.post(`${path}/aiBodyTestFollowList`, async (c) => {
    const asked = await needs<typeof api.aiBodyTestFollowList>(c, 'page', 'limit', 'keyWord', 'startTime', 'endTime')
    const { sysUserId, followStatus, memberType, keyWord, page, limit } = asked
    // A filter that wasn't sent lets every record through. `keyWord` is matched against the member
    // here, but against staff in the statistics.
    const found = madeBetween(club, c.var.login, asked).filter((record) => {
      const member = memberOf(club, record.memberId)
      return (
        (sysUserId === undefined || record.sysUserId === Number(sysUserId)) &&
        (followStatus === undefined || record.status === followStatus) &&
        (memberType === undefined || followKind(club, member) === memberType) &&
        isCalled(member, keyWord)
      )
    })
    // Paging comes after filtering, so the total counts all matches, and cards are built just for
    // the rows of this page.
    const { list, totalCount } = paged(found, page, limit)
    return ok<typeof api.aiBodyTestFollowList>({ list: list.map((record) => card(club, record)), totalCount })
  })

  side.post(`${path}/updateFollowStatus`, async (c) => {
    const { followId, operateType, failReason } = await needs<typeof api.updateFollowStatus>(
      c,
      'followId',
      'operateType',
    )
    // Step 2 closes the follow-up as not bought, which needs a reason. Step 1 works without one.
    if (operateType === 2 && failReason === undefined) wrongCall('missing: failReason')
    // `operateType` must equal the record's present status. Step 1 moves it from 1 to 2, so
    // sending step 1 twice is refused the second time.
    mark(club, Number(followId), c.var.login.person.id, operateType, failReason)
    return ok()
  })

  side.post(`${path}/aiBodyTestFollowDetail`, async (c) => {
    const { memberId, followRecordId } = await needs<typeof api.aiBodyTestFollowDetail>(c, 'memberId', 'followRecordId')
    const member = memberOf(club, memberId)
    const record = club.followUps.find(({ id }) => id === Number(followRecordId)) ?? refuse('跟进记录不存在')
    // `spentBy` counts in cents: 12345 becomes "123.45". Null stands for a member who has spent
    // nothing.
    return ok<typeof api.aiBodyTestFollowDetail>({
      sourceStr: sourceName(member),
      phone: member.mobile,
      fsaleName: staffName(club, member.fsaleId),
      target: goals[member.id % 3],
      fcoachName: staffName(club, member.fcoachId),
      consumption: spentBy(club, member.id) ? (spentBy(club, member.id) / 100).toFixed(2) : null,
      followStatus: record.status,
    })
  })

  side.post(`${path}/aiBodyTestList`, async (c) => {
    const member = memberOf(club, (await needs<typeof api.aiBodyTestList>(c, 'memberId')).memberId)
    const made = club.followUps.filter(({ memberId }) => memberId === member.id)
    return ok<typeof api.aiBodyTestList>(
      made.map(({ id, bodyTestId, trainExp, target, createTime }): api.AiBodyTest => ({
        aiBodyTestId: id,
        lastBodyTestId: bodyTestId,
        trainExp,
        target,
        createTime,
      })),
    )
  })

  side.post(`${path}/aiBodyTestDataDetail`, async (c) => {
    const { aiBodyTestId } = await needs<typeof api.aiBodyTestDataDetail>(c, 'aiBodyTestId')
    // The id is that of the follow-up, as `aiBodyTestList` hands it out, not that of the body
    // test. `aiResult` goes out as stored text, so the receiver has to cope with JSON that breaks
    // off.
    const record = club.followUps.find(({ id }) => id === Number(aiBodyTestId)) ?? refuse('AI体测记录不存在')
    const { trainExp, target, aiResult } = record
    return ok<typeof api.aiBodyTestDataDetail>({
      aiBodyTestData: { trainExp, target, aiResult },
      lastBodyTestData: testOf(club, record),
    })
  })
}
