/** Which quotations a limit, or its amendment, can have. */
import { businessDate } from '@/core/clock';
import { addMonths } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { type BusinessDocument, released, strict, where } from '@/core/documents';
import { formatAmount, readAmount } from '@/core/money';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { guardPicks } from '@/lists/columnHelpers';
import type { WrapColumns } from '@/lists/contract';
import { type Limit, PRICED } from '../records';

export interface Quotation {
  minPeriod?: number;
  maxPeriod?: number;
  leasePeriod?: number;
  selledReceivables?: number;
  startDate?: string;
}

export interface Priced extends Limit {
  /** Amendments name the limit that they change … */
  limitCreditUniqueId?: string;
  /** … and what its factoring part becomes; nothing when that stays. */
  forfaitingAmountAfter?: number;
  /** Applications for a special price name the limit that they are for. */
  limitId?: string;
}

type Refusal = readonly [chinese: string, english: string];

/** Amounts of amendments are computed. */
const NOISE = 1e-7;

/** The chosen quotation was made for the amounts of its limit, which may have changed since. */
export async function chosenQuotationObstacle(limit: Priced): Promise<Refusal | undefined> {
  if (limit.limitType !== PRICED || !limit.pricingUniqueId) return undefined;
  const [chosen] = await strict.getDocumentsByCondition<BusinessDocument<Quotation>>({
    payLoad: { ...released(QUOTATIONS), searchFactors: where({ uniqueId: limit.pricingUniqueId }) },
  });
  return chosen && figuresObstacle(chosen.content.formData, limit);
}

const QUOTATIONS = { collectionName: 'quotation_collection', serviceName: 'rent' };

function figuresObstacle(quotation: Quotation, limit: Priced): Refusal | undefined {
  const isAmendment = Boolean(limit.limitCreditUniqueId);
  const [shortest = -1, term = -1, longest = -1] = [
    quotation.minPeriod,
    quotation.leasePeriod,
    quotation.maxPeriod,
  ].map((period) => Number(period) || -1);
  if (term < shortest || term > longest) {
    return [
      '所选报价不符合Schema的控制（不在期限范围内）',
      'The term of the quotation is outside of its price structure',
    ];
  }
  const after = readAmount(limit.forfaitingAmountAfter);
  const factored = isAmendment && after > 0 ? after : readAmount(limit.forfaitingAmount);
  const sold = readAmount(quotation.selledReceivables);
  if (Math.abs(sold - factored) > (isAmendment ? NOISE : 0)) {
    const amounts = [sold, factored].map((amount) => formatAmount(amount));
    return [
      `转让的应收账款和保理额度不一致，请重新选择报价：报价为${amounts[0]}，额度为${amounts[1]}`,
      `The receivables of the quotation, ${amounts[0]}, differ from the factoring part of the limit, ${amounts[1]}. Please choose another quotation`,
    ];
  }
  return undefined;
}

/** `isChosen`: it was chosen earlier, and has to be chosen again once it is right. */
export async function quotationObstacle(
  quotation: Quotation,
  limit: Priced,
  isChosen = false,
): Promise<Refusal | undefined> {
  const refusal = figuresObstacle(quotation, limit);
  if (refusal) return refusal;
  const isAmendment = Boolean(limit.limitCreditUniqueId);
  const today = businessDate();
  const rule = await strict.getDocumentBySqlCode<BusinessDocument<{ startDate?: number | string }>>(
    storedQuery(RULES, 'limitBasicInfo-retpayDateDocument', { currentDate: today }),
  );
  const day = (await ownValueDay(limit, today)) ?? Number(rule?.content?.formData.startDate);
  if (!day) return ['不存在生效的起息日参数！', 'No rule for value dates is in force!'];
  const valueDate = valueDateOf(today, day);
  const { startDate } = quotation;
  const isDated = isAmendment || Boolean(limit.limitId);
  if (!isDated || (startDate && dayjs(startDate).format('YYYY-MM-DD') === valueDate)) return undefined;
  const [again, againInEnglish] = isChosen ? [',并重新维护报价', ' and choose it again'] : ['', ''];
  return [
    `请更新报价中起息日为[${valueDate}]${again}`,
    `Please change the value date of the quotation to [${valueDate}]${againInEnglish}`,
  ];
}

/** Whether a quotation can be picked; the user is told why it can't. */
export async function fitsLimit(quotation: Quotation, limit: Priced): Promise<boolean> {
  try {
    const refusal = await quotationObstacle(quotation, limit);
    if (refusal) message.warning(trStr(...refusal));
    return !refusal;
  } catch (error) {
    tellFailure(error);
    return false;
  }
}

/** Guards the picks of a list of quotations. */
export const guardQuotations = (limit: () => Priced): WrapColumns =>
  guardPicks((row) => fitsLimit({ ...row, ...row.content?.formData } as Quotation, limit()));

const RULES = { collectionName: 'first_repay_reference', serviceName: 'credit' };

const ADJUSTMENTS = { collectionName: 'startDate_adjustment', serviceName: 'contract' };

/** The day of the month from which interest runs for this customer alone. */
async function ownValueDay({ custId }: Priced, today: string): Promise<number | undefined> {
  if (!custId) return undefined;
  const adjusted = await strict.getDocuments<BusinessDocument<{ startDate?: number; effectDate?: string }>>({
    ...ADJUSTMENTS,
    condition: { custId, state: '1' },
  });
  const inForce = adjusted.find(({ content }) => String(content.formData.effectDate) <= today);
  return inForce && Number(inForce.content.formData.startDate);
}

/** The next such day of a month, today included; the last one of a month that is shorter. */
export function valueDateOf(today: string, day: number): string {
  const date = dayjs(today);
  const inMonth = date.date(Math.min(day, date.daysInMonth())).format('YYYY-MM-DD');
  return date.date() > day ? addMonths(inMonth, 1) : inMonth;
}
