/** Fills a customer's form with what the enterprise-information service knows. */
import { isEmpty, isEqual, pick, get as valueAt } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { filledIn, fillIn } from '@/engine/filled';
import { doMapValues } from '@/engine/mapping';
import { whenPaused } from '@/engine/pendingWrites';
import type { ProcessorCall } from '@/engine/rules/pluginContract';
import { enterpriseDataApi, isOperation } from './client';
import { getParamCodeByName, readDay, readFigure } from './transformers';

interface Params {
  apiName?: string;
  /** Where the record lies in the answer. */
  tianYanChaDataSourceLocation?: string;
  /** The fields of the targets, in their order, each with the place of its value in the record. */
  mapValues?: Readonly<Record<string, string>>;
  /** How values of fields are read: "figure", "day", or the parameter type to which their labels belong. */
  transforms?: Readonly<Record<string, string>>;
}

type Call = Pick<ProcessorCall, 'changedValue' | 'params' | 'formData' | 'parentFormData' | 'refData'>;

/** Whether the value came from the register, and not from the user. */
export function isFromRegister({ refData }: Pick<Call, 'refData'>, name: string, value: unknown): boolean {
  const page = refData?._rootComponent;
  return Boolean(page && !isEmptyValue(value) && isEqual(filledIn(page)?.[name], value));
}

/** Names are typed letter by letter, and each question costs. */
const PAUSE = 800;

/** Answers the values of the targets; nothing where the service knows no such company and has filled in none before. */
export async function enterpriseInfoProcessor({ changedValue, params, formData, refData }: Call): Promise<unknown> {
  const { apiName = 'companyBaseInfo', ...settings } = (params ?? {}) as Params;
  const { tianYanChaDataSourceLocation: place = 'response.result', mapValues = {}, transforms = {} } = settings;
  const company = String(changedValue ?? '').trim();
  const page = refData?._rootComponent;
  if (!page || !isOperation(apiName) || !(company || filledIn(page))) return undefined;
  // Without a company, such as after a refused credit code was taken out, nothing of the last one stays.
  const ask = async () => ({ answer: company ? await enterpriseDataApi[apiName](company) : {} });
  const asked = await whenPaused(page, 'enterpriseInfo', PAUSE, ask);
  if (!asked) return undefined;
  if (!asked.answer) {
    // What stands there of another company goes all the same.
    const content = trStr(
      '天眼查未响应，请手工填写',
      'The company register did not answer, please fill in the data yourself',
    );
    message.warning({ key: 'enterpriseInfo', content });
  }
  const record = (valueAt(asked.answer, place) ?? {}) as FormValues;
  if (isEmpty(record) && !filledIn(page)) return undefined;

  const found = doMapValues({ item: { content: { formData: record } }, mapValues });
  for (const [name, kind] of Object.entries(transforms)) found[name] = await transformed(found[name], kind);
  const names = Object.keys(mapValues);
  const values = fillIn(page, pick(found, names), formData);
  return names.map((name) => values[name]);
}

function transformed(value: unknown, kind: string): unknown {
  if (isEmptyValue(value)) return value;
  if (kind === 'figure') return readFigure(value);
  return kind === 'day' ? readDay(value) : getParamCodeByName(kind, value);
}
