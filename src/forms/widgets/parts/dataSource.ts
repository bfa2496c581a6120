/** Records that a service returns, asked for as a field's settings describe it. */
import { cloneDeep } from 'lodash-es';
import { computeSettings, findPropValue } from '@/core/expressions';
import { checkReading, strictRequest } from '@/core/request';
import { withPairs } from '@/core/routing/addresses';
import { computed, type FieldProps } from './settings';

export interface DataSource {
  url?: string;
  method?: string;
  /** A record or its JSON text. */
  params?: string | Record<string, unknown>;
  /** Where the records stand inside the reply. */
  dataSourceLocation?: string;
}

/** What stands at the source's place in the reply; no records where the place leads to nothing. */
export async function askDataSource(source: DataSource = {}, props: FieldProps, more: object = {}): Promise<unknown> {
  const { method = 'GET', params, dataSourceLocation } = source;
  const url = computed(source.url, props);
  if (!url) console.warn('url未配置!!!');
  if (!dataSourceLocation) console.warn('dataSourceLocation未配置!!!');
  if (!url || !params) throw new Error('the data source of the field is not configured');
  const given: Record<string, unknown> = typeof params === 'string' ? JSON.parse(params) : cloneDeep(params);
  const values = computeSettings(given, { props, ...more });
  checkReading(String(url), method);
  const reply = await (method.toUpperCase() === 'GET'
    ? sharedRead(withPairs(String(url), queryOf(values)))
    : strictRequest(String(url), { method: method as 'POST', body: values }));
  if (!dataSourceLocation) return reply;
  const found = findPropValue(reply, dataSourceLocation);
  if (found === undefined) console.error('error', dataSourceLocation, reply);
  return found ?? [];
}

const underWay = new Map<string, Promise<unknown>>();

/** The cells of a column ask for the same records at the same moment. */
function sharedRead(address: string): Promise<unknown> {
  const known = underWay.get(address);
  if (known) return known;
  const reply = strictRequest(address).finally(() => underWay.delete(address));
  underWay.set(address, reply);
  return reply;
}

/** "a=1&b=2&b=3": a list gives a pair for each of its members. */
export const queryOf = (values: Record<string, unknown>): string =>
  new URLSearchParams(
    Object.entries(values).flatMap(([name, value]) =>
      (Array.isArray(value) ? value : [value]).map((one) => [name, String(one ?? '')]),
    ),
  ).toString();
