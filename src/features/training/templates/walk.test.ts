import { expect, test } from 'vitest'
import type { Template } from '@/api/trainingTemplates'
import { choose, club, openApp, see, sees, tap, type } from '@tools/screen'

const namesIn = ({ movementList }: Pick<Template, 'movementList'>) =>
  (movementList as { typeName: string; movementsName: string }[]).map(
    ({ typeName, movementsName }) => `${typeName}：${movementsName}`,
  )

test('a coach writes a template from the home screen on, with a movement made on the way', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await tap('训练模板')
  await tap('+ 添加模板')
  await type('请输入模板标题', '跳跃基础')
  await tap('+ 添加动作')
  await tap('新增动作')
  await see('默认组数')
  await type('输入动作名称', '跳箱')
  await choose('请选择动作分类', '自重')
  await tap('保存')
  await tap('自定义')
  await tap('自重')
  await tap('跳箱')
  await tap('完成（已选 1）')
  await see('热身(1)')
  await tap('提交')
  await see('青少年体能（1）')
  await see('跳箱')
  const [{ body }] = club.sentTo('/addTrainingTemplate')
  expect(namesIn(body as Template)).toEqual(['热身：跳箱'])
})

test('a template changed from inside a log changes that log only when it is chosen', async () => {
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/logEdit?mCourseId=200013&countLog=36&numList=1' })
  await tap('+ 添加动作')
  await tap('杠铃平板卧推')
  await tap('完成（已选 1）')
  await see('热身(1)')

  await tap('选择训练模板')
  await tap('更多：上肢线条')
  await tap('编辑')
  await see('编辑模板')
  await tap('+ 添加动作')
  await tap('肩部')
  await tap('杠铃推举')
  await tap('完成（已选 1）')
  await tap('提交')
  await see('点击模板直接选用')
  await tap('返回')
  await see('杠铃平板卧推')
  expect(sees('杠铃推举')).toBe(false)

  await tap('选择训练模板')
  await tap('上肢线条')
  await see('杠铃推举')
  expect(sees('杠铃平板卧推')).toBe(false)
  await tap('+ 添加动作')
  await tap('杠铃平板卧推')
  await tap('完成（已选 2）')
  await choose('请选择节数', '第30节')
  await tap('完成')
  await see('保存成功！')
  const [{ body }] = club.sentTo('/addTrainingLogNo')
  expect(namesIn(body as Template).slice(0, 2)).toEqual(['热身：杠铃推举', '热身：杠铃平板卧推'])
})
