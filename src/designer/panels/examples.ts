/** Finds in the text of all templates how others have set something up. */
import { escapeRegExp } from 'lodash-es';

const LETTERS = '[A-Za-z]*';
const TEXT = String.raw`"(?:[^",\\]|\\.)*"`;
/** A text without a comma, digits, a truth value, and lists and records that hold no others. */
const VALUES = [TEXT, String.raw`\d+`, 'true|false', String.raw`\[[^\[\]]*\]`, String.raw`\{[^{}]*\}`];

const distinct = (found: Iterable<string>): string[] => [...new Set(found)].sort();

/** The settings whose name holds the key, in any case, as they stand in the compact text of the templates. */
export function fragmentsOf(key: string, templates: string): string[] {
  const found = VALUES.flatMap(
    (value) => templates.match(new RegExp(`"${LETTERS}${escapeRegExp(key)}${LETTERS}":(?:${value})`, 'gi')) ?? [],
  );
  return distinct(found);
}

/** The settings that the templates give a widget. */
export function keysOf(widgetName: string, templates: string): string[] {
  const config = new RegExp(
    String.raw`"uiSchema":\{"uiWidget":\{"widgetName":"${escapeRegExp(widgetName)}","uiConfig":\{([^{}]*)\}`,
    'g',
  );
  return distinct([...templates.matchAll(config)].flatMap(([, inside = '']) => namesIn(inside)));
}

const namesIn = (inside: string): string[] => [...inside.matchAll(/"([^"]+)":/g)].map(([, name = '']) => name);

export const widgetNamesIn = (templates: string): string[] =>
  distinct([...templates.matchAll(/"widgetName":"([^"]*)"/g)].map(([, name = '']) => name));

/** A fragment as it stands inside of an indented record; nothing when it is none. */
export function asMember(fragment: string): string | undefined {
  try {
    const record = JSON.stringify(JSON.parse(`{${fragment}}`), null, 2);
    return record.slice('{\n'.length, -'\n}'.length);
  } catch {
    return undefined;
  }
}
