import antfu from '@antfu/eslint-config'
import { pagePackages } from './scripts/pagePackages.js'

const screens = ['pages', ...pagePackages]
const views = ['components', 'hooks']
const state = ['store', 'services', 'bluetooth']

/** Code in `folders` must not import from `above`. Types may come from anywhere but another package's screens. */
function layer(folders, above, more = []) {
  const from = names => `^(@/|(\\.\\./)+)(${names.join('|')})/`
  const otherScreens = screens.filter(name => !folders.includes(name))
  return {
    files: folders.map(folder => `src/${folder}${folder.includes('.') ? '' : '/**'}`),
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-imports': ['error', {
        patterns: [
          { regex: '^(~demo|~tests|(\\.\\./)+(demo|tests))/', message: 'The app never imports the demo or the tests.' },
          { regex: from(['platform']), message: 'Import it as #phone/…, so that the demo can stand in.' },
          { regex: `^@/(${otherScreens.join('|')})/`, message: 'Nothing imports the screens of another package: move what is shared down.' },
          { regex: '^(\\.\\./){2}', message: 'Import it as @/…' },
          ...(above.length ? [{ regex: from(above), allowTypeImports: true, message: 'Imports point downward: see ARCHITECTURE.md.' }] : []),
          ...more,
        ],
      }],
    },
  }
}

export default antfu(
  { vue: true, typescript: true, markdown: false, ignores: ['src/pages.json'] },
  {
    rules: {
      // The console is the phone's log.
      'no-console': 'off',
      // Component events travel through WeChat's templates under the name they are given.
      'vue/custom-event-name-casing': 'off',
      'vue/component-name-in-template-casing': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      // Plain sorting would pull imports out of their #ifdef comments.
      'perfectionist/sort-imports': ['error', { partitionByComment: '#(ifn?def|endif)', newlinesBetween: 'ignore', internalPattern: ['^@/', '^~', '^#'], groups: ['type', ['parent-type', 'sibling-type', 'index-type', 'internal-type'], 'builtin', 'external', 'internal', ['parent', 'sibling', 'index'], 'side-effect', 'unknown'] }],
    },
  },
  layer(['main.ts', 'App.vue'], []),
  ...screens.map(name => layer([name], [])),
  layer(views, []),
  layer(state, views),
  layer(['api'], [...views, ...state]),
  layer(['utils', 'platform', 'events.ts'], [...views, ...state, 'api', 'domain']),
  layer(['domain'], [...views, ...state, 'api'], [{ regex: '^(vue|pinia|@dcloudio/.*|#phone/.*)$', message: 'Knowledge is plain functions.' }]),
  { files: ['src/domain/**'], ignores: ['**/*.test.ts'], rules: { 'no-restricted-globals': ['error', 'uni', 'plus', 'getApp', 'getCurrentPages'] } },
)
