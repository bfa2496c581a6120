/**
 * Which customers hand in documents for an application, by the process that it is in, and who brings them: those with an
 * account of their own do it online, and the account manager does it for all others.
 */
import type { CustomerId } from '@/business/customers';
import type { FormValues } from '@/core/documents';
import { idsIn } from '@/core/values';
import { partiesOf } from '../limits/limitParties';
import { choiceField, FLOW, type Limit, type Party } from '../records';

/** The step in which documents are handed in, by its `applicationDefinitionId`. */
export const PAPERS = 'customerPapers';

/** Whether a customer hands in documents, as it was chosen for it. */
export const HANDS_IN = { yes: '0', no: '1' } as const;

/** The way that needs an account of its own. */
export const ONLINE = '0';

type ChosenWay = Party & { annualProvideInfo?: string; provideInfoType?: string; accountUserId?: string };

/** What the process and its application say. */
export interface Application {
  procDefId: string;
  context: FormValues;
  limits: readonly { content: { formData: Limit } }[];
  /** Who was chosen to hand in documents. */
  choice?: FormValues;
}

interface Collecting {
  /** Which list of documents it asks for. */
  flowFlag: 'AnnualReview' | 'Correct' | null;
  /** Nothing while that isn't known yet. */
  customers: (application: Application) => readonly CustomerId[] | undefined;
}

/** Additions and reviews have an old customer hand in only what was chosen. */
const chosen: Collecting['customers'] = ({ choice, procDefId }) =>
  (choice?.[choiceField(procDefId)] as readonly ChosenWay[] | undefined)
    ?.filter(({ annualProvideInfo }) => annualProvideInfo === HANDS_IN.yes)
    .map(({ custId }) => custId);

const COLLECTING: Readonly<Record<string, Collecting | undefined>> = {
  [FLOW.newCredit]: {
    flowFlag: null,
    customers: ({ limits }) => (limits.length ? partiesOf(limits).map(({ custId }) => custId) : undefined),
  },
  [FLOW.addition]: { flowFlag: null, customers: chosen },
  [FLOW.review]: { flowFlag: 'AnnualReview', customers: chosen },
  // Whoever is new to the limits.
  [FLOW.amendment]: {
    flowFlag: 'Correct',
    customers: ({ context }) => (context.customerListAdd as readonly Party[] | undefined)?.map(({ custId }) => custId),
  },
};

export const listKindOf = (procDefId: string) => COLLECTING[procDefId]?.flowFlag ?? null;

export const handingIn = (application: Application): readonly CustomerId[] | undefined =>
  COLLECTING[application.procDefId]?.customers(application);

/**
 * Who hands in online, at a station of its own. Whoever was chosen to do so with an account stands in the context only when
 * the application is sent on.
 */
export function onlineCustomers({ context, choice, procDefId }: Omit<Application, 'limits'>): readonly CustomerId[] {
  if (context.onlineDocument !== '1') return [];
  const rows = (choice?.[choiceField(procDefId)] ?? []) as readonly ChosenWay[];
  const withAccount = rows.filter(
    ({ annualProvideInfo, provideInfoType, accountUserId }) =>
      annualProvideInfo === HANDS_IN.yes && provideInfoType === ONLINE && accountUserId,
  );
  return [...idsIn(context.custUniqueIds), ...withAccount.map(({ custId }) => custId)];
}

/** Whom the account manager helps out. */
export const broughtFor = (application: Application): readonly CustomerId[] | undefined => {
  const online = onlineCustomers(application);
  return handingIn(application)?.filter((id) => !online.includes(id));
};
