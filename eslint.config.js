/*
 * Sets the lint rules in layers: a file gets the rules of every entry whose pattern it matches, so
 * TypeScript under `src` falls under the general rules and Angular's. The Angular entry also hands
 * templates written inside components to the template rules, and names the TypeScript projects
 * because the promise rules need type information.
 */
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

export default defineConfig([
  {
    ignores: [
      'dist',
      '.angular',
      'test-results',
      'playwright-report',
      'pictures',
      'companies/*',
      '!companies/demo',
    ],
  },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/no-duplicate-enum-values': 'off',
      '@typescript-eslint/class-literal-property-style': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { project: ['tsconfig.app.json', 'tsconfig.spec.json'] } },
    rules: {
      // A payment or a write that nobody awaits fails unseen.
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': 'error',
      // The steps of the shop name theirs `onContinue`.
      '@angular-eslint/no-output-on-prefix': 'off',
    },
  },
  {
    files: ['src/**/*.html', 'tools/bench/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/elements-content': [
        'error',
        {
          allowList: [
            'langkey',
            'qd-tile',
            'originalText',
            'innerHTML',
            'locationRow',
            'accountTile',
          ],
        },
      ],
    },
  },
]);
