import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { parseEnv } from 'node:util'
import vue from '@vitejs/plugin-vue'
import Icons from 'unplugin-icons/vite'
import { defineConfig, loadEnv, type UserConfig } from 'vite'
import { demoClub } from './demo/server.ts'
import app from './package.json' with { type: 'json' }
import { fewChunks } from './tools/chunks.ts'

const root = fileURLToPath(new URL('.', import.meta.url))

/** What the app's source needs in order to run, in the dev server, the build and the tests alike. */
export const source = {
  plugins: [vue(), Icons({ compiler: 'vue3', scale: 1 })],
  resolve: { alias: { '@': `${root}src`, '@tools': `${root}tools`, '@demo': `${root}demo` } },
  define: {
    // nothing here is written that way, and looking for it costs each part of a page
    __VUE_OPTIONS_API__: 'false',
    __VERSION_NAME__: JSON.stringify(app.version),
    __VERSION_CODE__: JSON.stringify(app.versionCode),
  },
} satisfies UserConfig

const ownInEveryDeployment = [
  'VITE_API_ROOT',
  'VITE_PLAYBACK_ORIGIN',
  'VITE_WEB_ROOT',
  'VITE_MINI_PROGRAM_ID',
  'VITE_PASSWORD_KEY',
  'VITE_SIGNING_SALT',
  'VITE_APP_STORE_LINK',
  'VITE_SERVICE_PHONE',
  'VITE_DOWNLOAD_PAGE',
  'VITE_FEEDBACK_ROOT',
  'VITE_FEEDBACK_PRODUCT',
  'VITE_ASSISTANT_PREFIX',
  'VITE_DELETION_EMAIL',
]

function refuseDemoSettings() {
  const demo = parseEnv(readFileSync(`${root}.env`, 'utf8'))
  const release = loadEnv('release', root)
  const missing = ownInEveryDeployment.filter((name) => !release[name] || release[name] === demo[name])
  if (missing.length) {
    throw new Error(`A release needs settings of its own, in the environment or in .env.release: ${missing.join(', ')}`)
  }
}

export default defineConfig(({ mode, command }) => {
  if (command === 'build' && mode === 'release') refuseDemoSettings()
  return {
    ...source,
    plugins: [...source.plugins, demoClub()],
    base: './',
    // Web views of phones that never see an update of their browser.
    build: {
      target: ['chrome87', 'safari14'],
      rolldownOptions: {
        preserveEntrySignatures: 'allow-extension',
        output: {
          codeSplitting: fewChunks(),
          // Pages come while nobody waits: browsers that heed this make them ready then, not at the first tap.
          postBanner: ({ name }) => (/^(index|start|home)$/.test(name) ? '' : '//# allFunctionsCalledOnLoad'),
        },
      },
    },
  }
})
