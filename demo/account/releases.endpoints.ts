import type { OutsideEndpoints } from '../club'
import { needs, ok, wrongCall } from '../shared/answers'
import { packageBytes } from './releases'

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

export const outside: OutsideEndpoints = (app, club) => {
  app.get('/saas-member-api/member/myinfo/protocolInfo/:type', (c) => {
    const agreement = agreements[c.req.param('type')]
    if (!agreement) wrongCall('no such agreement')
    const [title, paragraphs] = agreement
    return ok({ content: `<h2>${title}</h2>${paragraphs.map((text) => `<p>${text}</p>`).join('')}` })
  })

  app.post('/saas-pc-api/group/app/version/checkClient', async (c) => {
    const asked = await needs(c, 'appCode', 'platform', 'currentVersionCode', 'manualCheck')
    if (asked.appCode !== 'STAFF_APP') wrongCall('no such app')
    const release = club.releases[Number(asked.storeId ?? 101)]
    if (!release || Number(release.versionCode) <= Number(asked.currentVersionCode)) return ok({ hasUpdate: false })
    const downloadUrl = release.downloadUrl && new URL(release.downloadUrl, c.req.url).href
    return ok({ ...release, downloadUrl, hasUpdate: true })
  })

  app.get('/demo/packages/:name', () => {
    const piece = packageBytes.length / 20
    let sent = 0
    const slowly = new ReadableStream<Uint8Array>({
      async pull(controller) {
        // slow enough to see how much has come
        await new Promise((resolve) => setTimeout(resolve, 100))
        controller.enqueue(packageBytes.subarray(sent, (sent += piece)))
        if (sent >= packageBytes.length) controller.close()
      },
    })
    return new Response(slowly, {
      headers: {
        'content-type': 'application/vnd.android.package-archive',
        'content-length': String(packageBytes.length),
      },
    })
  })
}
