/** The stored forecasts of the capital position: one for each period. */
import { type FormValues, formFields, strict, whereForm } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { listIn } from '@/core/values';
import type { PositionRow } from './capitalPosition';

const FORECAST = { serviceName: 'financing', collectionName: 'fm_capital_balance_porecast' } as const;
const SERVICE = '/api/financing/ContractManage';

export interface Span {
  startDate: string;
  endDate: string;
}

export interface Forecast {
  list: readonly PositionRow[];
  note?: string;
}

/** Rows that were read are numbered anew. */
const numbered = (rows: unknown): PositionRow[] =>
  listIn<PositionRow>(rows).map((row, at) => ({ ...row, id: String(at + 1), uniqueId: String(at + 1) }));

/**
 * Takes the first match. An empty list still counts as a stored forecast, because an empty array
 * is truthy; a document without any list is answered like none at all.
 */
export async function storedForecast(span: Span): Promise<Forecast | undefined> {
  const [found] = await strict.getDocuments({ ...FORECAST, condition: { ...span } });
  const { list, note } = (found?.content.formData ?? {}) as FormValues;
  return list ? { list: numbered(list), note: note as string | undefined } : undefined;
}

/**
 * Computed by the server and not stored here, so there is no note.
 */
export const computedForecast = async (span: Span): Promise<Forecast> => ({
  list: numbered(await strictRequest(withQuery(`${SERVICE}/CapitalPositionForecast`, { ...span }))),
});

export const detailsOf = (span: Span): string => withQuery(`${SERVICE}/downLoadCpf`, { ...span });

/** Answers whether there was one already. */
export async function storeForecast(span: Span, { list, note = '' }: Forecast): Promise<'created' | 'changed'> {
  // This look alone can't settle it: another save may come between it and the create, which is why
  // a failed create looks once more.
  if (!(await storedForecast(span))) {
    const content = { formData: { ...span, list, note } };
    const schema = { uniqueCode: 'capitalPositionForecast', content: { collectionName: FORECAST.collectionName } };
    try {
      await strict.createDocument({ serviceName: FORECAST.serviceName, schema, content }, { quiet: true });
      return 'created';
    } catch (failure) {
      // Somebody else may have saved the same period meanwhile, or the answer was lost.
      if (!(await storedForecast(span))) throw failure;
    }
  }
  // Reached when the period had a forecast already, or when one turned up after a failed create.
  // Only the list and the note are written, so a later save replaces an earlier one. A missing
  // note has become an empty text by now and clears the old one.
  await strict.updateFields({
    ...FORECAST,
    searchFactors: whereForm(span),
    fieldFactors: [...formFields({ list }, 'object'), ...formFields({ note }, 'string')],
  });
  // Also the answer when this call's own create went through but its reply was lost.
  return 'changed';
}
