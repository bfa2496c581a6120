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

/** "data:text/plain;name=a%20b.txt;base64,…": the file with its name. */
export const withFileName = (dataUrl: string, name: string): string =>
  dataUrl.replace(';base64,', `;name=${encodeURIComponent(name)};base64,`);

/** Name, size and type of such a file; one without a name is "unknown". */
export function fileInfoOf(dataUrl: string): { name: string; size: number; type: string } {
  const [header = '', content = ''] = dataUrl.split(',');
  const [type = '', ...parameters] = header.replace('data:', '').split(';');
  const names = parameters.filter((parameter) => parameter.startsWith('name='));
  const padding = content.match(/=*$/)?.[0].length ?? 0;
  return {
    type,
    name: names.length === 1 ? decodeURIComponent(names[0]?.slice('name='.length) ?? '') : 'unknown',
    size: (content.length * 3) / 4 - padding,
  };
}

export function dataURItoBlob(dataURI: string): { blob: Blob; name: string } {
  const { type, name } = fileInfoOf(dataURI);
  const bytes = Uint8Array.from(atob(dataURI.split(',')[1] ?? ''), (character) => character.charCodeAt(0));
  return { blob: new Blob([bytes], { type }), name };
}
