/**
 * Business numbers end in a serial that the server counts under a key. "${yyyy}" in a key is the server's: its counter
 * starts again with every year.
 */
import { checkReading, RequestFailure, strictRequest } from '@/core/request';

const NO_SERIAL = '编号生成失败,请联系管理员！';

/** Stored keys may hold the placeholder encoded already. */
const counter = (key: string) => `moduleCode=${encodeURIComponent(key.replaceAll('%24%7Byyyy%7D', '${yyyy}'))}`;

/** The counter's next serial, as wide as the run of zeros in `pattern`; rejects when the server gives none. */
export const nextSerial = (key: string, pattern: string): Promise<string> =>
  serialAt(`/api/param/serialNumber?${counter(key)}&pattern=${encodeURIComponent(pattern)}`);

/** The same for the whole address of a counter, as schemas give it. */
export async function serialAt(address: string): Promise<string> {
  checkReading(address);
  const reply = await strictRequest(address);
  const serial = String(reply ?? '');
  // A page of a gateway or a refusal must not become part of a number.
  if (!/^\d+$/.test(serial)) throw new RequestFailure('refused', { said: NO_SERIAL, body: reply });
  const pattern = new URLSearchParams(address.split('?')[1]).get('pattern');
  return serial.padStart(pattern?.length ?? 0, '0');
}

/** A serial that was given back and may be used again; the empty text when there is none. */
export const returnedSerial = async (key: string): Promise<string> =>
  String((await strictRequest(`/api/param/invaildSerialNumber?${counter(key)}`)) ?? '');

const TERM = /\s*(?:'([^']*)'|"([^"]*)"|([\p{L}_$][\p{L}\p{N}_$.]*))\s*(\+|$)/uy;

/**
 * Joins a number from a template such as "'T'+day+serial": texts in quotes and the names of values, "formData.code"
 * among them. A template that holds anything else, or names what isn't there, makes no number.
 */
export function numberFrom(template: unknown, values: Readonly<Record<string, unknown>>): string | undefined {
  if (typeof template !== 'string' || !template.trim()) return undefined;
  const terms = new RegExp(TERM);
  let number = '';
  for (let more = true; more; ) {
    const [term, single, double, name, plus] = terms.exec(template) ?? [];
    if (term === undefined) return undefined;
    const part = name === undefined ? (single ?? double) : textOf(values, name);
    if (part === undefined) return undefined;
    number += part;
    more = plus === '+';
  }
  return number;
}

/** An empty field of an offered record gives the empty text; a name that nobody offers gives nothing. */
function textOf(values: Readonly<Record<string, unknown>>, name: string): string | undefined {
  const [first = '', field, ...deeper] = name.split('.');
  let value = Object.hasOwn(values, first) ? (values[first] ?? '') : undefined;
  if (field !== undefined) {
    if (typeof value !== 'object' || value === null) return undefined;
    value = Object.hasOwn(value, field) ? ((value as Record<string, unknown>)[field] ?? '') : '';
  }
  return deeper.length || typeof value === 'object' || value === undefined ? undefined : String(value);
}
