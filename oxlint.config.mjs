// What the linter checks; above all the order of the rooms, which stands here once: a file imports its own room and those
// below it.

/** The rooms of `src`, from the uppermost down. */
const rooms = ['app', 'features', 'ui', 'tasks', 'holders', 'flow', 'services', 'data', 'records', 'phone', 'lib'];
/** Their files may draw. */
const drawing = ['app', 'features', 'ui'];

const above = room => ({
  regex: `^(\\.\\./)+(${[...rooms.slice(0, rooms.indexOf(room)), 'simulator'].join('|')})(/|$)`,
  message: `A file in ${room} imports only its own room and the rooms below it.`,
});
const react = { regex: '^(react|react-dom|mobx-react-lite)(/|$)', message: 'Only views know React.' };
const views = { regex: '^(\\.\\./)+ui(/|$)', message: 'A state class draws nothing.' };
/** Leads out of a subject's folder, which lies so many steps up. */
const otherSubject = steps => ({
  regex: `^(\\.\\./){${steps}}\\w`,
  message: 'Features never import each other: a shared card lives in ui, a screen is opened by its name.',
});

const forbid = (files, patterns) => ({ files, rules: { 'no-restricted-imports': ['error', { patterns }] } });
/** State classes know no views. */
const forbidIn = (folder, patterns) => [
  forbid([`${folder}/*`], patterns),
  forbid([`${folder}/*.state.ts`], [...patterns, react, views]),
];

const order = rooms.flatMap(room => {
  if (room === 'features') {
    return [
      ...forbidIn('src/features/*', [above(room), otherSubject(1)]),
      // A large subject has one level of folders.
      ...forbidIn('src/features/*/*', [above(room), otherSubject(2)]),
    ];
  }
  if (drawing.includes(room)) return forbidIn(`src/${room}/**`, [above(room)]);
  return [forbid([`src/${room}/**`], [above(room), react])];
});

export default {
  plugins: ['typescript', 'import', 'react', 'unicorn', 'oxc'],
  categories: { correctness: 'error', suspicious: 'error' },
  rules: {
    'import/no-cycle': 'error',
    'react/react-in-jsx-scope': 'off',
    'import/no-unassigned-import': 'off',
    'unicorn/no-array-sort': 'off',
    'no-shadow': 'off',
    'no-underscore-dangle': 'off',
    'no-console': 'off',
    'import/no-named-as-default-member': 'off',
    'import/no-named-as-default': 'off',
    'no-await-in-loop': 'off',
    'unicorn/prefer-add-event-listener': 'off',
    'unicorn/require-post-message-target-origin': 'off',
    'react/style-prop-object': 'off',
    'unicorn/consistent-function-scoping': 'off',
  },
  ignorePatterns: ['public'],
  overrides: [
    ...order,
    forbid(
      ['simulator/**'],
      [
        {
          regex: `/src/(${rooms.slice(0, rooms.indexOf('records')).join('|')})/`,
          message: 'The simulator imports only lib, phone and records of the app.',
        },
      ],
    ),
    {
      files: ['**/*.test.ts', '**/*.test.tsx', 'journeys/**', 'src/app/development/**', 'tools/**'],
      rules: { 'no-restricted-imports': 'off' },
    },
    {
      files: ['journeys/*.spec.ts'],
      rules: {
        'no-restricted-properties': [
          'error',
          ...['Text', 'Label', 'Role'].map(kind => ({
            property: `getBy${kind}`,
            message:
              'Finds what is on its way out, too: take text, label, role, button or field from journeys/find.ts.',
          })),
        ],
      },
    },
  ],
};
