import { readdirSync } from 'node:fs'
import js from '@eslint/js'
import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import compiler from 'typescript'
import ts from 'typescript-eslint'

// The linter hands the compiler only the script of a .vue file. Had the compiler read the whole file before, it would
// take it for changed and work out all types anew, for each of them.
const { readFile } = compiler.sys
compiler.sys.readFile = (path, encoding) => {
  const text = readFile(path, encoding)
  return path.endsWith('.vue') ? text?.replace(/.*?<script[^>]*>(.*?)<\/script>.*/s, '$1') : text
}

const features = readdirSync('src/features')

const vantOverlays = {
  regex: '^vant(/|$)',
  importNamePattern: '^(show|close|allow|set|reset)\\w*(Toast|Dialog|Notify|ImagePreview)',
  message: 'Toasts, dialogs and previews come from @/platform.',
}

const sharedWait = {
  regex: '^(@/shared/lib|\\.)/debounce$',
  importNamePattern: '^debounce$',
  message: 'All its callers share one wait and cancel each other; take newDebounce.',
}
const exactNumbers = {
  regex: '^big\\.js$',
  message: 'Exact amounts come from @/shared/lib/money.',
}
const ownWords = {
  regex: '^@/platform/overlays$',
  importNamePattern: '^(askFrom|toastFrom|toastAndWaitFrom|loading)$',
  message: 'A page speaks through usePage() or pageInFront(), so that its words say whose they are.',
}
const plainFields = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression',
  message: 'Its fields can stand in the object itself.',
}
const loseTouch = {
  selector: 'VariableDeclarator[id.type="ObjectPattern"] > CallExpression[callee.name=/^(usePagedList|useAnswer)$/]',
  message: 'Taken apart, its rows and states never change: keep it whole.',
}

/** Imports go down only: features → shared → api → platform. `rooms` are the folders out of reach from `files`. */
function outOfReach(files, rooms, message, others = [vantOverlays, sharedWait, exactNumbers]) {
  const address = `^(@|@/|(\\.\\./)+)(${['demo', 'tools', ...rooms].join('|')})(/|$)`
  return {
    files,
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-imports': ['error', { patterns: [{ regex: address, message }, ...others] }],
      'no-restricted-syntax': [
        'error',
        { selector: `ImportExpression > Literal[value=/${address.replaceAll('/', '\\/')}/]`, message },
        loseTouch,
        plainFields,
      ],
    },
  }
}

const browserOnly = [
  'localStorage',
  'sessionStorage',
  'fetch',
  'XMLHttpRequest',
  'history',
  'alert',
  'confirm',
  'prompt',
]
const askThePhone = 'Only src/platform knows what the app runs in.'

export default defineConfig(
  { ignores: ['dist', '**/dist', '.cache'] },
  { linterOptions: { reportUnusedDisableDirectives: 'error' } },
  js.configs.recommended,
  ts.configs.recommended,
  vue.configs['flat/essential'],
  {
    files: ['**/*.ts', '**/*.vue'],
    languageOptions: {
      parserOptions: { parser: ts.parser, projectService: true, extraFileExtensions: ['.vue'] },
    },
    rules: {
      'no-undef': 'off',
      // codes and ids that come as number or text are compared by `isSame`
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-restricted-syntax': ['error', plainFields],
      '@typescript-eslint/await-thenable': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/prefer-promise-reject-errors': 'error',
      '@typescript-eslint/no-unnecessary-type-assertion': 'error',
      '@typescript-eslint/no-base-to-string': 'error',
      // An empty interface is how a feature adds its rows to the routes, events and storage keys.
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
      'vue/multi-word-component-names': 'off',
      // Records of the page stack are shared on purpose; only the prop itself is never replaced.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      'vue/no-v-html': 'error',
      'vue/require-explicit-emits': 'error',
    },
  },
  { files: ['**/*.js', '**/*.mjs'], languageOptions: { globals: { console: 'readonly', process: 'readonly' } } },
  {
    files: ['src/**'],
    ignores: ['src/platform/**', '**/*.test.ts'],
    rules: {
      'no-restricted-globals': ['error', ...browserOnly.map((name) => ({ name, message: askThePhone }))],
      'no-restricted-properties': [
        'error',
        ...browserOnly.map((property) => ({ object: 'window', property, message: askThePhone })),
      ],
    },
  },
  outOfReach(['src/platform/**'], ['api', 'shared', 'features', 'app'], 'src/platform builds on no other folder.', []),
  outOfReach(['src/api/**'], ['shared', 'features', 'app'], 'src/api builds on src/platform alone.'),
  outOfReach(['src/shared/**'], ['features', 'app'], 'src/shared knows no feature.'),
  outOfReach(['src/app/**'], [], 'The app does without its demo club.'),
  features.map((feature) =>
    outOfReach(
      [`src/features/${feature}/**`],
      ['app', ...features.filter((other) => other !== feature)].flatMap((room) => [room, `features/${room}`]),
      'Features meet through routes, page events and src/shared.',
      [vantOverlays, sharedWait, exactNumbers, ownWords],
    ),
  ),
)
