/**
 * Applications to let a customer off a part of the debt, or to write it off. Finance posts them: one call of the server lowers
 * what is owed and books it.
 */
import { map } from 'lodash-es';
import type { Guarantee } from '@/business/credit/records';
import type { FormValues } from '@/core/documents';
import { type Amount, compareAmounts, formatAmount, readAmount } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';

export const WAIVERS = { collectionName: 'waive_write_off_info', serviceName: 'archive' } as const;

/** "0" and "1" waive, "2" writes off, "3" waives what was written off. */
export const APPLY_TYPE = { waiver: '0', settlement: '1', writeOff: '2', afterWriteOff: '3' } as const;

/** How far its posting has come (`entryStatus`). */
export const ENTRY = { open: '0', applied: '1', returned: '2', posted: '3' } as const;

/** The money of the settlement is there (`applyStatus`). */
const RECEIVED = '2';
/** From then on the estimates stay. */
const BEGUN: readonly unknown[] = ['1', RECEIVED, '3'];

export interface Activation extends FormValues {
  activationUniqueId?: string;
  select?: boolean;
  limitId?: string;
  actualWaiveAmt?: number | string;
  actualWriteOffAmt?: number | string;
  /** "1": receipts are claimed for it that weren't booked when it was posted. */
  isVerficaAmt?: string;
}

export interface Waiver {
  custId?: string;
  custName?: string;
  applyType?: string;
  applyStatus?: string;
  entryStatus?: string;
  activationInfo?: Activation[];
  guaranteeInfo?: (Guarantee & { select?: boolean })[];
  estimateWaiveAmt?: Amount;
  estimateWriteOffAmt?: Amount;
  actualWaiveAmt?: Amount;
  actualWriteOffAmt?: Amount;
  backReason?: string;
  /** Who has asked for the posting. */
  appliedBy?: string;
  postedDate?: string;
}

declare module '@/core/documents' {
  interface Records {
    waive_write_off_info: Waiver;
  }
}
declare module '@/engine/handed' {
  interface Handed {
    WaiveAndWriteOffInfo: 'saveBtnShow' | 'wrapColumns' | 'isEditEstimate';
  }
}

export const isChosen = ({ select }: { select?: unknown }): boolean => select === true;

const isAnyChosen = (rows: Waiver['activationInfo'] | Waiver['guaranteeInfo']): boolean =>
  listIn<{ select?: unknown }>(rows).some(isChosen);

/** Not handed in for posting, or returned. */
export const isEditable = ({ entryStatus }: Waiver): boolean =>
  !entryStatus || entryStatus === ENTRY.open || entryStatus === ENTRY.returned;

export const ESTIMATES = ['estimateWaiveAmt', 'estimateWriteOffAmt'] as const;

/** What was forgotten can still be entered. */
export const areEstimatesOpen = (waiver: Waiver): boolean =>
  !BEGUN.includes(waiver.applyStatus) || ESTIMATES.every((name) => isEmptyValue(waiver[name]));

type Fault = readonly [chinese: string, english: string];

export function faultOfChoice({ applyType, applyStatus, activationInfo, guaranteeInfo }: Waiver) {
  const faults: [boolean, Fault][] = [
    [!isAnyChosen(activationInfo), ['请选择Activation信息', 'Please choose the activations']],
    [
      applyType === APPLY_TYPE.settlement && !isAnyChosen(guaranteeInfo),
      ['请选择担保信息', 'Please choose the guarantees'],
    ],
    [applyStatus !== RECEIVED, ['请修改申请状态为已收款', 'Please change the state to “money received”']],
  ];
  return faults.find(([is]) => is)?.[1];
}

/** Both estimates are upper limits: more isn't waived, nor written off. */
export function faultOfEstimate(waiver: Waiver): Fault | undefined {
  const { applyType, estimateWaiveAmt, estimateWriteOffAmt, actualWaiveAmt, actualWriteOffAmt } = waiver;
  if (applyType === APPLY_TYPE.writeOff) {
    if (isEmptyValue(estimateWriteOffAmt)) return ['请输入预计冲销金额', 'Please enter the estimated write-off'];
    return compareAmounts(estimateWriteOffAmt, actualWriteOffAmt) < 0
      ? ['实际冲销金额大于预计冲销金额，请检查', 'More would be written off than was estimated, please check']
      : undefined;
  }
  if (applyType === APPLY_TYPE.afterWriteOff) return undefined;
  if (isEmptyValue(estimateWaiveAmt)) return ['请输入预计减免金额', 'Please enter the estimated waiver'];
  return compareAmounts(estimateWaiveAmt, actualWaiveAmt) < 0
    ? ['实际减免金额大于预计减免金额，请检查', 'More would be waived than was estimated, please check']
    : undefined;
}

const NOTHING = 0.001;

export interface Rest {
  totalMarginRemain?: Amount;
  totalUnfunding?: Amount;
}

/** What a customer has left with the firm is used, or given up, before it lets anything go. */
export function faultOfRest({ totalMarginRemain, totalUnfunding }: Rest): Fault | undefined {
  const [deposit, unpaid] = [totalMarginRemain, totalUnfunding].map(formatAmount);
  const left = [
    {
      amount: totalMarginRemain,
      chinese: `保证金${deposit}，由财务部抵扣`,
      english: `deposit of ${deposit}, for finance to deduct`,
    },
    { amount: totalUnfunding, chinese: `尚未融资${unpaid}`, english: `not paid out: ${unpaid}` },
  ].filter(({ amount }) => Math.abs(readAmount(amount)) > NOTHING);
  if (!left.length) return undefined;
  const [chinese, english] = [map(left, 'chinese').join('；'), map(left, 'english').join('; ')];
  return [
    `当前客户向下保证金或尚未融资部分余额不为0，请通知OP进行处理（${chinese}）`,
    `The customer still has a deposit, or something that isn’t paid out: please tell operations (${english})`,
  ];
}
