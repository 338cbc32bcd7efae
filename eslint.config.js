import { readFileSync } from 'node:fs'
import js from '@eslint/js'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'
import { blocks } from './scripts/eslint-blocks.js'
import { cssParser, cssVariables } from './scripts/eslint-css-variables.js'
import { layers } from './scripts/eslint-layers.js'

const BROWSER_GLOBALS = [
  'window',
  'globalThis',
  'document',
  'navigator',
  'location',
  'history',
  'localStorage',
  'sessionStorage',
  'indexedDB',
  'fetch',
  'XMLHttpRequest',
  'WebSocket',
  'alert',
  'confirm',
]

/** An address that the compiler cannot check against the table of pages. */
const WRITTEN_ADDRESS = {
  selector:
    'CallExpression[callee.name=/^(openPage|openPageOnce|replacePage|relaunch)$/] > :matches(Literal, TemplateLiteral)',
  message: 'Write the address with pageUrl, which knows the pages and their queries.',
}

/** One such pattern keeps the whole app from starting there. */
const LOOK_BEHIND = {
  selector: 'Literal[regex.pattern=/\\(\\?<[=!]/]',
  message: 'Safari before 16.4 cannot look back: match what stands before, and put it back.',
}

/** Signs and figures are read alike in every language, as are these names. */
const WORDLESS = ['/\\P{L}+/u', 'PDF', 'VELMOR']

/** Where components and browsers take what people read. */
const TEXT_ATTRIBUTES = {
  '/.+/': [
    ...['title', 'label', 'text', 'msg', 'hint', 'note', 'placeholder', 'alt', 'aria-label'],
    ...['ok-text', 'cancel-text', 'empty-text', 'right-text', 'action-text', 'field-label'],
  ],
}

const routes = readFileSync(new URL('src/utils/routes.ts', import.meta.url), 'utf8')
const ROUTED_PAGES = [...routes.matchAll(/'(pages\/.+?)'/g)].map(([, path]) => `src/${path}.vue`)

export default tseslint.config(
  { ignores: ['dist/', 'data/', '.cache/'] },
  js.configs.recommended,
  tseslint.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: tseslint.parser } },
  },
  {
    plugins: { velmor: { rules: { blocks, layers, 'css-variables': cssVariables } } },
    rules: {
      // The type checker knows every name, those of the platform's types included.
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'vue/multi-word-component-names': 'off',
      'vue/component-definition-name-casing': 'off',
      'vue/require-default-prop': 'off',
      'vue/block-order': ['error', { order: ['script', 'template', 'style'] }],
      'vue/define-macros-order': 'error',
      // Without its import a component is drawn as an unknown tag, and nothing else tells.
      'vue/no-undef-components': 'error',
    },
  },
  { files: ['**/*.css'], languageOptions: { parser: cssParser } },
  { files: ['src/**'], rules: { 'velmor/layers': 'error', 'velmor/css-variables': 'error' } },
  { files: ['src/**/*.{vue,css}'], rules: { 'velmor/blocks': 'error' } },
  {
    files: ['src/**/*.vue'],
    rules: {
      'vue/no-bare-strings-in-template': [
        'error',
        { allowlist: WORDLESS, attributes: TEXT_ATTRIBUTES },
      ],
    },
  },
  {
    files: ['src/pages/**'],
    ignores: ROUTED_PAGES,
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['**/app-page.vue', '**/hero-page.vue'],
              message: 'Nobody can open this page: give it its line in src/utils/routes.ts.',
            },
          ],
        },
      ],
    },
  },
  {
    files: ['backend/**'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['@/*', '**/src/**'],
              allowTypeImports: true,
              message: 'The backend shares only types with the app.',
            },
          ],
        },
      ],
    },
  },
  {
    // Only the platform layer touches the browser, so that a phone shell can be put under the same pages.
    files: ['src/**'],
    ignores: ['src/platform/**', '**/*.test.ts'],
    rules: {
      'no-restricted-syntax': ['error', WRITTEN_ADDRESS, LOOK_BEHIND],
      'vue/no-restricted-syntax': ['error', WRITTEN_ADDRESS],
      'no-restricted-globals': ['error', ...BROWSER_GLOBALS],
      'vue/no-restricted-html-elements': [
        'error',
        { element: 'img', message: 'Use p-image: it also shows local files.' },
        { element: 'video', message: 'Use p-video: it also shows local files.' },
        { element: 'input', message: 'Use p-input.' },
        { element: 'textarea', message: 'Use p-textarea.' },
        { element: 'canvas', message: 'Use p-canvas.' },
        { element: 'iframe', message: 'Use p-web-view.' },
      ],
    },
  },
  prettier,
)
