/** What has to be fulfilled before a factoring contract is paid out, and what proves it. */
import type { FormValues } from '@/core/documents';
import { listIn } from '@/core/values';
import type { Refusal } from '@/workflow/unitPage';

export interface RiskCondition {
  id: string;
  conditions?: string;
  purpose?: string;
  /** When it falls due: with "1" or "2" before the payment. */
  deadline?: string;
  responsible?: string;
  select?: unknown;
  /** It was asked for when the limit was granted. */
  isCreditReport?: unknown;
}

/** The same condition while its payment is prepared. */
interface ProvedCondition extends RiskCondition {
  check?: string;
}

/** As many payments as the form of a contract has lists. */
export const MOST_PAYMENTS = 12;

/** The conditions of each payment have a field of their own. */
export const conditionsOf = (payment: number): string =>
  payment === 1 ? 'riskConditionList' : `riskCondition${payment}`;

export const isSet = (mark: unknown): boolean => mark === true || Number(mark) === 1;

const FORMS: Readonly<Record<string, string>> = { '1 0': 'RiskConditionMoreRetsn', '0 1': 'RiskConditionOther' };

/** A contract that is paid in several has conditions for each payment; others may be paid on delivery. */
export const conditionForm = ({ ifMorePayment, DeliveryMethod }: FormValues = {}): string =>
  FORMS[[ifMorePayment, DeliveryMethod].map((flag) => (flag === '1' ? '1' : '0')).join(' ')] ?? 'RiskCondition';

export const fileOf = ({ id }: Pick<RiskCondition, 'id'>) => ({ fileId: id, mark: 'fileUpload' });

const DUE = ['1', '2'];

/** What is proved before a payment: its own conditions, and those of the credit report. */
export const provedIn = (formData: FormValues): (readonly ProvedCondition[])[] =>
  ['riskConditionList', 'riskConditionLists'].map((name) => listIn<ProvedCondition>(formData[name]));

/** Why a payment can't go on yet. Of each list the first row that lacks something counts, and a missing proof less. */
export function conditionFault(formData: FormValues, hasFile: (row: ProvedCondition) => boolean): Refusal {
  const lacks = (row: ProvedCondition) => (row.check === '1' ? !hasFile(row) : DUE.includes(String(row.deadline)));
  const lacking = provedIn(formData).flatMap((rows) => rows.find(lacks) ?? []);
  if (lacking.some(({ check }) => check !== '1')) {
    return ['check列未完成!', 'A condition that is due is not fulfilled yet!'];
  }
  return lacking.length ? ['请上传附件!', 'Please upload the proof!'] : undefined;
}
