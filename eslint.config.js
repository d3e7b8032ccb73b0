const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

/** Values flow one way: routes → ui → api, utils → modules, i18n. Types may come from anywhere. */
const mayNotImport = (files, ...folders) => ({
  files: files.map((folder) => `${folder}/**/*.{ts,tsx}`),
  rules: {
    '@typescript-eslint/no-restricted-imports': [
      'error',
      {
        patterns: folders.map((folder) => ({
          group: [`@/${folder}/**`],
          allowTypeImports: true,
          message: `${files.join(', ')} may not use values of ${folder}/.`,
        })),
      },
    ],
  },
});

module.exports = defineConfig([
  expo,
  { ignores: ['dist/**', '.local/**', '.expo/**', 'android/**', '**/*.json'] },
  {
    settings: { 'import/resolver': { typescript: true } },
    rules: {
      'import/no-cycle': ['error', { ignoreExternal: true }],
      'import/first': 'error',
      // React Compiler passes over such components and hooks in silence.
      'react-hooks/todo': 'error',
      'no-console': 'off',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['{routes,ui,utils,api,modules,i18n}/**/*.{ts,tsx}'],
    ignores: ['**/*.test.{ts,tsx}'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: ':matches(Literal[raw=/\\(\\?<[=!]/], TemplateElement[value.raw=/\\(\\?<[=!]/])',
          message: 'Safari before 16.4 reads no script with a look-behind.',
        },
      ],
    },
  },
  {
    files: ['routes/**/*.tsx', 'ui/**/*.tsx'],
    ignores: ['ui/controls/{text,words,words.web,text-input,switch,icon}.tsx'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: 'react-native',
              importNames: ['Text', 'TextInput', 'Alert', 'Switch'],
              message: 'Use the controls of ui/controls and the dialogs of utils/dialogs.',
            },
            { name: '@expo/vector-icons/Ionicons', message: 'Use the Icon control, which screen readers pass by.' },
            { name: '@expo/vector-icons', message: 'Import one icon family; this brings the tables of all of them.' },
          ],
        },
      ],
    },
  },
  mayNotImport(['ui'], 'routes', 'server'),
  mayNotImport(['utils', 'api'], 'routes', 'ui', 'server'),
  mayNotImport(['modules', 'i18n'], 'routes', 'ui', 'api', 'utils', 'server'),
  mayNotImport(['server'], 'routes', 'ui', 'api', 'modules'),
  // A test of what the app does with the server starts the local one.
  { files: ['**/*.test.ts'], rules: { '@typescript-eslint/no-restricted-imports': 'off' } },
]);
