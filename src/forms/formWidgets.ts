/** What only forms need as a rule, in one piece. */
export const files = import.meta.glob<Record<string, unknown>>(
  [
    './widgets/*.tsx',
    '!./widgets/*.test.tsx',
    '!./widgets/{choices,data,dates,displays,markers,numbers,params,people,text}.tsx',
  ],
  { eager: true },
);
