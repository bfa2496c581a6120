/**
 * The calls of verification. Those that answer with an `Answer` leave its code to the caller, as batch operations need it; the
 * others reject when the server refuses.
 */
import type { CarriedTerm } from '@/business/schedules';
import { type Manner, strict } from '@/core/documents';
import { type RequestOptions, strictData, strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { FLOW, type Flow } from './records';
import type { DetailRow } from './verifying';

const BASE = '/api/rent/verificationManage';

export interface Answer {
  /**
   * The code may come as a number or as text, so a strict comparison with one of them misses the
   * other.
   */
  code: number | string;
  message?: string;
  data?: unknown;
}

/**
 * The values are encoded, so an `&` in one can't begin another parameter. The path is taken as it
 * is.
 */
const at = (path: string, query: Record<string, string>) => `${path}?${new URLSearchParams(query).toString()}`;

/** The whole answer, whose code the caller judges. */
const post = (path: string, body: unknown): Promise<Answer> => strictRequest(path, { method: 'POST', body });

/** Says what a receipt is for. */
export const getManualSure = (flowid: string, domId: string, data: readonly DetailRow[]) =>
  strictData<Flow>(at(`${BASE}/manualVerificationQvb`, { flowid, domId }), { method: 'POST', body: data });

/** Books what a receipt is for. */
export const getSuerMatch = (entryDate: string, flowid: string, data: readonly DetailRow[]) =>
  strictData<Flow>(at(`${BASE}/financeVerificationQvb`, { entryDate, flowid }), { method: 'POST', body: data });

/**
 * A resolved promise doesn't mean that the receipts were booked: look at `code` first. The day
 * goes into the query, the receipts into the body.
 */
export const getMutilSuerMatch = (entryDate: string, flows: readonly Flow[]) =>
  post(at(`${BASE}/mutilfinanceVerificationQvb1`, { entryDate }), flows);

/**
 * The rows all go with the one receipt whose `flowid` stands in the query.
 */
export const getDisMatch = (flowid: string, rows: readonly DetailRow[]) =>
  post(at(`${BASE}/verificationDisMatchQvb`, { flowid }), rows);

export const bankUnConfirm = () => post(`${BASE}/bankUnConfirm`, {});

export const getBatchRelieve = (flows: readonly Flow[]) => post(`${BASE}/BatchRelieveQvb`, flows);

export const getAdjustDDCustomer = (accountId: string, customers: readonly object[]) =>
  post(at(`${BASE}/adjustDDCustomer`, { accountId }), customers);

export const getInitDDCustomer = (accountId: string, customers: readonly object[]) =>
  post(at(`${BASE}/getInitDDCustomer`, { accountId }), customers);

/**
 * `reverType` holds for all entries of the call, so entries of different types need separate
 * calls.
 */
export const reverseVerification = (entries: readonly object[], reverType: string) =>
  post(at(`${BASE}/reverseVerification`, { reverType }), entries);

/**
 * This one lies outside `BASE`, and so does `reCallPrApp`; a change of `BASE` doesn't move them.
 */
export const reRunBFCompare = (data: { accountantDate: string }) => post('/api/contract/runBFCompare', data);

/** The financial year in the first four characters, the period from the sixth on. */
export const getFinanceYearAndPeriod = ({ dateStr = '', type = '10' }: { dateStr?: string; type?: string }) =>
  strictRequest<string>(at('/api/archive/financeYear', { dateStr, type }), { method: 'POST', body: {} });

export const reCallPrApp = (data: object) => post('/api/contract/prAppCall/reCallPrApp', data);

interface OfReceivable {
  debtId: string;
}

/**
 * Ids become parts of the path in the order given. Each is encoded, so "a/b" becomes "a%2Fb" and
 * stays one part. `method` comes after the options, so they can't turn the POST into something
 * else.
 */
const ofReceivable = (name: string, ids: readonly string[], options?: RequestOptions) =>
  strictRequest<unknown>([BASE, name, ...ids.map(encodeURIComponent)].join('/'), { ...options, method: 'POST' });

/**
 * `how` is handed on as the options of the request, so a caller can run this as one of the writes
 * of a larger save.
 */
export const updateAccountReceivable = ({ debtId }: OfReceivable, how?: Manner) =>
  ofReceivable('verificationById', [debtId], how);

export const updateAccountReceivableBreak = ({ debtId }: OfReceivable, how?: Manner) =>
  ofReceivable('verificationByIdBreak', [debtId], how);

/**
 * It asks by POST but is listed in `reads.ts` as a lookup; a renamed path has to change in both
 * places.
 */
export const checkRentPayStatusById = ({ debtId }: OfReceivable) => ofReceivable('checkRentPayStatusById', [debtId]);

/**
 * The order matters: debt "7" with type "2" asks for `checkProcessStatusById/7/2`.
 */
export const checkProcessStatusById = ({ debtId }: OfReceivable, { type }: { type: string }) =>
  ofReceivable('checkProcessStatusById', [debtId, type]);

interface Service {
  ifService: string;
  ifServiceTime?: string;
  ifServiceType?: string;
  note?: string;
}

/**
 * `debtId` is split off for the path, and what remains of the argument is the body. Any further
 * field that a caller passes along is sent too.
 */
export const updateAccountReceivableIfService = ({ debtId, ...service }: OfReceivable & Service) =>
  ofReceivable('updateAccountReceivableIfService', [debtId], { body: service });

/** One that was imported by mistake. */
export const removeFlow = (flowid: string): Promise<unknown> =>
  strict.deleteDocumentsByCondition({
    payLoad: { ...FLOW, searchFactors: [{ conditionKey: 'flowid', conditionValue: flowid, as: 'is' }] },
  });

/** What is read and written by the model "verificationManage". */
export const flowService = {
  roleType: () => strictRequest<string>(`${BASE}/roleType`),
  flows: (condition: Record<string, unknown>) =>
    strictRequest<Flow[]>(withQuery(`${BASE}/flows`, condition as Record<string, string>)),
  // The condition travels in the body, so this lookup is a POST as well.
  terms: (flowid: string, condition: object) =>
    strictRequest<DetailRow[]>(`${BASE}/terms/${flowid}`, { method: 'POST', body: condition }),
  /** What has paid an amount due. */
  itemsOn: (debtId: string) => strictRequest<DetailRow[]>(`${BASE}/items/${encodeURIComponent(debtId)}`),
  // The answer may be null, so callers have to allow for it before they use the text.
  checkRentPayStatus: (rows: readonly DetailRow[]) =>
    strictRequest<string | null>(`${BASE}/checkRentPayStatus`, { method: 'POST', body: rows }),
  disposal: (flowid: string) => strictRequest<DisposalInfo>(`${BASE}/balanceDisposal/${flowid}`),
  // It shares its address with `disposal`; the POST and the body make the difference. Its answer
  // has the same shape, so a caller can show the new state without asking again.
  dispose: (flowid: string, condition: object) =>
    strictData<DisposalInfo>(`${BASE}/balanceDisposal/${flowid}`, { method: 'POST', body: condition }),
};

export interface DisposalInfo {
  balanceOnAccountList: CarriedTerm[];
}
