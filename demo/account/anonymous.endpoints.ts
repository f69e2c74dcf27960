import type * as api from '@/api/anonymous'
import type { OutsideEndpoints } from '../club'
import { needs, ok, wrongCall } from '../shared/answers'
import { encrypt } from './key'

const agreements: Record<string, [title: string, paragraphs: string[]]> = {
  3: [
    '隐私政策',
    [
      '这是演示门店的隐私政策。演示门店里的人员、会员和订单均为虚构。',
      '您填写的内容只保存在运行演示的电脑内存中，程序停止后即被清除。',
      '使用扫码、拍照功能时，应用会先征得您的同意，再访问相机。',
    ],
  ],
  5: [
    '用户协议',
    [
      '这是演示门店的用户协议。演示账号仅供试用，请勿录入真实会员的资料。',
      '您可以随意开单、约课和修改资料，重新启动后一切恢复原样。',
    ],
  ],
}

/** Endpoints that need no login. */
export const outside: OutsideEndpoints = (app) => {
  app.get('/saas-member-api/member/myinfo/protocolInfo/:type', (c) => {
    const agreement = agreements[c.req.param('type')]
    if (!agreement) wrongCall('no such agreement')
    const [title, paragraphs] = agreement
    return ok<typeof api.getProtocolInfo>({
      content: `<h2>${title}</h2>${paragraphs.map((text) => `<p>${text}</p>`).join('')}`,
    })
  })

  app.post('/management-api/auth/encrypt', async (c) => {
    const { password } = await needs<api.CodeToEncrypt>(c, 'password')
    // the app's function only returns this text
    return Response.json({ code: 0, passwordEnc: encrypt(password) })
  })
}
