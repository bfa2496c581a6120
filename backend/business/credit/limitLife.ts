/**
 * What becomes of credit limits in their processes. A process on existing limits takes them into its hands when it begins:
 * it makes an application, and the working copies of the limits belong to that until the process ends. Then all of it is
 * released, or the limits are again what they were before.
 */

import { approveRating, RATINGS } from '@backend/business/ratings/ratingLife';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import type { Title } from '@backend/server/texts';
import { allBy } from '@backend/store/finding';
import { publish, release, releasedOf, restore, save, withFields } from '@backend/store/versions';
import type { Opened, ProcessEnd, ProcessStart, Sent, UnitOfStation } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { nameRunning } from '@backend/workflow/people';
import { runningRecords } from '@backend/workflow/records';
import { said } from '@backend/workflow/said';
import dayjs from 'dayjs';
import { isEqual, pick, uniq } from 'lodash-es';
import {
  AMENDED_KINDS,
  type Amendment,
  amendedTerms,
  FLOW,
  type Guarantee,
  type Limit,
  QUOTATION,
  ROE,
  ROE0,
  roeFieldsOf,
  TERMS,
} from '@/business/credit/records';
import { isRequested } from '@/business/credit/reporting/records';
import { addAmounts, isPayable, sameAmount, subtractAmounts, sumOf } from '@/core/money';
import { idsIn, isEmptyValue } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { amountsOf, loweredBelowUse, servesFactoring } from './limitParts';
import { changedTo, tellOfReliefs } from './reliefs';
import { CALCULATIONS } from './roeCalculations';
import { staysEnded } from './validity';

export const LIMITS = 'limit_credit_info';
const APPLICATIONS = 'limit_credit_apply';
const AMENDMENTS = 'limit_amend_info';
export const REQUESTS = 'limit_credit_request';
export const REPORTS = 'limit_credit_report';
const FILES = 'webfs_file';
/** What is written for an application, and released with it. */
const ANALYSES = 'limit_analysis_info';
const PAPERS = [ANALYSES, 'documentList_list_info', 'document_attached'];

const PROCESSES: readonly unknown[] = Object.values(FLOW);

export const isOnLimits = (flowDefId: unknown): boolean => PROCESSES.includes(flowDefId);

type Fields = Record<string, unknown>;
const fieldsOf = (document: Stored): Fields => document.content.formData;

const byApplication = allBy((document) => fieldsOf(document).applyId);

export const ofApplication = (store: Store, collection: string, applyId: unknown): Stored[] =>
  byApplication(store.all(collection), applyId).toSorted((one, other) =>
    (one.createdTime ?? '').localeCompare(other.createdTime ?? ''),
  );

/** Searches find an id in a list, too. */
const ofLimits = (records: readonly Stored[], applyId: unknown): Stored[] =>
  idsIn(applyId)
    .flatMap((id) => byApplication(records, id))
    .filter(({ content }) => isOnLimits(content.flowDefId));

/** The processes on limits that an application is in just now. */
export const runningFlowsOf = (store: Store, applyId: unknown): Stored[] => ofLimits(runningRecords(store), applyId);

/** The same, or else those that have ended. */
export function flowsOf(store: Store, applyId: unknown): Stored[] {
  const running = runningFlowsOf(store, applyId);
  return running.length ? running : ofLimits(store.all('flow_business_record'), applyId);
}

