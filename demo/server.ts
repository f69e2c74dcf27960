import type { IncomingMessage, ServerResponse } from 'node:http'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin, PreviewServer, ViteDevServer } from 'vite'
import { runnerImport } from 'vite'
import { accounts, smsCode } from './accounts.ts'

type ClubModule = typeof import('./club')

const clubPaths = /^\/(saas-staff-api|saas-member-api|saas-pc-api|management-api|management-pc-api|demo|play)\//

/** Lets the club answer the back end's paths, and leaves all others to vite. */
const answerFrom =
  (load: () => Promise<ClubModule>): Connect.NextHandleFunction =>
  (request: IncomingMessage, response: ServerResponse, next) => {
    if (!clubPaths.test(request.url ?? '')) return next()
    load()
      .then(({ app }) => getRequestListener(app.fetch, { overrideGlobalObjects: false })(request, response))
      .catch(next)
  }

/** Prints the accounts below the addresses that vite prints. */
function introduce(server: ViteDevServer | PreviewServer) {
  const printAddresses = server.printUrls.bind(server)
  server.printUrls = () => {
    printAddresses()
    const lines = accounts.map(({ account, password, job, note }) => `  ${account} / ${password}  ${job}：${note}`)
    console.log(['', '  演示门店账号（账号 / 密码）', ...lines, `  短信验证码：${smsCode}`, ''].join('\n'))
  }
}

/** The demo club behind the dev server and behind a preview of `dist`. */
export const demoClub = (): Plugin => ({
  name: 'demo-club',
  configureServer(server) {
    introduce(server)
    server.middlewares.use(answerFrom(() => server.ssrLoadModule('/demo/club.ts') as Promise<ClubModule>))
  },
  configurePreviewServer(server) {
    introduce(server)
    const club = runnerImport<ClubModule>(fileURLToPath(new URL('./club.ts', import.meta.url)))
    server.middlewares.use(answerFrom(async () => (await club).module))
  },
})
