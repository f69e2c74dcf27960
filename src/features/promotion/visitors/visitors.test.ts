/*
 * Drives the visitor pages through the whole app and checks what stays chosen or written. The
 * first two tests go back and forth between forms, because answers must neither leak into another
 * group or stage nor get lost on the way. The last one checks that an invitation without a type is
 * held back.
 */
import { expect, test } from 'vitest'
import { openApp, pressBack, see, sees, tap, type } from '@tools/screen'

/**
 * Gives the attribute's text, not a boolean. A button that is not found gives undefined and one
 * without the attribute gives null, so neither passes for 'false'.
 */
const isChosen = async (words: string, within?: string) => {
  const group = within && document.querySelector(`[role="group"][aria-label="${within}"]`)
  const found = [...(group || document).querySelectorAll('button')].find((one) => one.textContent?.trim() === words)
  return found?.getAttribute('aria-pressed')
}

test('from the list of visitors to their forms, which keep their answers apart', async () => {
  await openApp({ as: 'sales', at: '/pages/home/visitorProfile/staff' })
  await tap('本月')
  document.querySelector('tbody tr')!.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await tap('问卷调查')
  await tap('3个月')
  await tap('6个月')
  // The second tap on a chosen single answer must leave it chosen, whereas below a second tap on
  // 减脂 takes it out of a multiple choice.
  await tap('6个月')
  const goal = '您的健身目标是什么？（多选）'
  await tap('减脂', { within: goal })
  await tap('塑形', { within: goal })
  await tap('减脂', { within: goal })
  expect(await Promise.all([isChosen('3个月'), isChosen('6个月')])).toEqual(['false', 'true'])
  expect(await Promise.all([isChosen('减脂', goal), isChosen('塑形', goal)])).toEqual(['false', 'true'])
  await pressBack()

  await tap('体适能测试')
  const [plank, squat] = ['核心力量测试-平板支撑', '下肢肌耐力测试-靠墙静蹲']
  await tap('优秀', { within: plank })
  await tap('良好', { within: plank })
  // Each test offers the same grade names, so the untouched squat shows that a grade counts for
  // its own group only.
  expect([await isChosen('优秀', plank), await isChosen('良好', plank), await isChosen('良好', squat)]).toEqual([
    'false',
    'true',
    'false',
  ])
})

test('a plan opens on its stage, and each stage keeps what was written in it', async () => {
  await openApp({ as: 'sales', at: '/pages/home/visitorProfile/fitPlan' })
  await type('总时长', '6')
  await pressBack()
  await tap('成效期')
  await see('成效期阶段')
  expect(sees('总时长')).toBe(false)
  await pressBack()
  await tap('目标与解决')
  await see('6')
  expect(document.querySelector<HTMLInputElement>('[data-row=总时长] input')!.value).toBe('6')
})

test('the invitation is not saved before anybody knows what it leads to', async () => {
  await openApp({ as: 'sales', at: '/pages/home/visitorProfile/qrcode' })
  await see('陈晓雨')
  await tap('保存小程序码')
  await see('请选择类型')
})
