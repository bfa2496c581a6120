/** The widgets that most forms use, in one piece. */
export const files = import.meta.glob<Record<string, unknown>>(['./widgets/*.tsx', '!./widgets/*.test.tsx'], {
  eager: true,
});
