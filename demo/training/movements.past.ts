/*
 * Builds the movements of the catalogue from compact rows, then adds a few that belong to one
 * coach. `pastMovements` splits each row into one movement per name, turns the names of body parts
 * and equipment into ids, and numbers everything at the end.
 */
import type { Club } from '../club'
import { equipment, type Movement, positions } from './movements'

/**
 * Units, usual values and usual number of sets: here 20 kg, twelve times, in four sets. Both texts
 * need the same number of parts.
 */
const WEIGHT = ['kg,次', '20,12', 4] as const
const COUNT = ['次', '15', 3] as const
const HOLD = ['秒', '30', 3] as const
const MINUTES = ['分', '20', 1] as const
const SWING = ['kg,次,秒', '16,20,45', 3] as const

type Measured = readonly [unit: string, value: string, groupNum: number]
/**
 * `names` is split at single spaces, so a name cannot contain one and a double space would make a
 * movement without a name. `trained` finds movements by name, so names should not repeat.
 */
type Row = [position: string, equipment: string, measured: Measured, names: string]

// prettier-ignore
const rows: Row[] = [
  ['胸部', '杠铃', WEIGHT, '杠铃平板卧推 杠铃上斜卧推 杠铃下斜卧推'],
  ['胸部', '哑铃', WEIGHT, '哑铃平举卧推 哑铃上斜卧推 哑铃飞鸟 哑铃仰卧上拉'],
  ['胸部', '绳索', WEIGHT, '绳索夹胸 低位绳索夹胸'],
  ['胸部', '固定器械', WEIGHT, '坐姿推胸 蝴蝶机夹胸'],
  ['胸部', '自重', COUNT, '俯卧撑 跪姿俯卧撑 双杠臂屈伸'],
  ['背部', '杠铃', WEIGHT, '杠铃划船 传统硬拉'],
  ['背部', '哑铃', WEIGHT, '单臂哑铃划船'],
  ['背部', '绳索', WEIGHT, '高位下拉 坐姿划船 直臂下压 面拉'],
  ['背部', '自重', COUNT, '引体向上 反手引体向上 反向划船'],
  ['背部', '弹力带', COUNT, '弹力带划船 弹力带辅助引体向上'],
  ['肩部', '杠铃', WEIGHT, '杠铃推举'],
  ['肩部', '哑铃', WEIGHT, '哑铃推举 哑铃侧平举 哑铃前平举 哑铃俯身飞鸟 阿诺德推举'],
  ['肩部', '弹力带', COUNT, '弹力带肩外旋 弹力带拉开'],
  ['手臂', '杠铃', WEIGHT, '杠铃弯举 窄距卧推'],
  ['手臂', '哑铃', WEIGHT, '哑铃弯举 锤式弯举 哑铃颈后臂屈伸'],
  ['手臂', '绳索', WEIGHT, '绳索下压 绳索弯举'],
  ['腿部', '杠铃', WEIGHT, '杠铃深蹲 杠铃箭步蹲 罗马尼亚硬拉'],
  ['腿部', '哑铃', WEIGHT, '哑铃高脚杯深蹲 哑铃保加利亚分腿蹲'],
  ['腿部', '固定器械', WEIGHT, '腿举 坐姿腿屈伸 坐姿腿弯举'],
  ['腿部', '自重', COUNT, '徒手深蹲 靠墙静蹲 侧弓步'],
  ['臀部', '杠铃', WEIGHT, '杠铃臀推'],
  ['臀部', '史密斯机', WEIGHT, '史密斯机臀推 史密斯机反向箭步蹲 史密斯机保加利亚分腿蹲（前脚垫高） 史密斯机相扑深蹲 史密斯机罗马尼亚硬拉 史密斯机跪姿后蹬 史密斯机单腿臀桥 史密斯机早安式 史密斯机蛙式臀推 史密斯机高位登阶'],
  ['臀部', '壶铃', SWING, '壶铃摆动 壶铃高翻'],
  ['臀部', '弹力带', COUNT, '弹力带侧向行走 弹力带蚌式开合'],
  ['臀部', '自重', COUNT, '臀桥 单腿臀桥 消防栓'],
  ['核心', '自重', COUNT, '卷腹 反向卷腹 交叉卷腹 自行车卷腹 仰卧举腿 仰卧剪刀腿 仰卧交替抬腿 仰卧蹬车 仰卧两头起 V字卷腹 坐姿收腿 俄罗斯转体 死虫式 鸟狗式 侧平板转体 侧平板抬臀 平板支撑抬腿 平板支撑抬手 平板支撑摸肩 平板支撑开合跳 平板支撑转髋 登山跑 交叉登山跑 慢速登山 熊爬 蟹式行走 毛毛虫爬行 悬垂举腿 悬垂提膝 悬垂侧提膝 空心摇摆 超人式 俯卧两头起 仰卧摸踝 仰卧触脚尖 折刀式 臀桥交替抬腿 站姿提膝转体 跪姿健腹轮 站姿侧屈'],
  ['核心', '自重', HOLD, '平板支撑 侧平板支撑 高位平板支撑 反向平板支撑 熊式支撑 空心支撑 V字支撑'],
  ['核心', '绳索', WEIGHT, '绳索卷腹 绳索伐木'],
  ['有氧', '有氧器械', MINUTES, '跑步机慢跑 跑步机坡度走 椭圆机 划船机 动感单车 登楼机'],
  ['有氧', '自重', COUNT, '波比跳 开合跳 高抬腿 战绳'],
  ['拉伸', '自重', HOLD, '猫牛式 婴儿式 鸽子式 股四头肌拉伸 腘绳肌拉伸 胸椎旋转 髋屈肌拉伸'],
  ['拉伸', '泡沫轴', HOLD, '泡沫轴放松大腿前侧 泡沫轴放松上背'],
]

const COACH = 'coach'

// prettier-ignore
const own: [name: string, equipment: string, unit: string, value: string, groupNum: number][] = [
  ['药球砸地转体', '自重', 'kg,次', '6,12', 3],
  ['单腿硬拉触壶铃', '壶铃', 'kg,次', '8,10', 3],
  ['悬吊带划船', '自重', '次', '12', 4],
]

/**
 * Throws if the name is missing, so a misspelt body part or tool in the rows shows up at once.
 */
const idIn = (all: { id: number; name: string }[], name: string) => all.find((row) => row.name === name)!.id

export function pastMovements({ staff }: Club): Movement[] {
  const movements: Omit<Movement, 'id'>[] = rows.flatMap(([position, tool, [unit, value, groupNum], names]) =>
    names.split(' ').map((name) => ({
      name,
      positions: [idIn(positions, position)],
      equipmentId: idIn(equipment, tool),
      unit,
      value,
      // for this stretch no usual number of sets is known
      ...(name !== '婴儿式' && { groupNum }),
    })),
  )
  // The match is on the whole name, so the Smith machine variant is left alone. This movement ends
  // with positions 5 and 6; 5 stays first because `trained` reads the first one.
  movements.find(({ name }) => name === '罗马尼亚硬拉')!.positions.push(idIn(positions, '臀部'))
  // Without such an account the owner is undefined, and `groupsAt` would show these movements to
  // every coach.
  const ownerId = staff.find(({ account }) => account === COACH)?.id
  for (const [name, tool, unit, value, groupNum] of own)
    movements.push({ name, positions: [0], equipmentId: idIn(equipment, tool), unit, value, groupNum, ownerId })
  // Ids follow the order, starting at 501, so a name put in the middle moves the ids of all that
  // come after it.
  return movements.map((movement, n) => ({ ...movement, id: n + 501 }))
}
