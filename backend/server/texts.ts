/**
 * The English of texts that stand in the example data, noted where they are written. All of them become entries of the
 * translation dictionary; what a file `langs` of the example data says itself counts more.
 */
const texts = new Map<string, string>();
const refused = new Set<string>();

/** A text in both languages; screens are stored with the Chinese one. */
export type Title = readonly [chinese: string, english: string];

/**
 * The Chinese text. One without English is taken as it is: somebody else notes it. A text has one English, which fits all
 * places where it stands.
 */
export function text(title: Title | string): string {
  if (typeof title === 'string') return title;
  const [chinese, english] = title;
  const noted = texts.get(chinese) ?? english;
  if (noted !== english) refused.add(`"${chinese}" is "${noted}" already, so it can't be "${english}" as well`);
  texts.set(chinese, noted);
  return chinese;
}

/** What was noted with a second English. */
export const refusedTexts = (): readonly string[] => [...refused];

export const notedTexts = () => [...texts].map(([Chinese, English]) => ({ Chinese, English }));

/** The English that was noted for a Chinese text. */
export const englishOf = (chinese: string): string => texts.get(chinese) ?? '';

/** A text that was noted, in both languages. One without English stands for itself. */
export const inBoth = (chinese: string): Title => [chinese, englishOf(chinese) || chinese];

/** A message that has both languages, apart. One without English stands for itself. */
export function apart(message: string): Title {
  const [chinese = '', english = chinese] = message.split(' / ');
  return [chinese, english];
}
