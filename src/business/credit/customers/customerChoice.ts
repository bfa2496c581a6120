/**
 * For every customer of an annual review or an addition, the staff choose whether it hands in documents this time, and in
 * which way. Each application has one record of that.
 */
import { uniqBy } from 'lodash-es';
import type { CustomerId } from '@/business/customers';
import { type BusinessDocument, strict } from '@/core/documents';
import { idsIn } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { PressedOperation, UnitChecks } from '@/workflow/checks';
import { taskGuide } from '@/workflow/guide';
import { HANDS_IN, ONLINE } from '../documents/handingIn';
import { resetLimitValidation } from '../limits/followUps';
import { APPLICATION, CHOICE, choiceField, FLOW, PARTY, type Party, PROCESS } from '../records';

const GUARANTEE = '1';

export interface ChoiceRow extends Party {
  id?: string;
  uniqueId?: string;
  guarantorCode?: string;
  annualProvideInfo?: string;
  /** One blank for those who hand in nothing. */
  provideInfoType?: string;
  /** The account that was chosen for the customer, and who signs in with it. */
  custAccount?: string | null;
  accountUserId?: string;
}

type Rows = readonly ChoiceRow[];
type ChoiceDocument = BusinessDocument<Record<string, Rows | undefined> & { applyId?: string }>;

/** What the user has chosen so far. */
export async function findChoice(applyId: string): Promise<ChoiceDocument | undefined> {
  const [found] = await strict.getDocumentsBySqlCodeAndNotPage<ChoiceDocument>(
    storedQuery(CHOICE, 'LimitAnnualCustomerChoose-customerUserList', { applyId }),
  );
  return found;
}

const rowsOf = (choice: ChoiceDocument | undefined, procDefId: string): Rows =>
  choice?.content.formData[choiceField(procDefId)] ?? [];

interface Place {
  procDefId: string;
  procInstId: string;
  applyId: string;
}

/** The customers to choose for, with what was chosen before. Nothing while the process doesn't know its customers. */
export async function offeredRows({ procDefId, procInstId, applyId }: Place): Promise<ChoiceRow[] | undefined> {
  const [[process], choice] = await Promise.all([
    strict.getDocumentsBySqlCodeAndNotPage<
      BusinessDocument<{ customerList?: Rows | null; customerListAdd?: Rows | null }>
    >(storedQuery(PROCESS, 'LimitAnnualCustomerChoose', { ProcInstId: procInstId })),
    findChoice(applyId),
  ]);
  const { customerList, customerListAdd } = process?.content.formData ?? {};
  const saved = new Map(rowsOf(choice, procDefId).map((row) => [row.custId, row]));
  if (procDefId === FLOW.addition) return customerListAdd?.map((row) => saved.get(row.custId) ?? row);
  if (!customerList?.length) return undefined;
  const application = await strict.getDocumentByUniqueId<BusinessDocument<{ customerList?: Rows | null }>>({
    ...APPLICATION,
    id: applyId,
  });
  return reviewedCustomers(customerList, application?.content.formData.customerList ?? []).map((row) => {
    const { annualProvideInfo, provideInfoType, custAccount, accountUserId } = saved.get(row.custId) ?? row;
    return { ...row, annualProvideInfo, provideInfoType, custAccount, accountUserId };
  });
}

/** Those of the process, and who shares a limit of the application without having one. Each stands there once. */
export function reviewedCustomers(ofProcess: Rows, ofApplication: Rows): ChoiceRow[] {
  const rows = [
    ...ofProcess.map((row) =>
      row.guaranteeType === GUARANTEE
        ? { ...row, custRole: PARTY.guarantor, custCode: row.guarantorCode ?? row.custCode }
        : row,
    ),
    ...ofApplication.filter(({ custRole, limitId }) => custRole === PARTY.shares && !limitId),
  ];
  const others = new Set(rows.filter(({ custRole }) => custRole !== PARTY.guarantor).map(({ custId }) => custId));
  const wanted = rows.filter(({ custRole, custId }) => custRole !== PARTY.guarantor || !others.has(custId));
  return uniqBy(wanted, 'custId');
}

/** Marks the rows of these customers. */
export const marked = (rows: Rows, chosen: readonly CustomerId[], handsIn: boolean): ChoiceRow[] =>
  rows.map((row) => {
    if (!chosen.includes(row.custId)) return row;
    return handsIn
      ? { ...row, annualProvideInfo: HANDS_IN.yes }
      : { ...row, annualProvideInfo: HANDS_IN.no, provideInfoType: ' ', custAccount: null, accountUserId: undefined };
  });

/** At the first station, in whichever process. */
const isApplication = ({ operation, work }: PressedOperation) =>
  operation.applicationDefinitionEntity.id === 'submit' && work.actDefId === 'newCreditApproval_Act1';

export const choiceChecks: UnitChecks = {
  async beforeOperation(pressed) {
    if (!isApplication(pressed)) return undefined;
    const context = await pressed.context();
    const { work } = pressed;
    const { refuse, accounts } = await onlineAccounts(context, work.processDefinitionId);
    if (refuse) return { refuse };
    const { applyId, limitType } = context;
    // What follows an addition to the limits does the same for them.
    const isReset = Boolean(applyId) && work.processDefinitionId === FLOW.review;
    const passed = { work, applyId: String(applyId), limitType };
    return {
      // The next station is theirs.
      ...(accounts && { write: () => taskGuide.setProcInstContext({ props: { taskGuideData: work } }, accounts) }),
      ...(isReset && { follow: () => resetLimitValidation(passed) }),
    };
  },
};

interface OnlineAccounts {
  refuse?: readonly [string, string];
  /** What the process has to learn of accounts that were chosen here; the others it knows from the application. */
  accounts?: { ClientMember: string; custUniqueIds: string };
}

/** Customers hand in online with an account of their own. */
export async function onlineAccounts(
  { onlineDocument, ClientMember, custUniqueIds, applyId }: Record<string, unknown>,
  procDefId: string,
): Promise<OnlineAccounts> {
  if (onlineDocument !== '1') return {};
  if (!ClientMember) return { refuse: ['客户系统账号不存在', 'No customer has an account yet'] };
  const known = idsIn(custUniqueIds);
  const rows = rowsOf(await findChoice(String(applyId)), procDefId).filter(
    ({ provideInfoType, annualProvideInfo }) => provideInfoType === ONLINE && annualProvideInfo === HANDS_IN.yes,
  );
  const missing = rows.find(({ custId, accountUserId }) => !accountUserId && !known.includes(custId));
  if (missing) {
    const name = `'${missing.custName ?? ''}'`;
    return { refuse: [`请为${name}创建系统账号`, `Please create an account for ${name}`] };
  }
  const chosen = rows.filter(({ accountUserId }) => accountUserId);
  if (!chosen.length) return {};
  const joined = (before: unknown, more: readonly string[]) => [...new Set([...idsIn(before), ...more])].join();
  return {
    accounts: {
      ClientMember: joined(
        ClientMember,
        chosen.map(({ accountUserId = '' }) => accountUserId),
      ),
      custUniqueIds: joined(
        custUniqueIds,
        chosen.map(({ custId }) => custId),
      ),
    },
  };
}
