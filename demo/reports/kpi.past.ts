/*
 * Makes up evaluation forms for fourteen months back from the present one, for each member of
 * staff. template chooses the rows by job, written fills in scores as far as the status allows,
 * and pastKpiForms picks evaluators and states and numbers everything. Scores and remarks follow
 * from positions, not from chance, so the same staff in the same month get the same forms.
 */
import dayjs from 'dayjs'
import type { Club } from '../club'
import { COACH, type StaffMember } from '../shared/staff'
import type { KpiForm, KpiRow } from './kpi'

const heads = ['考核项目', '考核维度', '指标说明', '评分标准', '数据来源', '目标值', '实际完成']

// prettier-ignore
const lessons = [
  ['私教课签到节数', '业绩', '当月会员签到的私教课', '每少5节扣1分', '上课数据', '110节', '104节', 10],
  ['课程续费', '业绩', '课程用完后一个月内续费的会员', '每少1人扣1分', '销售明细', '6人', '7人', 8],
  ['体验课成交', '业绩', '上过体验课后购买课程的会员', '每低5%扣1分，不足两成不得分', '上课数据', '35%', '28%', 8],
  ['训练日志', '服务', '下课当天写完的日志', '每缺1篇扣0.5分', '训练日志', '100%', '97%', 6],
  ['会员体测', '服务', '在训会员每两个月至少测一次', '每漏1人扣0.5分', '体测记录', '24人', '21人', 5],
  ['生日与节日问候、离店会员回访记录', '服务', '当天完成并留下记录', '每漏1人扣0.5分', '跟进记录', '18人', '18人', 4],
  ['会员投诉', '服务', '经店长核实的投诉', '每次扣2分', '店长登记', '0次', '1次', 4],
  ['早会', '纪律', '准时参加', '每缺1次扣0.5分', '考勤', '21次', '21次', 3],
  ['器械归位', '纪律', '闭店巡检时无遗漏', '每处扣0.5分', '巡检表', '0处', '2处', 2],
] as const

// prettier-ignore
const sales = [
  ['新会员', '业绩', '当月第一次购卡的会员', '由店长评定', '销售明细', '15人', ''],
  ['续卡', '业绩', '到期前后一个月内续卡', '由店长评定', '销售明细', '12人', ''],
  ['电话回访', '服务', '每天至少二十通', '由店长评定', '跟进记录', '440通', ''],
] as const

/**
 * Rows have the id 0 until pastKpiForms numbers them.
 */
const head = (titles: string[]): KpiRow => ({ id: 0, cells: titles.map((content) => ({ content })) })

/** The template of a person's form: coaches have goals to reach, and salespeople describe what they have done. */
function template({ job }: StaffMember): KpiRow[] {
  if (!job.includes(COACH)) {
    // Cell 6 is the last of the seven, left blank for what was actually achieved, and the one that
    // can be edited.
    const rows = sales.map((cells) => ({
      id: 0,
      cells: cells.map((content, n) => ({ content, ...(n === 6 && { canEdit: true, inpType: 'text' }) })),
    }))
    return [head(heads), ...rows]
  }
  // The eighth column holds the most points for a row, 50 in all; written reads it back from
  // there.
  return [
    head([...heads, '分值']),
    ...lessons.map((cells) => ({ id: 0, cells: cells.map((content) => ({ content: `${content}` })) })),
  ]
}

const remarks = ['两位会员请假', '', '其中一人推迟到下月', '']

function written(rows: KpiRow[], status: KpiForm['status']): KpiRow[] {
  // The person's scores exist from status 1 on, the company's from 3 on, so a rejected form keeps
  // both.
  const [byHim, byCompany] = [status !== 0, status >= 3]
  return rows.map((row, n) => {
    // The headings get no scores, so scoreOf counts them as 0.
    if (!n) return row
    // Rows for salespeople have no eighth cell and count 10 points.
    const most = Number(row.cells[7]?.content ?? 10)
    // Row 3 of a coach has 8 points at most: the person gets 8 - 0 = 8, the company gives 8 - 1.5
    // = 6.5 with a remark. An empty remark becomes null.
    return {
      ...row,
      ...(byHim && { userScore: most - (n % 3) / 2, userEvaMsg: remarks[n % 4] || null }),
      ...(byCompany && { companyScore: most - (n % 4) / 2, companyEvaMsg: n % 3 ? null : '继续保持' }),
    }
  })
}

/**
 * A form for each person and month. Staff are evaluated by their store's manager, and managers by each other.
 * The newest forms have every state.
 */
export const pastKpiForms = ({ staff }: Club): KpiForm[] => {
  const managers = staff.filter(({ approval }) => approval)
  let rowId = 1
  const forms = [...staff.filter(({ approval }) => !approval), ...managers].flatMap((person, n) => {
    // Managers form a ring in which the last is evaluated by the first. Everybody else needs a
    // manager whose first post is in the same store as their own.
    const boss = person.approval
      ? managers[(managers.indexOf(person) + 1) % managers.length]
      : managers.find(({ posts }) => posts[0].storeId === person.posts[0].storeId)!
    return Array.from({ length: 14 }, (_, ago) => {
      // The present month is unscored and those five or more months back are confirmed. The four
      // between take each other state once: for n = 0 they are 3, 5, 2, 1.
      const status: KpiForm['status'] = ago === 0 ? 0 : ago < 5 ? ([1, 3, 5, 2] as const)[(ago + n) % 4] : 4
      // The counter runs on across forms, so a row id is unique among all of them.
      const rows = written(template(person), status).map((row) => ({ ...row, id: rowId++ }))
      return {
        sysUserId: person.id,
        evaluatorId: boss.id,
        month: dayjs().subtract(ago, 'month').format('YYYY-MM'),
        status,
        rows,
      }
    })
  })
  return forms.map((form, n) => ({ ...form, id: 7001 + n }))
}