/** Takes the chosen limits into a new application. `limitIds` of the context names them; nobody else may have them. */
export function takeLimits({ context, store, user, definitionId }: ProcessStart): ContextFacts {
  const ids = uniq(idsIn(context.limitIds ?? context.limitId));
  const limits = ids.map((id) => {
    const limit = store.find(LIMITS, id);
    if (!limit || !store.find(releasedOf(LIMITS), id)) throw new EngineFailure('请选择已批准的额度');
    const { custId, custName, applyId } = fieldsOf(limit);
    demandTheirs({ store, user }, custId, custName);
    const [running] = runningFlowsOf(store, applyId);
    if (running) {
      const english = englishNameOf(store, custId) || custName;
      const [process, enProcess] = nameRunning(store, running);
      throw new EngineFailure([
        `${custName}的额度正在审批流程中：${process}`,
        `A limit of ${english} is in an approval already: ${enProcess}`,
      ]);
    }
    return limit;
  });
  const [first] = limits;
  if (!first) throw new EngineFailure(['请先勾选额度！', 'Please tick a limit first!']);
  const { custId, custName, custEnglishName, limitType } = fieldsOf(first);
  const known = { custId, custName, custEnName: custEnglishName, limitType, primaryMG: user.id, limitId: first.id };
  const formData = { ...known, limitIds: ids, _isValidate: true };
  const isAmendment = definitionId === FLOW.amendment;
  const schemaUniqueCode = isAmendment ? 'limitCorrectApplyForApp' : 'limitApply';
  const draft = save(store, APPLICATIONS, { schemaUniqueCode, content: { formData } }, user.id);
  const application = publish(store, APPLICATIONS, draft, user.id);
  for (const limit of limits) {
    if (isAmendment) amend(store, limit, application.id, user.id);
    // Each limit of an addition or a review is to be looked at.
    const before =
      definitionId === FLOW.addition
        ? { totalLimitAmountLast: sizeOf(limit), applyLimitAmountAdd: 0, applyLimitAmount: 0 }
        : { totalLimitAmountLast: undefined, applyLimitAmountAdd: undefined };
    const fields = { applyId: application.id, ...before, ...(!isAmendment && { _isValidate: false }) };
    save(store, LIMITS, withFields(limit, fields), user.id);
  }
  if (definitionId !== FLOW.review) reopenWritten(store, { limits, applyId: application.id, by: user.id });
  return { ...known, applyId: application.id };
}

/** Requests and reports are written on limits: they stay with them, whichever application has them. */
const writtenOn = (store: Store, collection: string, limits: readonly Stored[]): Stored[] =>
  store.all(collection).filter((document) => limits.some(({ uniqueId }) => uniqueId === fieldsOf(document).limitId));

/** The same on the limits of an application. */
export const writtenFor = (store: Store, collection: string, applyId: unknown): Stored[] =>
  applyId ? writtenOn(store, collection, ofApplication(store, LIMITS, applyId)) : [];

/** Additions and amendments go on with what was written before, which is to be looked at again. */
function reopenWritten(
  store: Store,
  { limits, applyId, by }: { limits: readonly Stored[]; applyId: string; by: string },
): void {
  for (const request of writtenOn(store, REQUESTS, limits)) {
    save(store, REQUESTS, withFields(request, { applyId, _isValidate: false }), by);
  }
  for (const report of writtenOn(store, REPORTS, limits)) {
    save(store, REPORTS, withFields(report, { reGetValues: true, _isValidate: false }), by);
  }
}

function settleWritten(store: Store, limits: readonly Stored[], isApproved: boolean): void {
  for (const collection of [REQUESTS, REPORTS]) {
    for (const document of writtenOn(store, collection, limits)) {
      const before = store.find(releasedOf(collection), document.id);
      if (isApproved) publish(store, collection, document);
      else if (before && document.status !== 'RELEASE') restore(store, collection, before);
    }
  }
}

/** Files that belong to a process as a whole. */
export const OF_PROCESS = 'flowCatalog';

/** Later readers get the documents as they were approved, of either kind the newest. */
function fileApproved(store: Store, applyId: unknown): void {
  for (const directory of ['request', 'report']) {
    const newest = store
      .all(FILES)
      .filter((file) => fieldsOf(file).uniqueId === applyId && fieldsOf(file).directoryId === directory)
      .sort((one, other) => (one.alteredTime ?? '').localeCompare(other.alteredTime ?? ''))
      .at(-1);
    if (newest) store.put(FILES, withFields(newest, { catalogId: OF_PROCESS }));
  }
}

