/** How values of the enterprise-information service become those of our records. */
import { maxBy } from 'lodash-es';
import { paramUtil } from '@/admin/params/paramUtil';
import dayjs, { type DateLike } from '@/core/dayjs';
import { multiply, roundTo } from '@/core/money';
import { enterpriseDataApi } from './client';
import type { Item, Transformer } from './mapping';

const OTHER = '其他';

/** The code that a label stands for; the empty text when there is none. */
export async function getParamCodeByNameTheTaxPay(typeName: string, label: unknown): Promise<string> {
  return (await paramUtil.get(typeName)).find(({ shortName }) => shortName === String(label))?.name ?? '';
}

/** The same; a label that nobody knows is one of the others. */
export const getParamCodeByName = async (typeName: string, label: unknown): Promise<string> =>
  (await getParamCodeByNameTheTaxPay(typeName, label)) || getParamCodeByNameTheTaxPay(typeName, OTHER);

async function positionCodes(positions: readonly unknown[]): Promise<string[]> {
  const codes: string[] = [];
  for (const position of positions.filter(Boolean)) codes.push(await getParamCodeByName('ManageCheck', position));
  return codes.filter(Boolean);
}

/** "董事长,总经理" */
export const positionCodesFromText: Transformer = (value) => positionCodes((value as string).split(','));

export const positionCodesFromList: Transformer = (_, { src }) => positionCodes([...(src.typeJoin as unknown[])]);

/** "60%" is 0.6, and so is 0.6. */
export function readFraction(share: unknown): number {
  const text = String(share ?? 0).trim();
  return text.includes('%') ? multiply(text.replace('%', ''), 0.01) : Number(text);
}

/** A fraction in percent, to a hundredth of one. */
export const inPercent = (fraction: number): number => multiply(roundTo(fraction, 4), 100);

/** "1000万人民币" is 1000: the figure stays in the unit of the register. */
export function readFigure(amount: unknown): number | undefined {
  const digits = String(amount ?? '').replace(/[^\d.]/g, '');
  return /\d/.test(digits) ? Number(digits) : undefined;
}

const isCompany = ({ type }: Item) => String(type) === '1';

/** What a shareholder has subscribed, entry by entry. */
interface Subscription {
  percent?: unknown;
  amomon?: unknown;
  time?: string | number;
}

const latest = (entries: unknown): Subscription | undefined =>
  maxBy(entries as Subscription[] | undefined, ({ time }) => time);

/** Also finds out what the register says of a shareholder that is a company, for the rows below. */
export const latestSharePercent: Transformer = async (value, { src }) => {
  if (isCompany(src)) {
    const answer = await enterpriseDataApi.companyBaseInfo(String(src.name));
    if (answer?.response) src.company = answer.response.result;
  }
  return inPercent(readFraction(latest(value)?.percent));
};

export const latestSubscribedAmount: Transformer = (value) => {
  const entry = latest(value);
  return entry ? readFigure(entry.amomon) : 0;
};

export const actualControllerName: Transformer = async (_, { src }) => {
  if (!isCompany(src)) return undefined;
  const answer = await enterpriseDataApi.actualControl(String(src.name));
  const result = answer?.response?.result as { actualControllerList?: { name?: string } } | undefined;
  return result?.actualControllerList?.name;
};

/** Registers write days as texts and as milliseconds. */
export function readDay(value: unknown): string | undefined {
  const day = value ? dayjs(value as DateLike) : undefined;
  return day?.isValid() ? day.format('YYYY-MM-DD') : undefined;
}
