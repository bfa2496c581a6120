/**
 * What requests and reports are filled from. Every reader asks for what it needs; what several of them need is read once.
 * A reader rejects when it could not ask: an answer of "N/A" or 0 means that there is nothing.
 */
import { groupBy, memoize } from 'lodash-es';
import { paramUtil } from '@/admin/params';
import type { CompanyDocument, CustomerId } from '@/business/customers';
import dayjs from '@/core/dayjs';
import { type BusinessDocument, released, type SearchFactor, strict, where, whereForm } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
import type { LimitDocument } from '../records';

export const NOTHING = 'N/A';

interface Place {
  collectionName: string;
  serviceName: string;
}

export const COMPANIES = released({ collectionName: 'customer_basic_info', serviceName: 'customer' });
export const PERSONS = released({ collectionName: 'customer_person_info', serviceName: 'customer' });
export const LIMITS = released({ collectionName: 'limit_credit_info', serviceName: 'credit' });

export type Facts = ReturnType<typeof factsOf>;

export function factsOf(limits: readonly LimitDocument[]) {
  const ask = memoize(
    (place: Place, searchFactors: SearchFactor[]) =>
      strict.getDocumentsByCondition<BusinessDocument>({ payLoad: { ...place, searchFactors } }),
    (...question) => JSON.stringify(question),
  );
  /** All documents in which the field has one of the values, in the order of their creation. */
  const read = async <T extends object = BusinessDocument>(place: Place, field: string, values: readonly unknown[]) => {
    const known = [...new Set(values.filter((value) => !isEmptyValue(value)))];
    if (!known.length) return [];
    const tests = field === 'uniqueId' ? where({ uniqueId: known }, 'in') : whereForm({ [field]: known }, 'in');
    return (await ask(place, tests)) as unknown as T[];
  };
  return {
    limits,
    read,
    /** The same, by the value that they have there. */
    readBy: async <T extends object = BusinessDocument>(place: Place, field: string, values: readonly unknown[]) =>
      groupBy(await read<T>(place, field, values), `content.formData.${field}`) as Partial<Record<string, T[]>>,
    /** The released companies, by their ids. */
    companies: async (ids: readonly (CustomerId | undefined)[]) =>
      new Map((await read<CompanyDocument>(COMPANIES, 'uniqueId', ids)).map((one) => [one.uniqueId, one])),
  };
}

/** Forms and documents of the group write days as "MM-DD-YYYY". */
export const dayText = (day: unknown): string =>
  isEmptyValue(day) ? NOTHING : dayjs(String(day)).format('MM-DD-YYYY');

export const textOf = (value: unknown): string => (isEmptyValue(value) ? NOTHING : String(value));

/** What a code is called; the parameters are asked for strictly by whoever calls. */
export const titleIn = (items: Parameters<typeof paramUtil.display>[0], code: unknown): string =>
  isEmptyValue(code) ? NOTHING : paramUtil.display(items, code);
