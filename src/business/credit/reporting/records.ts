/**
 * What is written about a limit before it is decided on: the request of the account manager and the report of the analyst.
 * Each limit has one of either. A report belongs to its limit for good; every amendment adds an addendum to it.
 */
import { pick } from 'lodash-es';
import type { CustomerId } from '@/business/customers';
import type { BusinessDocument } from '@/core/documents';
import { sameAmount } from '@/core/money';
import type { Limit } from '../records';

export const REQUEST = { collectionName: 'limit_credit_request', serviceName: 'credit' } as const;
export const REPORT = { collectionName: 'limit_credit_report', serviceName: 'credit' } as const;

/** The steps of a task that were complete for the former values of a limit only. */
export const WRITTEN_STEPS = ['creditRequest', 'CreditRequestReports', 'creditReport', 'CreditReportReports'] as const;

/** What one party owes and may owe once the limit is granted. */
export interface OverviewRow {
  id?: string;
  uniqueId?: string;
  /** The party; "total" in the row with the sums. */
  obligor?: CustomerId;
  custId?: CustomerId;
  custName?: string;
  bu?: string;
  /** "F" owes itself, "G" guarantees; revolving ones begin with "RCF-". */
  limitType?: string;
  existingLimits?: number;
  limitChange?: number;
  newLimits?: number;
  maxMatunity?: string;
  /** "1": the amounts are counted in another row. */
  isObligor?: string;
  label?: number;
  /** Read by the system; rows that people add lack it. */
  sysCreate?: boolean;
  _sum?: boolean;
  disabled?: boolean;
}

/** The overview added up by the kinds of limits that the group knows. */
export interface LimitTypeRow {
  id: string | number;
  uniqueId?: string;
  limitType: string;
  existing: number;
  change: number;
  new: number;
}

interface Written {
  limitId?: string;
  custId?: CustomerId;
  /** The form under which it was saved. */
  schemaCode?: string;
  limitOverviewList?: readonly OverviewRow[];
  _isValidate?: boolean;
  [field: string]: unknown;
}

export interface CreditRequest extends Written {
  applyId?: string;
  /** "MM-DD-YYYY": when the analyst was asked. */
  applyDate?: string;
  period?: string;
  limitAmount?: number;
  equipmentSchedule?: readonly { manufacturer?: string }[];
  creditRequstList1?: readonly { uniqueId?: string; existAmt?: number }[];
  creditRequstList2?: readonly { uniqueId?: string; existAmt?: number }[];
  /** What ties the customer to the firm, by the group's categories. */
  Cat?: string;
  CatDetail?: string;
}

export interface CreditReport extends Written {
  /** "MM-DD-YYYY" */
  dateOfRequest?: string;
  /** The amendments to which it has an addendum. */
  applyIds?: readonly string[];
  /** What it shows is gathered anew at the next opening. */
  reGetValues?: boolean;
  /** When that was done last, and for what. */
  valuesReadAt?: string;
  limitState?: string;
  /** The analyst has chosen its form. */
  isTemplatePicked?: boolean;
  obligorTimeList?: readonly string[];
  groupTimeList?: readonly string[];
  yearList?: readonly (number | string)[];
  /** The part of a year whose figures stand behind those of the years: "2026-H1". */
  latestPeriod?: string;
  limitTypeList?: readonly LimitTypeRow[];
}

export type RequestDocument = BusinessDocument<CreditRequest>;
export type ReportDocument = BusinessDocument<CreditReport>;

/** What is written about a limit rests on these of its fields, or of its amendment's. */
const GROUNDS = [
  'custId',
  'totalLimitAmount',
  'applyLimitAmount',
  'applyLimitAmountAdd',
  'businessType',
  'guarantees',
  'shareCustomers',
  'creditor',
  'introducerId',
  'pricingCode',
  'totalLimitAmountAfter',
  'guaranteesAfter',
];

/** What an application asks for on a limit: additions add to what was there. */
export const changeOf = ({ applyLimitAmountAdd, applyLimitAmount }: Limit): number =>
  applyLimitAmountAdd ?? applyLimitAmount ?? 0;

