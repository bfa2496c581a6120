/**
 * The steps of refunds and of other payments: what a request begins with where the server hasn't made it, what is checked when
 * an operation is pressed, and who has agreed, as the process is told.
 */
import { isStopped, markedAsStopped, releasedParty } from '@/business/customers';
import type { BankInstruction } from '@/business/factoring';
import { now } from '@/core/clock';
import { type FormValues, strict } from '@/core/documents';
import { readAmount } from '@/core/money';
import { message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { PressedOperation, UnitChecks } from '@/workflow/checks';
import { taskGuide } from '@/workflow/guide';
import type { UnitStart } from '@/workflow/unitPage';
import type { PaymentType } from './payments';

interface Told {
  custId?: string;
  custAccountName?: string;
  deductActualAmountPaid?: number | string;
  bankAccountNo?: string;
  openingBank?: string;
}

/** Several customers stand in one text; the first one is paid. */
const firstOf = (custId = '') => custId.split(',')[0] ?? '';

const POSTINGS = { serviceName: 'contract', collectionName: 'posting_Instructions_Info_res' } as const;

/** What the lines for accounting begin with when the user adds a payee. */
export const postingLines = (paymentType: PaymentType) => async (): Promise<FormValues> => {
  const [plan] = await strict.getDocuments({ ...POSTINGS, condition: { paymentType } });
  const { pk = [], accountNo = [] } = (plan?.content.formData ?? {}) as { pk?: string[]; accountNo?: string[] };
  return { PK1: pk[0], accountNO1: accountNo[0], PK2: pk[1] };
};

/** The bank is to pay the account from which the money came, and accounting gets its two lines. */
export async function preparedRefund({ context }: UnitStart): Promise<FormValues> {
  const told: Told = context;
  const amount = readAmount(told.deductActualAmountPaid);
  const postings = storedQuery(POSTINGS, 'PaymentOtherRefund-postInstruction', {});
  const [posting, isOverRent] = await Promise.all([
    strict.getDocumentBySqlCode<{ pk?: string[]; accountNo?: string[]; isShow?: string[] }>(postings),
    overdueMark(told.custId),
  ]);
  return {
    custId: firstOf(told.custId),
    isOverRent,
    bankInstructionsList: [instructionFor(told, amount)],
    postInstructionList: [0, 1].map((at) => ({
      id: at + 1,
      PK: posting?.pk?.[at],
      accountNO: posting?.accountNo?.[at],
      isShow: posting?.isShow?.[at],
      rmbValue: amount,
    })),
  };
}

function instructionFor({ custAccountName, bankAccountNo, openingBank }: Told, payeeAmount: number): BankInstruction {
  const { currentUser } = signedInUser();
  const by = currentUser?.id ?? '';
  const [own] = currentUser?.organizations ?? [];
  const id = `${by}_${now().format('YYYYMMDDHHmmss')}`;
  const time = now().format('YYYY-MM-DD HH:mm:ss');
  return {
    ...{ id, uniqueId: id, createdUserId: by, alteredUserId: by, createdOrgId: own?.id, alteredOgrId: own?.id },
    ...{ createdTime: time, alteredTime: time, payee: custAccountName, payeeAmount },
    ...{ bankAccountNo, openingBank, bankAccountName: custAccountName },
  };
}

/** "0": the customer is late with its rents. */
async function overdueMark(customerUniqueId = ''): Promise<'0' | '1'> {
  const ask = (code: string) =>
    strict.getDocumentBySqlCode<{ isOverRent?: string }>(
      storedQuery({ serviceName: 'contract', collectionName: 'customer_basic_info' }, code, { customerUniqueId }),
    );
  if (!Object.keys((await ask('PaymentOtherRefund-cust')) ?? {}).length) return '1';
  return (await ask('PaymentOtherRefund-isOverRent'))?.isOverRent === '1' ? '0' : '1';
}

type Marks = Readonly<Record<string, string | null>>;
/** The number of the station, the operation, and what the process is told with it. */
type MarkRow = readonly [act: number, operation: string, marks: Marks];

interface Kind {
  marks: readonly MarkRow[];
  /** The station of finance. */
  finance: number;
  /** Which kind of party is paid: "1" is a person. */
  custType: 'refundCustomerType' | 'custType';
  unit: readonly [chinese: string, english: string];
  past: readonly [chinese: string, english: string];
}

const marksAt = (finance: number, ceo: number): MarkRow[] => [
  [4, 'submitSH', { CFOOrCRO: '0', CFO: null, CRO: null }],
  [7, 'submitFPZ', { CFOOrCRO: '1', CFO: 'true' }],
  [ceo, 'submitFPZ', { CEO: 'true' }],
  [finance, 'submitFPZ', { Finance: 'true' }],
  [8, 'submitFPZ', { CFOOrCRO: '2', CRO: 'true' }],
];

const REFUND: Kind = {
  marks: marksAt(5, 9),
  finance: 5,
  custType: 'refundCustomerType',
  unit: ['业务单元【退款申请】未完成，请点击页面保存按钮完成此项', 'Please save the refund request first'],
  past: ['退款日期早于当前日期，无法提交。', 'The day of the refund has passed.'],
};
const OTHER: Kind = {
  marks: marksAt(6, 10),
  finance: 6,
  custType: 'custType',
  unit: ['业务单元【付款申请】未完成，请点击页面保存按钮完成此项', 'Please save the payment request first'],
  past: ['付款日期早于当前日期，无法提交。', 'The day of the payment has passed.'],
};

export function marksOf(kind: Kind, actDefId: string, operation: string, work: { id?: string; by?: string }): Marks {
  const act = Number(actDefId.slice(actDefId.lastIndexOf('_Act') + 4));
  return {
    ...(act === 4 && { FINAP: work.by ?? null }),
    ...(act === kind.finance && { taskGuideContextId: work.id ?? null }),
    ...kind.marks.find(([at, pressed]) => at === act && pressed === operation)?.[2],
  };
}

const checksOf = (kind: Kind): UnitChecks => ({
  async beforeOperation({ operation, work, context }: PressedOperation) {
    const { applicationDefinitionId: id } = operation;
    const { custId, paymentDate, [kind.custType]: custType } = (await context()) as Record<string, string | undefined>;
    if (id !== 'abort' && id !== 'backSpecial') await warnOfPayee(firstOf(custId), custType === '1');
    if (id === 'submit' && work.actDefId.endsWith('_Act1')) {
      if (!paymentDate) return { refuse: kind.unit };
      if (paymentDate.slice(0, 10) < now().format('YYYY-MM-DD')) return { refuse: kind.past };
    }
    const marks = marksOf(kind, work.actDefId, id, { id: work.contextId, by: work.participantId });
    // Only once every check of the step has passed: nobody has agreed before.
    return Object.keys(marks).length
      ? { write: () => taskGuide.setProcInstContext({ props: { taskGuideData: work } }, marks) }
      : undefined;
  },
});

export const refundChecks = checksOf(REFUND);
export const otherPaymentChecks = checksOf(OTHER);

/** The firm has given the payee up: whoever decides knows it, and may still agree. */
async function warnOfPayee(custId: string, isPerson: boolean): Promise<void> {
  const party = custId && (await releasedParty(isPerson ? 'person' : 'BP', custId));
  if (!party || !isStopped(party)) return;
  const who = `<${trStr('收款人', 'Payee')}>${markedAsStopped(party)}`;
  message.warning(
    `${trStr('本流程涉及的', 'Of those involved in this process, ')}${who}${trStr('被标记了中止关系，请知晓。', ' is marked: the relationship was stopped.')}`,
  );
}
