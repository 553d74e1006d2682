/*
 * Lints the repository with the recommended TypeScript and Vue rules and keeps the folders of
 * `src/` in layers. The order of `layers` becomes import bans for each folder below the first, and
 * these are spread into the exported list. Later entries win over earlier ones there, so
 * `prettier` comes last to turn off formatting rules.
 */
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'

// From top to bottom: each folder may import those below it, never those above.
const layers = ['shell', 'pages', 'components', 'data', 'common', 'texts', 'config', 'platform']

const keepLayer = (layer, above, files, climbs) => ({
  files,
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            regex: `^(~/|${climbs})(${above.join('|')})/`,
            message: `src/${layer} stands below: pass in what it needs, or move what it shares down.`,
          },
          {
            regex: '^[.]{2}/[.]{2}/(?!.*tests/)',
            message: 'Write ~/ for src/ where an import climbs.',
          },
        ],
      },
    ],
  },
})

const layerRules = layers.slice(1).flatMap((layer, index) => {
  // `slice(1)` shifts the index by one, so this is everything above: `pages` gets `shell`, and
  // `components` gets `shell` and `pages`. Files directly in a layer reach `src/` with one `../`,
  // those a folder deeper with two.
  const above = layers.slice(0, index + 1)
  return [
    keepLayer(layer, above, [`src/${layer}/*/**/*.{ts,vue}`], '[.]{2}/[.]{2}/'),
    keepLayer(layer, above, [`src/${layer}/*.{ts,vue}`], '[.]{2}/'),
  ]
})

export default tseslint.config(
  { ignores: ['dist', '.cache', 'node_modules', 'test-results'] },
  tseslint.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: tseslint.parser } },
  },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    rules: { 'no-console': 'error' },
  },
  ...layerRules,
  prettier,
)
