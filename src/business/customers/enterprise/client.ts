/**
 * The enterprise-information service, which knows what public registers say of a company. The back end asks it; each
 * operation takes the name or the credit code of a company.
 */
import { strictRequest } from '@/core/request';

const OPERATIONS = [
  'companyBaseInfo',
  'actualControl',
  'finalBeneficiary',
  'guarantees',
  'seniorExecutive',
  'staff',
  'shareholders',
  'equityPledges',
  'currentEquityPledges',
  'pledgesOfShares',
  'judgments',
  'earlierJudgments',
  'courtSessions',
  'hearingNotices',
  'courtNotices',
  'publishedCourtNotices',
  'applicationCases',
  'dishonestDebtors',
  'appraisalLotteries',
  'briefCancel',
] as const;

export type Operation = (typeof OPERATIONS)[number];

export interface Answer {
  response?: {
    /** 0 when it found out. */
    error_code?: number;
    /** Why it didn't. */
    reason?: string;
    result?: unknown;
  };
}

/** Answers nothing when the request failed, whose reason stands on the console. */
type Ask = (company: string) => Promise<Answer | undefined>;

type EnterpriseInfoClient = Readonly<Record<Operation, Ask>>;

const askFor =
  (operation: Operation): Ask =>
  (company) =>
    strictRequest<Answer>(`/api/customer/enterpriseInfo/${operation}?company=${encodeURIComponent(company)}`)
      // An empty body says as little as no answer.
      .then((answer) => answer ?? undefined)
      .catch((error) => void console.error(error));

export const enterpriseDataApi = Object.fromEntries(
  OPERATIONS.map((operation) => [operation, askFor(operation)]),
) as EnterpriseInfoClient;

export const isOperation = (name: unknown): name is Operation => OPERATIONS.includes(name as Operation);
