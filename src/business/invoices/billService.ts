/** The calls of the invoice service. They answer with a code, of which `agreed` and `isSwitchedOff` know the meaning. */
import { RequestFailure, strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import type { ListRow } from '@/lists/contract';
import { BILLS, type Bill } from './records';

export interface Answer {
  code?: number | string;
  message?: string;
  /** It is done, and something else is to be done about it. */
  notice?: string;
}
export interface Applied extends Answer {
  /** The bills that came of it. */
  infoList?: (ListRow & Bill)[];
  /** How many orders the tax authority's system refused. */
  failed?: number;
}
export interface Order {
  orderNo?: string;
  uniqueId: string;
}

const send = <T = Answer>(path: string, query: Record<string, string>, body: unknown): Promise<T> =>
  strictRequest<T>(withQuery(path, query), { method: 'POST', body });
const contract = <T = Answer>(name: string, body: unknown = {}, query: Record<string, string> = {}) =>
  send<T>(`/api/contract/${name}`, query, body);
const archive = (name: string, { orderNo, uniqueId }: Order) =>
  send(`/api/archive/${name}`, { ...(orderNo !== undefined && { orderNo }), uniqueId }, {});

const { collectionName } = BILLS;
type Rows = readonly object[];

export const structInvoice = (request: object) => contract<{ id?: string }>('structInvoice', request);
export const batchStructInvoice = (data: Rows) => contract('batchStructInvoice', { data });
export const vatGenerateVoucher = (data: object) => contract('vatGenerateVoucher', data);
export const batchvatGenerateVoucher = (data: object) => contract('batchvatGenerateVoucher', data);
export const redFlushInvoice = (rows: Rows, makeInvoiceType: string, reason = '') =>
  contract('redFlushInvoice', rows, { makeInvoiceType, reason });
export const getBatchApply = (makeInvoiceType: string, entries: Rows) =>
  contract<Applied>('batchApply', entries, { makeInvoiceType });
export const getBatchTaxInfo = (makeInvoiceType: string, body: unknown) =>
  contract('getBatchTaxInfo', body, { makeInvoiceType });
export const getBatchAdjustRemark = () => strictRequest('/api/contract/getBatchAdjustRemark', { method: 'POST' });
export const importManualInvoice = (rows: Rows) => contract<Applied>('importManualInvoice', rows, { collectionName });
export const sendMail = (bill: object) => contract('sendMail', bill, { collectionName });
export const batchSendMail = (bills: Rows) => contract('batchSendMail', bills, { collectionName });
export const uploadOrderInfo = (uniqueId: string) => archive('uploadOrderInfo', { uniqueId });
export const deleteOrderInfo = (order: Order) => archive('deleteOrderInfo', order);
export const deleteOrderInfoNoInter = (order: Order) => archive('deleteOrderInfoNoInter', order);
export const downloadInvoiceInfo = (order: Order) => archive('downloadInvoiceInfo', order);
/** Anything but "false" is on. */
export const getInterfaceSwitchS = () => contract<unknown>('getInterfaceSwitchS').then(String);

export const relateBill = (id: string, due: object) => contract(`bill/${encodeURIComponent(id)}/relation`, due);
export const keepBill = (bill: object) => contract('bills/kept', bill);
export const markInvoiced = (ids: readonly string[]) => contract('bills/invoiced', ids);

export const isDone = ({ code }: Answer): boolean => String(code) === '200';

/** An answer without a code comes from a server that has no such system. */
export const isSwitchedOff = ({ code }: Answer): boolean => code === undefined || String(code) === '50002';

/** 0 and 400 both refuse a batch: nothing came of it. */
export function agreed<A extends Answer>(answer: A): A {
  const code = Number(answer.code ?? 200);
  if (code !== 0 && code < 400) return answer;
  throw new RequestFailure('refused', { status: 200, code, said: answer.message, body: answer });
}
