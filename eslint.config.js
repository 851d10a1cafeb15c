/*
 * Lints the project with antfu's preset and adds rules for what phones, WeChat and the folder
 * structure demand. The constants at the top pair a selector or pattern with the message a
 * developer sees, and the entries below pass them to rules. The first argument sets up the preset;
 * the objects after it carry rules, the later ones narrowed by file patterns to app sources, tests
 * and `src/domain`. Syntax that older phones lack is forbidden under two rules, since one reads
 * Vue templates and the other scripts.
 */
import antfu from '@antfu/eslint-config'
import { importDirection } from './scripts/importDirection.js'

/**
 * Two steps up or more are refused: `../../theme` matches, `../theme` and `./theme` pass.
 */
const farRelative = { regex: '^(\\.\\./){2}', message: 'Import it as @/…' }
/**
 * Looks at one start tag at a time, so a bound key on a child of the `v-for` element is reported
 * as well.
 */
const keyOutsideList = {
  selector: 'VStartTag:not(:has(VDirectiveKey[name.name="for"])) VDirectiveKey[name.name="bind"][argument.name="key"]',
  message: 'In WeChat a new key makes nothing anew outside a list. Write a list of one: v-for="key in [value]" :key="key".',
}

/** The Android app's engine is that of Chrome 83, and iPhones before iOS 15.4 lack the same. Nothing adds what is missing. */
const lackedByPhones = {
  selector: [
    'MemberExpression[computed=false][property.name=/^(at|with|replaceAll|hasOwn|findLast|findLastIndex|toSorted|toReversed|toSpliced|groupBy|fromAsync|withResolvers|randomUUID|replaceChildren)$/]',
    'MemberExpression[object.name="Promise"][property.name="any"]',
    'Identifier[name=/^(structuredClone|WeakRef|AggregateError)$/]',
  ].join(),
  message: 'Older phones lack it: their engine is that of Chrome 83.',
}

/**
 * Where two entries set the same rule for a file, the later options replace the earlier ones
 * whole. That is why the `src/domain` entry repeats `farRelative` beside its own pattern, while
 * those files keep the `no-restricted-syntax` of the `src` entry.
 */
export default antfu(
  { vue: true, typescript: true, markdown: false, ignores: ['src/pages.json'] },
  {
    rules: {
      // The console is the phone's log.
      'no-console': 'off',
      // Component events travel through WeChat's templates under the name they are given.
      'vue/attribute-hyphenation': ['warn', 'always', { ignore: ['EXCHANGE_CODE'] }],
      'vue/custom-event-name-casing': 'off',
      'vue/component-name-in-template-casing': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/no-restricted-syntax': ['error', keyOutsideList, lackedByPhones],
      // Comments stay where they are: the one that opens a file, and the #ifdefs around an import.
      'perfectionist/sort-imports': ['error', { partitionByComment: true, newlinesBetween: 'ignore', internalPattern: ['^@/', '^~', '^#'], groups: ['type', ['parent-type', 'sibling-type', 'index-type', 'internal-type'], 'builtin', 'external', 'internal', ['parent', 'sibling', 'index'], 'side-effect', 'unknown'] }],
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { kestova: { rules: { 'import-direction': importDirection } } },
    rules: {
      'kestova/import-direction': 'error',
      'no-restricted-imports': ['error', { patterns: [farRelative] }],
      'no-restricted-syntax': ['error', 'TSEnumDeclaration[const=true]', 'TSExportAssignment', lackedByPhones],
    },
  },
  {
    files: ['**/*.test.ts', 'tests/**/*.ts', '{playwright,vitest}.config.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        { selector: 'MemberExpression[object.name=/^(test|it|describe)$/][property.name=/^(skip|skipIf|runIf|fixme|todo)$/]', message: 'No test skips itself: give it the data it needs.' },
        { selector: 'Property[key.name=/^retr(y|ies)$/][value.raw=/^[0-9]/]', message: 'No test is retried: find the race.' },
        { selector: 'MemberExpression[property.name="waitForTimeout"], Literal[value="networkidle"]', message: 'Wait for what you expect, or for `app.settled()`.' },
      ],
    },
  },
  {
    files: ['src/domain/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-imports': ['error', { patterns: [farRelative, { regex: '^(vue|pinia|@dcloudio/.*|#phone/.*)$', message: 'Knowledge is plain functions.' }] }],
      'no-restricted-globals': ['error', 'uni', 'plus', 'getApp', 'getCurrentPages'],
    },
  },
)
