/** Values that travel as texts: dates in parts, files as data URIs. */

interface DateParts {
  year: number;
  month: number;
  day: number;
  hour: number;
  minute: number;
  second: number;
}

/** The universal-time parts of a date-time text; -1 stands for a part that isn't chosen. */
export function parseDateString(text: string | undefined, includeTime = true): DateParts {
  const unset = includeTime ? -1 : 0;
  if (!text) return { year: -1, month: -1, day: -1, hour: unset, minute: unset, second: unset };
  const date = new Date(text);
  if (Number.isNaN(date.getTime())) throw new Error(`Unable to parse date ${text}`);
  return {
    year: date.getUTCFullYear(),
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    hour: includeTime ? date.getUTCHours() : 0,
    minute: includeTime ? date.getUTCMinutes() : 0,
    second: includeTime ? date.getUTCSeconds() : 0,
  };
}

/** The file behind "data:image/png;name=photo.png;base64,…". */
export function dataURItoBlob(dataURI: string): { blob: Blob; name: string } {
  const [header = '', payload = ''] = dataURI.split(',');
  const [type = '', ...parameters] = header.split(';');
  const names = parameters.filter((parameter) => parameter.startsWith('name='));
  const name = names.length === 1 ? (names[0] ?? '').slice('name='.length) : 'unknown';
  const bytes = Uint8Array.from(atob(payload), (character) => character.charCodeAt(0));
  return { blob: new Blob([bytes], { type: type.replace('data:', '') }), name };
}
