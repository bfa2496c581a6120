/** Prices that processes decide on: special ones of single limits, and labels that customers get by approval. */
import { gradeOf, returnOnEquity } from '@backend/business/credit/returnOnEquity';
import { notify } from '@backend/home/notices';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { type Title, text } from '@backend/server/texts';
import { releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened, ProcessEnd, ProcessStart, Sent, UnitOfStation } from '@backend/workflow/definition';
import { EngineFailure, REOPEN, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { isMatch } from 'lodash-es';
import { IN_FORCE, OVER, PRICED_ONCE, type PriceLabel } from '@/business/prices/records';
import { isForCeo, labelFor, type Standard, standardOf } from '@/business/prices/standards';
import type { FormValues } from '@/core/documents/types';
import { addAmounts, formatAmount, multiply, roundTo } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';

const NO_SPECIAL_PRICE = text([
  '只有第三方非循环额度保理的定价额度可以申请特殊价格',
  'Only priced limits for third-party factoring that does not revolve can get a special price',
]);
const UNDER_WAY = text(['该额度已有特殊价格正在审批', 'A special price of this limit is being approved already']);
const NO_LABEL = text([
  '该数据未分配定价标签，发起失败！',
  'There is no pricing label for this customer, so nothing was started!',
]);
const OTHER_PRICE = text([
  '所选定价不适用于该额度，请重新选择',
  'The chosen price is not for this limit, please choose another one',
]);

const SPECIAL_PRICES = 'pricing_special_apply';
export const ASSIGNMENTS = 'allocation_price_Tab';
const PRICED_LIMIT = '0';

/** The label in force that is the standard for a customer: the last one, if there are several. */
export function labelOf(store: Store, custId: unknown): Stored | undefined {
  const customer = store.find('customer_basic_info_res', String(custId ?? ''));
  if (!customer) return undefined;
  const wanted = { ...labelFor(customer.content.formData), state: IN_FORCE };
  return store.all('price_label').findLast(({ content }) => isMatch(content.formData, wanted));
}

const standardFor = (store: Store, custId: unknown): Standard =>
  standardOf(labelOf(store, custId)?.content.formData as PriceLabel | undefined);

/** A special price is for a limit in force whose receivables are bought without recourse. */
export function beginSpecialPrice({ definitionId, store, user, context }: ProcessStart): ContextFacts {
  const limit = store.find('limit_credit_info_res', String(context.limitId ?? ''));
  if (!limit) throw new EngineFailure('请选择已批准的额度');
  const { custId, custName, limitCode, limitType, businessType, forfaitingAmount } = limit.content.formData;
  demandTheirs({ store, user }, custId, custName);
  if (limitType !== PRICED_LIMIT || ![businessType].flat().includes(PRICED_ONCE)) {
    throw new EngineFailure(NO_SPECIAL_PRICE);
  }
  const isSame = ({ content }: Stored) => content.flowDefId === definitionId && content.formData.limitId === limit.id;
  if (runningRecords(store).some(isSame)) throw new EngineFailure(UNDER_WAY);
  const about = { custId, limitId: limit.id, limitCode, forfaitingAmount };
  const draft = { schemaUniqueCode: 'specialPriceApply', content: { formData: about } };
  const { id } = save(store, SPECIAL_PRICES, draft, user.id);
  const report = store.all('limit_credit_report').find(({ content }) => content.formData.limitId === limit.id);
  return { custId, custName, limitId: limit.id, limitCode, CAId: report?.createdUserId, specialPriceApplyId: id };
}

/** Whether the price is that of its quotation, and earns what the pricing engine says. */
function isComputed(store: Store, { pricingUniqueId, custId, annualInterestRate, xirr, roe }: FormValues): boolean {
  const quotation = store.find(releasedOf('quotation_collection'), String(pricingUniqueId ?? ''))?.content.formData;
  const earned = returnOnEquity(annualInterestRate, gradeOf(store, custId));
  return (
    quotation?.annualInterestRate === annualInterestRate &&
    quotation?.xirr === xirr &&
    earned !== undefined &&
    multiply(earned, 100) === roundTo(roe)
  );
}

/** Whoever decides reads what the price earns: the return that was computed, not one that somebody sent. */
export const isEarned: NonNullable<UnitOfStation['holds']> = (store, { specialPriceApplyId }) =>
  isComputed(store, store.find(SPECIAL_PRICES, String(specialPriceApplyId ?? ''))?.content.formData ?? {});

/** A price is for as much as the limit has for factoring. */
function amountsOf(store: Store, { specialPriceApplyId, limitId }: ContextFacts) {
  const application = store.find(SPECIAL_PRICES, String(specialPriceApplyId ?? ''));
  const limit = store.find(releasedOf('limit_credit_info'), String(limitId ?? ''));
  const [asked, now] = [application, limit].map((one) => addAmounts(one?.content.formData.forfaitingAmount));
  return { application, asked, now };
}

/** Whoever applies goes on with the limit as it is by now, and chooses a quotation for that. */
export function renewAmount({ store, context, user }: Opened): void {
  const { application, asked, now } = amountsOf(store, context);
  if (!application || asked === now) return;
  save(store, SPECIAL_PRICES, withFields(application, { forfaitingAmount: now, _isValidate: false }), user.id);
}

export function demandSameAmount({ store, context }: Demanded): void {
  const { asked, now } = amountsOf(store, context);
  if (asked === now) return;
  const [before, after] = [asked, now].map((amount) => formatAmount(amount));
  const fault: Title = [
    `该额度的保理额度已由${before}变为${after}`,
    `The factoring part of the limit has changed from ${before} to ${after}`,
  ];
  throw new Unfit(fault, REOPEN);
}

/** A finished case shows by which standard it was decided. */
export function keepStandard({ store, context, user }: Sent): void {
  const application = store.find(SPECIAL_PRICES, String(context.specialPriceApplyId ?? ''));
  const standard = standardFor(store, context.custId);
  if (application) save(store, SPECIAL_PRICES, withFields(application, { standard }), user.id);
}

/** Who decides follows from the application as it is stored, whatever its page says. */
export function specialPriceFacts(store: Store, { specialPriceApplyId, custId }: ContextFacts): ContextFacts {
  const application = store.find(SPECIAL_PRICES, String(specialPriceApplyId ?? ''))?.content.formData;
  const isStandard =
    application && isComputed(store, application) && !isForCeo(application, standardFor(store, custId));
  return { toCEO: isStandard ? '0' : '1' };
}

/** The analyst of the limit hears of its price once, when nobody has to approve it any more. */
export function settleSpecialPrice({ outcome, context, record, store, now }: ProcessEnd): void {
  if (outcome !== 'approved' || !context.CAId) return;
  const texts = ['特殊价格已审批通过，请核实！', 'Special price has been approved，please check！'] as const;
  const [title, enTitle] = texts;
  const notice = { receivers: [String(context.CAId)], title, enTitle, content: title, enContent: enTitle };
  notify(store, notice, { by: record.alteredUserId ?? '', at: now });
}

/** A customer may get a price of its own in place of the label. */
export function beginAssignment({ store, user, context }: ProcessStart): ContextFacts {
  const customer = store.find('customer_basic_info_res', String(context.custId ?? ''));
  if (!customer) throw new EngineFailure('请选择客户');
  const { custId: custCode, custName, custEnglishName, custProperty, businessUnit } = customer.content.formData;
  demandTheirs({ store, user }, customer.id, custName);
  const label = labelOf(store, customer.id);
  if (!label) throw new EngineFailure(NO_LABEL);
  const { labelName, standardAIR, standardXIRR } = label.content.formData;
  const formData = {
    custId: customer.id,
    custName,
    custCode,
    custProperty,
    segment: businessUnit,
    businessType: ['0', '1'],
    labelId: label.id,
    labelName,
    annualinterestrate: standardAIR,
    xirr: standardXIRR,
  };
  const { id } = save(store, ASSIGNMENTS, { schemaUniqueCode: 'assignLabelsTabulate', content: { formData } }, user.id);
  return { custId: customer.id, custCode, custName, custEnName: custEnglishName, assignmentId: id, labelId: label.id };
}

/** The newest assignment of a customer is the one in force. */
export function settleAssignment({ outcome, context, record, store }: ProcessEnd): void {
  const approved = store.find(ASSIGNMENTS, String(context.assignmentId ?? ''));
  if (outcome !== 'approved' || !approved) return;
  const { custId } = approved.content.formData;
  for (const one of store.all(ASSIGNMENTS)) {
    const { formData } = one.content;
    if (custId && formData.custId === custId && formData.state === IN_FORCE) {
      save(store, ASSIGNMENTS, withFields(one, { state: OVER }), record.createdUserId);
    }
  }
  save(store, ASSIGNMENTS, withFields(approved, { state: IN_FORCE }), record.createdUserId);
}

/** A drawdown is priced by what its limit or its customer has now. */
export function checkPrice(store: Store, { PricingLabel, limitId, custId }: FormValues): void {
  if (!PricingLabel) return;
  const fieldsIn = (collection: string) => store.find(collection, String(PricingLabel))?.content.formData;
  const assigned = fieldsIn(ASSIGNMENTS);
  const limit = store.find(releasedOf('limit_credit_info'), String(limitId))?.content.formData;
  const isTheirs =
    (assigned?.state === IN_FORCE && assigned.custId === custId) ||
    fieldsIn(releasedOf(SPECIAL_PRICES))?.limitId === limitId ||
    limit?.pricingUniqueId === PricingLabel;
  if (!isTheirs) throw new EngineFailure(OTHER_PRICE);
}
