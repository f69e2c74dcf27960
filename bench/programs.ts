import { json } from 'node:stream/consumers'
import { build, preview, type Plugin } from 'vite'
import { longLog } from './log'
import { payableOrders, staffTree, visitors, waitingTransfers } from './members'
import { buildSkeleton } from './skeleton/build.mjs'

export const folders = { app: '.cache/bench', skeleton: '.cache/bench/skeleton' }

/** The two pages that the bench opens from the home screen hold the same rows in the app and in the skeleton. */
const pagesOfRows: Plugin = {
  name: 'bench-pages',
  transform: (code, id) =>
    id.endsWith('/src/app/registry.ts')
      ? `${code}
for (const route of ['/pages/home/Feedback/Feedback', '/pages/home/Material/file'])
  pages[route] = { ...pages[route], load: () => import('/bench/ListPage.vue') }`
      : undefined,
}

/** Answers in the demo club's place, which has too few members to scroll through and no coach who writes so much. */
const fullVenue: Plugin = {
  name: 'bench-venue',
  enforce: 'pre',
  configurePreviewServer({ middlewares }) {
    const page = (rows: () => object[]) => (asked: { page: number; limit: number }) => ({
      list: rows().slice((asked.page - 1) * asked.limit, asked.page * asked.limit),
    })
    const answers = {
      '/member/MemberController/mainPage': page(() => visitors),
      '/staff/memberTransfer/recordPage': page(waitingTransfers),
      '/staff/training/trainingLogByNum': () => longLog,
      '/staff/StaffController/listDeptLeve': staffTree,
      '/staff/payment/orders': payableOrders,
    }
    for (const [path, answer] of Object.entries(answers))
      middlewares.use(`/saas-staff-api${path}`, (request, response, next) => {
        json(request)
          .then((asked) => {
            const info = answer(asked as { page: number; limit: number })
            response.setHeader('content-type', 'application/json').end(JSON.stringify({ code: 0, info }))
          })
          .catch(next)
      })
  },
}

/** Builds both and serves them, with the demo club, at one address. */
export async function serve() {
  await build({ plugins: [pagesOfRows], logLevel: 'warn', build: { outDir: folders.app } })
  await buildSkeleton(folders.skeleton)
  const server = await preview({
    plugins: [fullVenue],
    logLevel: 'error',
    build: { outDir: folders.app },
    // everything comes anew each time
    preview: { port: 0, host: '127.0.0.1', headers: { 'cache-control': 'no-store' } },
  })
  return { address: server.resolvedUrls!.local[0], close: () => server.close() }
}