/** An amendment holds what the limit will be, and says what it was. */
function amend(store: Store, limit: Stored, applyId: string, by: string): void {
  const { custId, custName, custEnglishName, limitCode, limitType, businessType } = fieldsOf(limit);
  const { totalLimitAmount, guarantees = [], forfaitingAmount = 0, leasingAmount = 0 } = fieldsOf(limit);
  const formData = {
    applyId,
    custId,
    custName,
    custEnglishName,
    limitCode,
    limitType,
    businessType,
    limitCreditUniqueId: limit.uniqueId,
    limitCreditCommitId: limit.commitId,
    totalLimitAmountBefore: totalLimitAmount,
    totalLimitAmountAfter: totalLimitAmount,
    guaranteesBefore: guarantees,
    guaranteesAfter: guarantees,
    forfaitingAmount,
    forfaitingAmountAfter: forfaitingAmount,
    leasingAmount,
    leasingAmountAfter: leasingAmount,
    ...pick(fieldsOf(limit), [...QUOTATION, ...TERMS]),
    limitEndDateBefore: fieldsOf(limit).limitEndDate,
    limitIncrease: [],
    _isValidate: false,
  };
  save(store, AMENDMENTS, { schemaUniqueCode: 'limitAmendInfo', content: { formData } }, by);
}

/** The limit as an amendment makes it. */
function amended(limit: Stored, amendment: Stored): Fields {
  const before = fieldsOf(limit);
  const { totalLimitAmountAfter, forfaitingAmountAfter, leasingAmountAfter, ...after } = fieldsOf(amendment);
  const forfaitingAmount = forfaitingAmountAfter ?? before.forfaitingAmount;
  const priced = QUOTATION.filter((name) => after[name] !== undefined && after[name] !== null);
  const earned = Object.entries(roeFieldsOf(after as Amendment)).map(([name, kept]) => [
    name,
    after[kept] ?? after[name],
  ]);
  const totalLimitAmount = totalLimitAmountAfter ?? before.totalLimitAmount;
  const raisedBy = subtractAmounts(totalLimitAmount, before.totalLimitAmount);
  return {
    ...amendedTerms(after as Amendment),
    totalLimitAmount,
    ...(raisedBy > 0 && { applyLimitAmount: raisedBy }),
    guarantees: securityAfter(limit, amendment),
    forfaitingAmount,
    leasingAmount: leasingAmountAfter ?? before.leasingAmount,
    ...Object.fromEntries([...priced.map((name) => [name, after[name]]), ...earned]),
  };
}

function securityAfter({ content }: Stored, amendment: Stored): readonly Guarantee[] | undefined {
  const { guarantees: now } = content.formData as Limit;
  const { guaranteesBefore, guaranteesAfter } = amendment.content.formData as Amendment;
  return guaranteesAfter ? changedTo({ before: guaranteesBefore ?? now, asked: guaranteesAfter, now }) : now;
}

/** Whoever works on an amendment, or decides on it, sees who stands in for its limit by now. */
export function renewAmendments({ store, context: { applyId }, user }: Opened): void {
  const limits = ofApplication(store, LIMITS, applyId);
  for (const amendment of ofApplication(store, AMENDMENTS, applyId)) {
    const limit = limits.find(({ uniqueId }) => uniqueId === fieldsOf(amendment).limitCreditUniqueId);
    const guaranteesBefore = limit && (fieldsOf(limit).guarantees ?? []);
    if (!limit || isEqual(guaranteesBefore, fieldsOf(amendment).guaranteesBefore)) continue;
    const fields = { guaranteesBefore, guaranteesAfter: securityAfter(limit, amendment) };
    save(store, AMENDMENTS, withFields(amendment, fields), user.id);
  }
}

/** The limits as an application leaves them. */
function limitsAfter(store: Store, applyId: unknown): Stored[] {
  const amendments = ofApplication(store, AMENDMENTS, applyId);
  return ofApplication(store, LIMITS, applyId).map((limit) => {
    const amendment = amendments.find((one) => fieldsOf(one).limitCreditUniqueId === limit.uniqueId);
    return amendment ? withFields(limit, amended(limit, amendment)) : limit;
  });
}

/** The parts of a limit may say more than its total, and no limit makes up for another one. */
function sizeOf(limit: Stored): number {
  const { totalLimitAmount, forfaitingAmount, leasingAmount } = fieldsOf(limit);
  return Math.max(0, addAmounts(totalLimitAmount), addAmounts(forfaitingAmount, leasingAmount));
}

