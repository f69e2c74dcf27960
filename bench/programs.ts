import { build, preview, type Plugin } from 'vite'
import { buildSkeleton } from './skeleton/build.mjs'

export const folders = { app: '.cache/bench', skeleton: '.cache/bench/skeleton' }

/** The two pages that the bench opens from the home screen hold the same rows in the app and in the skeleton. */
const pagesOfRows: Plugin = {
  name: 'bench-pages',
  transform: (code, id) =>
    id.endsWith('/src/app/registry.ts')
      ? `${code}
for (const route of ['/pages/home/Feedback/Feedback', '/pages/member/newMemberList/list'])
  pages[route] = { ...pages[route], load: () => import('/bench/ListPage.vue') }`
      : undefined,
}

/** Builds both and serves them, with the demo club, at one address. */
export async function serve() {
  await build({ plugins: [pagesOfRows], logLevel: 'warn', build: { outDir: folders.app } })
  await buildSkeleton(folders.skeleton)
  const server = await preview({
    logLevel: 'error',
    build: { outDir: folders.app },
    preview: { port: 0, host: '127.0.0.1' },
  })
  return { address: server.resolvedUrls!.local[0], close: () => server.close() }
}
