/** What the steps of a lend process read of each other, and what they ask of the amounts. */
import { type FormValues, strict } from '@/core/documents';
import { sameAmount, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { SysDocumentProps } from '@/forms/document/types';
import type { Refusal, UnitStart } from '@/workflow/unitPage';
import { ScheduledForm } from './ScheduledForm';

const serviceName = 'contract';

/** Nothing for a key that is missing: the first document that comes would be somebody else's. */
const read = async (collectionName: string, id: unknown): Promise<FormValues | undefined> =>
  isEmptyValue(id)
    ? undefined
    : (await strict.getDocumentById({ serviceName, collectionName, id: String(id) }))?.content.formData;

export const contractOf = ({ contractId }: FormValues) => read('contract_main_info_res', contractId);

/** Whether the loan is being applied for, or examined; other stations only show it. */
const WORK: Readonly<Record<string, boolean>> = { projectApply_Act1: true, loanApprovalProcess_Act22: false };

/** What the template of a factoring loan reads by name. */
export async function handedToFactoring({ actDefId = '' }: UnitStart['work'], context: FormValues) {
  const DirectContract = await contractOf(context);
  const { principal: amount, chiefDept, primaryMG } = DirectContract ?? {};
  return { DirectContract, workItemFlag: WORK[actDefId] ?? null, amount, chiefDept, primaryMG };
}

/** The application, once it was saved as a whole. */
export async function loanOf({ lendId }: FormValues): Promise<FormValues | undefined> {
  const loan = await read('contract_loan_info', lendId);
  return loan?._isValidate ? loan : undefined;
}

export const LoanForm = (props: SysDocumentProps) => <ScheduledForm {...props} of="loan" />;
export const FactoringLoanForm = (props: SysDocumentProps) => <ScheduledForm {...props} of="factoringLoan" />;

const isLost = (rows: unknown) => Array.isArray(rows) && !rows.length;
/** The firm pays back what funds the deal on agreed days. */
const BY_PLAN = '02';

/** Lists that a loan can't be without. */
export async function lostRows({ payeeInfo, financialRepayMent }: FormValues, context: FormValues): Promise<Refusal> {
  if (isLost(payeeInfo)) return ['收款人信息丢失了', 'Please enter who is paid'];
  const isPlanned = isLost(financialRepayMent) && (await contractOf(context))?.financeRepayMethod === BY_PLAN;
  return isPlanned ? ['融资还款明细丢失了', 'The repayments of the funding are missing'] : undefined;
}

export function wrongPayees({ payeeInfo, actualAmount }: FormValues): Refusal {
  if (!payeeInfo) return ['收款人信息未维护！', 'Please enter who is paid!'];
  return sameAmount(sumOf(listIn(payeeInfo), 'chargeAmount'), (actualAmount as number) || 0)
    ? undefined
    : ['收款金额之和不等于实际放款金额！', 'What the payees get doesn’t add up to the amount that is paid out!'];
}

/** The payees have named their accounts already. */
export async function accountsOfPayees({ context }: UnitStart): Promise<FormValues> {
  const { payeeInfo, actualAmount } = (await loanOf(context)) ?? {};
  const lendAccount = listIn<FormValues>(payeeInfo).map(({ custName, bankAccountName = custName, ...payee }) => ({
    ...{ accountName: bankAccountName, openingBank: payee.openingBank, bankAccountNo: payee.bankAccountNo },
    amountPayment: payee.chargeAmount,
  }));
  return { actualAmount, lendAccount };
}