const inForce = (store: Store, limit: Stored): number => {
  const released = store.find(releasedOf(LIMITS), limit.id);
  return released ? sizeOf(released) : 0;
};

/** How much is asked for, and how much of it is there already. */
export function amountsAskedFor(store: Store, { applyId }: ContextFacts): [asked: number, inForce: number] {
  const limits = applyId ? limitsAfter(store, applyId) : [];
  return [sumOf(limits, sizeOf), sumOf(limits, (limit) => inForce(store, limit))];
}

/** By this an application finds those who may grant it. */
export function askedFor(store: Store, { applyId }: ContextFacts): ContextFacts {
  if (!applyId) return {};
  const limits = limitsAfter(store, applyId);
  const isRaised = limits.some((limit) => sizeOf(limit) > inForce(store, limit));
  const application = store.find(APPLICATIONS, String(applyId));
  const changes = application && fieldsOf(application).creditConditionChanges;
  return {
    totalCreditAmount: sumOf(limits, sizeOf),
    isRaised,
    flowEnd: !(Array.isArray(changes) && changes.length),
  };
}

interface Parties {
  guarantees?: readonly { guarantorId?: string; guaranteeType?: string }[];
  shareCustomers?: readonly { custId?: string }[];
}

type Holds = NonNullable<UnitOfStation['holds']>;

/** Limits, or amendments, are looked at one by one: each change opens the page of them all again. */
const allComplete =
  (collection: string): Holds =>
  (store, { applyId }) => {
    const own = ofApplication(store, collection, applyId);
    return own.length > 0 && own.every((one) => Number(fieldsOf(one)._isValidate));
  };
export const areLimitsComplete = allComplete(LIMITS);
export const isAnalysed = allComplete(ANALYSES);
export const isReviewed = allComplete('limit_annual_review');

const chosenIn =
  (collection: string, isMade: (choice: Record<string, unknown>) => boolean): Holds =>
  (store, { applyId }) =>
    ofApplication(store, collection, applyId).some((one) => isMade(fieldsOf(one)));
/** Who hands in documents; where an addition brings nobody new, it was saved that there is nobody to choose. */
export const isChosenWhoHandsIn = chosenIn('limit_annual_choose', () => true);
const hasPosts = ({ approvePosts }: Record<string, unknown>) =>
  ((approvePosts ?? []) as readonly { choosed?: boolean }[]).some(({ choosed }) => choosed);
/** Each amount has its own approvers. */
export const areApproversChosen: Holds = (store, context, at) => {
  const [asked] = amountsAskedFor(store, context);
  const isMade = (choice: Fields) => hasPosts(choice) && addAmounts(choice.totalCreditAmount) === asked;
  return chosenIn('limit_credit_approvePost', isMade)(store, context, at);
};
export const arePostsChosen = chosenIn('limit_annual_approvePost', hasPosts);

const kindsIn = (document: Stored | undefined) =>
  AMENDED_KINDS.map((kind) => idsIn(document && fieldsOf(document)[kind]).toSorted());

/** The application may name other changes than those with which its amendments were filled in. */
export const areAmendmentsComplete: Holds = (store, context, at) => {
  const named = kindsIn(store.find(APPLICATIONS, String(context.applyId)));
  return (
    allComplete(AMENDMENTS)(store, context, at) &&
    ofApplication(store, AMENDMENTS, context.applyId).every((one) => isEqual(kindsIn(one), named))
  );
};

/** Each limit has its request, which says what is asked for now, on all of them. */
export const areRequested: Holds = (store, context) => {
  const limits = ofApplication(store, LIMITS, context.applyId);
  const requests = writtenOn(store, REQUESTS, limits);
  return limits.every((limit) => {
    const request = requests.find((one) => fieldsOf(one).limitId === limit.uniqueId);
    return isRequested(fieldsOf(limit), request && fieldsOf(request), { ...context, limits: limits.map(fieldsOf) });
  });
};

/** What is decided on has been reported: each limit has a complete report, with the figures of this application. */
export const areReported: Holds = (store, { applyId }) => {
  const limits = ofApplication(store, LIMITS, applyId);
  const reports = writtenOn(store, REPORTS, limits).map(fieldsOf);
  return limits.every((limit) =>
    reports.some(
      ({ limitId, _isValidate, reGetValues }) => limitId === limit.uniqueId && Number(_isValidate) && !reGetValues,
    ),
  );
};

