/** What the application for a drawdown gets when it is saved, and what has to be told when it is handed in. */
import { checkGuaranteeRelShipProhibited } from '@/business/credit';
import { businessDate } from '@/core/clock';
import { type FormValues, formFields, strict, where } from '@/core/documents';
import { generateId, madeNow } from '@/core/ids';
import { compareAmounts, formatAmount, sameAmount, sumOf } from '@/core/money';
import { strictRequest } from '@/core/request';
import { signedInUser } from '@/core/user';
import { isEmptyValue, listIn } from '@/core/values';
import { isUpload } from '@/files/service';
import type { UnitChecks } from '@/workflow/checks';
import { FACTORING } from './kinds';
import { amountFault } from './receivables';
import { MOST_PAYMENTS } from './riskConditions';
import { needsVouchers, vouchersOf } from './vouchers';

const AT_ONCE = '0';

const isPaidAtOnce = ({ businessType, ifMorePayment }: FormValues): boolean =>
  businessType === FACTORING.own || ifMorePayment === AT_ONCE;

const amountOf = ({ applicationAmount, accountsReceivableTransfer }: FormValues) =>
  isEmptyValue(applicationAmount) ? accountsReceivableTransfer : applicationAmount;

/** Rows get ids of their own. One payment is the whole plan; several stay as they were planned. */
export function withPlan(formData: FormValues): FormValues {
  const user = signedInUser().currentUser?.id;
  const numbered = (name: string, kind: string) =>
    listIn(formData[name]).map((row, at) => {
      const id = generateId(user, kind, at);
      return { ...row, id, uniqueId: id };
    });
  const values: FormValues = {
    ...formData,
    chargeList: numbered('chargeList', 'charge'),
    marginList: numbered('marginList', 'margin'),
  };
  if (!isPaidAtOnce(values)) return values;
  const own = { id: `${user}_0`, uniqueId: `${user}_0`, ...madeNow() };
  const payment = { ...own, payDate: values.startDate, payAmount: amountOf(values), remark: '', retsn: 1 };
  return { ...values, grantPlan: [payment] };
}

/** The server refuses it, too, but only when all papers are there. */
function limitFault(formData: FormValues): readonly [chinese: string, english: string] | undefined {
  const { amountAcailable: free } = formData;
  if (isEmptyValue(free) || compareAmounts(amountOf(formData) as number, free as number) <= 0) return undefined;
  return ['申请金额不能超过可用额度', 'The amount applied for exceeds what is available'];
}

/** Nobody is paid more, or less, than was applied for; each payment has its conditions. */
export function planFault(formData: FormValues): readonly [chinese: string, english: string] | undefined {
  const fault = amountFault(formData) ?? limitFault(formData);
  if (fault || isPaidAtOnce(formData)) return fault;
  const plan = listIn(formData.grantPlan);
  if (plan.length > MOST_PAYMENTS) {
    return [`放款计划最多${MOST_PAYMENTS}笔`, `A payout plan has ${MOST_PAYMENTS} payments at most`];
  }
  const [planned, asked] = [sumOf(plan, 'payAmount'), amountOf(formData) as number];
  if (sameAmount(planned, asked)) return undefined;
  const [sum, amount] = [planned, asked].map((one) => formatAmount(one));
  return [
    `放款计划合计${sum}与申请金额${amount}不一致`,
    `The payout plan adds up to ${sum}, but ${amount} is applied for`,
  ];
}

const DRAWDOWNS = { collectionName: 'contract_main_info', serviceName: 'contract' };

/** What is stored of a drawdown so far. */
export const drawdownOf = async (id: string): Promise<FormValues> =>
  (await strict.getDocumentById({ ...DRAWDOWNS, id }))?.content.formData ?? {};

/** Notes in a drawdown that something was done with it today. */
export const noteDay = (id: string, field: 'firstSubmitDate' | 'acceptDate') =>
  strict.updateFields({
    ...DRAWDOWNS,
    searchFactors: where({ uniqueId: id }),
    fieldFactors: formFields({ [field]: businessDate() }, 'String'),
  });

/** What its limit has for it now. */
export async function availableFor(id: string): Promise<number> {
  const path = `/api/contract/drawdowns/${encodeURIComponent(id)}/available`;
  return (await strictRequest<{ amount: number }>(path)).amount;
}

/** Whether the paper is still missing without which nothing is paid out. */
export async function lacksContract({ factorUniqueId, businessType }: FormValues, drawdown: FormValues) {
  if (!factorUniqueId || !needsVouchers(businessType)) return false;
  const [basicContract] = vouchersOf(String(factorUniqueId), drawdown);
  return !(await isUpload({ ...basicContract }));
}

export const CONTRACT_MISSING = ['请上传基础合同', 'Please upload the basic contract'] as const;

export const applicationChecks: UnitChecks = {
  async beforeOperation({ operation, context }) {
    if (operation.applicationDefinitionEntity.id !== 'submit') return undefined;
    const about = await context();
    const { LimitUniqueId, factorUniqueId } = about;
    const id = String(factorUniqueId ?? '');
    const drawdown = id ? await drawdownOf(id) : {};
    if (await lacksContract(about, drawdown)) return { refuse: CONTRACT_MISSING };
    // It only tells the user of guarantors whom the firm gave up.
    if (LimitUniqueId) await checkGuaranteeRelShipProhibited(String(LimitUniqueId));
    // Those that never had the field are older than it.
    return drawdown.firstSubmitDate === '' ? { write: () => noteDay(id, 'firstSubmitDate') } : undefined;
  },
};
