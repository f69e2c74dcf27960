import type * as api from '@/api/releases'
import type { OutsideEndpoints } from '../club'
import { needs, ok, wrongCall } from '../shared/answers'
import { packageBytes } from './releases'

export const outside: OutsideEndpoints = (app, club) => {
  app.post('/saas-pc-api/group/app/version/checkClient', async (c) => {
    const asked = await needs<typeof api.checkAppVersionV2>(
      c,
      'appCode',
      'platform',
      'currentVersionCode',
      'manualCheck',
    )
    if (asked.appCode !== 'STAFF_APP') wrongCall('no such app')
    const release = club.releases[Number(asked.storeId ?? 101)]
    if (!release || Number(release.versionCode) <= Number(asked.currentVersionCode))
      return ok<typeof api.checkAppVersionV2>({ hasUpdate: false })
    const downloadUrl = release.downloadUrl && new URL(release.downloadUrl, c.req.url).href
    return ok<typeof api.checkAppVersionV2>({ ...release, downloadUrl, hasUpdate: true })
  })

  app.get('/demo/packages/:name', () => {
    const piece = packageBytes.length / 20
    let sent = 0
    const slowly = new ReadableStream<Uint8Array>({
      async pull(controller) {
        // slow enough for the progress to be seen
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