/** What follows from the rest, and is computed anew whenever an application is sent on. */
const EARNED = [...Object.values(ROE), ...Object.values(ROE0)];

/** The limits as the application wants them, with all that is said of them. */
export const appliedFor = (store: Store, { applyId }: ContextFacts): string =>
  JSON.stringify(limitsAfter(store, applyId).map((limit) => said(fieldsOf(limit), EARNED)));

/** Who gets how much, and who stands in for it. */
export const granted = (store: Store, { applyId }: ContextFacts): string =>
  JSON.stringify(
    limitsAfter(store, applyId).map((limit) => {
      const fields = fieldsOf(limit);
      const { guarantees, shareCustomers } = fields as Parties;
      return [
        fields.custId,
        ...['totalLimitAmount', 'forfaitingAmount', 'leasingAmount'].map((name) => addAmounts(fields[name])),
        ...['limitEndDate', 'creditor'].map((name) => fields[name]),
        ...(shareCustomers ?? []).map(({ custId }) => custId),
        ...(guarantees ?? []).map(({ guarantorId, guaranteeType }) => [guarantorId, guaranteeType]),
      ];
    }),
  );

/** What is left of a limit that comes into force. Drawdowns alone say what is used, whatever was typed meanwhile. */
function usageOf(store: Store, limit: Stored): Limit {
  const released = store.find(releasedOf(LIMITS), limit.id);
  const before: Limit = released ? fieldsOf(released) : {};
  const { usedAmount = 0, forfaitingUsedAmount = 0 } = before;
  const after: Limit = { ...fieldsOf(limit), usedAmount, forfaitingUsedAmount };
  const leasingAmount = servesFactoring(after) ? leasingPartOf(after, before) : after.leasingAmount;
  return { usedAmount, leasingAmount, ...amountsOf(store, limit.id, { ...after, leasingAmount }) };
}

/** Whoever gives factoring less than the whole leaves the rest to the other part. A part that nobody has touched grows with its limit. */
function leasingPartOf(
  { totalLimitAmount, forfaitingAmount, leasingAmount }: Limit,
  before: Limit,
): number | undefined {
  const part = addAmounts(forfaitingAmount);
  const isGiven = part > 0 && part !== addAmounts(before.forfaitingAmount);
  return isGiven && !addAmounts(leasingAmount) ? subtractAmounts(totalLimitAmount, part) : leasingAmount;
}

/** What whoever decides on limits has to know besides: why nothing could be drawn on them afterwards. */
export function remarksOnUse(store: Store, { applyId }: ContextFacts, now: Date): Title[] {
  if (!runningFlowsOf(store, applyId).length) return [];
  return limitsAfter(store, applyId)
    .map((limit): Limit => ({ ...fieldsOf(limit), ...usageOf(store, limit) }))
    .flatMap((limit) => [loweredBelowUse(limit), staysEnded(limit, now)])
    .filter((remark) => remark !== undefined);
}

/** For how many months limits are granted, where nobody says it. */
const USUAL_MONTHS = 36;

/** The analyst's word counts before that of the application. */
function endOf(store: Store, applyId: unknown, now: Date): string {
  const application = store.find(APPLICATIONS, String(applyId));
  const said = [...ofApplication(store, ANALYSES, applyId).reverse(), ...(application ? [application] : [])];
  const months = said.map((one) => Number(fieldsOf(one).term)).find((term) => term > 0);
  return dayjs(now)
    .add(months ?? USUAL_MONTHS, 'month')
    .format('YYYY-MM-DD');
}

/**
 * A new limit is asked for as a whole; an addition has asked for what it added. Where that is nothing, what was approved
 * before stays.
 */
function addedTo({ totalLimitAmountLast, totalLimitAmount }: Fields, before: Stored | undefined): Fields {
  if (!before) return { applyLimitAmount: totalLimitAmount };
  if (totalLimitAmountLast === undefined) return {};
  const added = subtractAmounts(totalLimitAmount, totalLimitAmountLast);
  return { applyLimitAmountAdd: added, applyLimitAmount: added || fieldsOf(before).applyLimitAmount };
}