/**
 * Whether a request is complete and still about the limits of its application as they are now, in the form for so much money.
 * The examples, and what was written before, don't say on which state of the limits they rest.
 */
export function isRequested(
  limit: Limit,
  request: CreditRequest | undefined,
  { limits, ...asked }: Asked & { limits: readonly Limit[] },
): boolean {
  const { _isValidate, limitAmount, schemaCode } = request ?? {};
  return (
    Boolean(request && _isValidate) &&
    sameAmount(limitAmount, changeOf(limit)) &&
    (!schemaCode || withoutCopy(schemaCode) === REQUEST_FORMS[requestFormFor(asked)].code) &&
    !isBehind(limits, request ?? {})
  );
}

/**
 * Whether a request was written for what the limits of its application were before: it tells of all of them. One that doesn't
 * say for what was, if it isn't complete.
 */
export const isBehind = (limits: readonly Limit[], { limitState, _isValidate }: CreditRequest): boolean =>
  limitState ? limitState !== limitStateOf(...limits) : !_isValidate;

/** Another text once what was written about limits no longer fits them. */
export const limitStateOf = (...limits: readonly object[]): string =>
  limits
    .map((limit) => JSON.stringify(pick(limit, GROUNDS)))
    .sort()
    .join();

/** How many yuan ask for the short forms, and for the middle ones. */
const SHORT_UP_TO = 4_000_000;
const MIDDLE_UP_TO = 30_000_000;

const HOSPITALS = 'Hospitals';

/** An amount that nobody knows asks for the longest form. */
export function reportCodeFor(amount: unknown, property: unknown): ReportCode {
  const yuan = Number(amount ?? Number.NaN);
  if (yuan <= SHORT_UP_TO) return 'CreditReportLessFourM';
  const code = property === HOSPITALS ? 'CreditReportHC' : 'CreditReportNoHC';
  return yuan <= MIDDLE_UP_TO ? code : `${code}1`;
}

/** Templates and their copies are the same form. */
export const withoutCopy = (code = ''): string => code.replace(/_?Copy/, '');

export const isShortReport = (code: string | undefined): boolean => withoutCopy(code) === 'CreditReportLessFourM';

/** The forms of requests: by their code, and by the sign of the document that is made from them. */
export const REQUEST_FORMS = {
  LM: { code: 'CreditRequestLessFourM', sign: 'CreditRequestLess' },
  HC: { code: 'CreditRequestHC', sign: 'limitRequestPageOffice' },
  Trans: { code: 'CreditRequestTransaction', sign: 'limitRequestPageOfficeTransaction' },
  IND: { code: 'CreditRequestIND', sign: 'limitRequestPageOfficeIndividual' },
} as const;

export type RequestForm = keyof typeof REQUEST_FORMS;
export type RequestCode = (typeof REQUEST_FORMS)[RequestForm]['code'];

type HandedToRequests =
  | 'salesId'
  | 'applyDate'
  | 'custId'
  | 'limitId'
  | 'requestId'
  | 'currentIndex'
  | 'custIdList'
  | 'creditorIdList'
  | 'customerIds'
  | 'groupRatingHistory'
  | 'obligorRatingHistory'
  | 'roleInfoList'
  | 'limitOverviewList';

/** The forms of reports; those for more money end with "1". */
export type ReportCode = 'CreditReportLessFourM' | `CreditReport${'HC' | 'NoHC'}${'' | '1'}`;

declare module '@/engine/handed' {
  interface Handed
    extends Record<RequestCode, HandedToRequests>,
      Record<ReportCode, '_page' | 'roleInfoList' | 'getObligorDataSource'> {}
}

const HEALTHCARE = '1';
const TRANSPORT = '4';

interface Asked {
  totalCreditAmount?: unknown;
  businessUnit?: unknown;
  custProperty?: unknown;
}

export function requestFormFor({ totalCreditAmount, businessUnit, custProperty }: Asked): RequestForm {
  if (Number(totalCreditAmount || 0) <= SHORT_UP_TO) return 'LM';
  if (businessUnit === HEALTHCARE && custProperty === HOSPITALS) return 'HC';
  if (businessUnit === TRANSPORT && custProperty === 'bus') return 'Trans';
  return 'IND';
}