/** Nobody types what a limit earns: it is what the pricing engine has kept, or was approved before. */
function isComputed(store: Store, limit: Stored): boolean {
  const { roe, CalcId } = fieldsOf(limit);
  const kept = [store.find(CALCULATIONS, String(CalcId ?? '')), store.find(releasedOf(LIMITS), limit.id)];
  return isEmptyValue(roe) || kept.some((one) => one && sameAmount(fieldsOf(one).roe as number, roe as number));
}

/** Nothing, or money. */
export const isAmount = (value: unknown): boolean => addAmounts(value) === 0 || isPayable(value);

/** At every step a limit is the sum of its parts, or more, and earns what was computed. */
export function demandSoundLimits({ store, context }: Sent): void {
  for (const limit of context.applyId ? limitsAfter(store, context.applyId) : []) {
    const { custName, custEnglishName, totalLimitAmount, forfaitingAmount, leasingAmount } = fieldsOf(limit);
    const enName = custEnglishName || `"${custName}"`;
    if (![totalLimitAmount, forfaitingAmount, leasingAmount].every(isAmount)) {
      throw new EngineFailure(
        `${custName}的额度金额不能为负，且须精确到分 / Amounts of the limit of ${enName} are in yuan and cents, and not below zero`,
      );
    }
    if (addAmounts(forfaitingAmount, leasingAmount) > addAmounts(totalLimitAmount)) {
      throw new EngineFailure(
        `${custName}的分项额度之和超过额度总额 / The parts of the limit of ${enName} exceed its total`,
      );
    }
    if (!isComputed(store, limit)) {
      throw new EngineFailure(
        `${custName}的ROE须重新测算 / Please compute the ROE of the limit of ${enName} once more`,
      );
    }
  }
}

export function settleLimits({ outcome, context: { applyId }, record, store, now }: ProcessEnd): void {
  settleWritten(store, ofApplication(store, LIMITS, applyId), outcome === 'approved');
  if (outcome !== 'approved') {
    for (const { id } of ofApplication(store, LIMITS, applyId)) {
      const before = store.find(releasedOf(LIMITS), id);
      if (before) restore(store, LIMITS, before);
    }
    return;
  }
  const today = dayjs(now).format('YYYY-MM-DD');
  const end = endOf(store, applyId, now);
  const limits = limitsAfter(store, applyId);
  for (const limit of limits) {
    // What was released since belongs to somebody else's approval.
    if (limit.status === 'RELEASE') continue;
    const before = store.find(releasedOf(LIMITS), limit.id);
    const { content } = withFields(limit, {
      ...usageOf(store, limit),
      ...addedTo(fieldsOf(limit), before),
      reportApproveDate: today,
      limitEndDate: (before && fieldsOf(limit).limitEndDate) || end,
    });
    tellOfReliefs(store, limit.id, content.formData, { by: record.alteredUserId ?? '', at: now });
    release(store, { collection: LIMITS, id: limit.id, content });
  }
  const application = store.find(APPLICATIONS, String(applyId));
  if (application) {
    const totalCreditAmount = sumOf(limits, sizeOf);
    publish(store, APPLICATIONS, save(store, APPLICATIONS, withFields(application, { totalCreditAmount })));
  }
  fileApproved(store, applyId);
  for (const collection of [AMENDMENTS, ...PAPERS]) {
    for (const { id } of ofApplication(store, collection, applyId)) release(store, { collection, id });
  }
}

/** A review decides on the ratings of its customers, too. */
export function settleReview(end: ProcessEnd): void {
  const { outcome, context, record, store, now } = end;
  settleLimits(end);
  if (outcome !== 'approved') return;
  const approval = { decidedBy: record.alteredUserId, now };
  for (const { id } of ofApplication(store, RATINGS, context.applyId)) approveRating(store, id, approval);
}

/** How a review rates its customers. */
export const rated = (store: Store, { applyId }: ContextFacts): string =>
  JSON.stringify(ofApplication(store, RATINGS, applyId).map(({ id, content }) => [id, content.formData.ratingResult]));
