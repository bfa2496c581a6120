/** What the applications for credit left behind, as lists of documents show it. */
import type { Call, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { groupBy, orderBy } from 'lodash-es';
import { FLOW } from '@/business/credit/records';
import { amountsAskedFor } from './limitLife';
import { beginningOf, stateOf } from './limitReports';

/** Each application with its process; older ones stand for their own. `flowIds` chooses among them. */
function applications(call: Call, flowIds: unknown) {
  const { store } = call;
  // One id or a list of them will do. Nothing at all, or an empty string, leaves `wanted` empty,
  // and then the next check lets every application through: `''` becomes `['']`, then `[]`.
  const wanted = [flowIds ?? []].flat().map(String).filter(Boolean);
  return orderBy(store.all('limit_credit_apply'), 'createdTime', 'desc').flatMap((application) => {
    const { id, createdTime = '', content } = application;
    const { flow, flowID, flowDefId, isGrant } = beginningOf(store, id);
    // An application without a process is chosen by its own id, since `flowID` falls back to that.
    if (wanted.length && !wanted.includes(flowID)) return [];
    const { custId, custName, totalCreditAmount } = content.formData;
    // Only a missing total gives way to the first of the amounts asked for; a total of 0 stays 0.
    // The date is the first ten characters of the time, or empty without one.
    return {
      id,
      uniqueId: id,
      applyId: id,
      flowID,
      flowDefId,
      isGrant,
      custName,
      custEnglishName: englishNameOf(store, custId),
      applyAmount: totalCreditAmount ?? amountsAskedFor(store, { applyId: id })[0],
      applyDate: createdTime.slice(0, 10),
      stateName: stateOf(call, flow),
    };
  });
}

/**
 * An application counts as a grant if it names no limits yet, or if its process is an addition.
 */
export const requestsMade = (call: Call, flowIds: unknown) =>
  applications(call, flowIds).filter(({ isGrant }) => isGrant);

/** Reviews have a report of their own kind. */
export const reportsMade = (call: Call, flowIds: unknown) =>
  applications(call, flowIds).filter(({ flowDefId }) => flowDefId !== FLOW.review);

/**
 * The process that names the rating, or the first to share its application. A rating with neither
 * goes by its own id, and so makes a group of its own in `ratingsMade`.
 */
const processOf = ({ store }: Call, { id, content: { formData } }: Stored): string =>
  store.all('flow_business_record').find(({ content }) => {
    const { ratingUniqueId, applyId } = content.formData;
    // Without the check for an `applyId`, a record and a rating that both lack one would match as
    // `undefined === undefined`.
    return ratingUniqueId === id || (applyId && applyId === formData.applyId);
  })?.uniqueId ?? id;

/** The ratings of each process, of all customers or of one. */
export function ratingsMade(call: Call, custId: unknown): Record<string, unknown>[] {
  const ratings = call.store
    .all('customer_rating_info_res')
    .filter(({ content }) => !custId || content.formData.customerUniqueId === custId);
  // Ratings of one process become one row, whose date is that of the first rating in the order of
  // the store.
  const made = Object.entries(groupBy(ratings, (rating) => processOf(call, rating))).map(([flowNo, own]) => ({
    id: flowNo,
    uniqueId: flowNo,
    flowNo,
    uniqueIds: own.map(({ id }) => id),
    custName: own.map(({ content }) => content.formData.custName).join('、'),
    custEnglishName: own
      .map(({ content: { formData } }) => englishNameOf(call.store, formData.customerUniqueId) ?? formData.custName)
      .join(', '),
    ratingDate: own[0]?.content.formData.ratingDate,
  }));
  return orderBy(made, 'ratingDate', 'desc');
}

/** Grades without a rating behind them have no report. */
const UNRATED = 'RatingReportNR';

export const ratedCustomers = ({ store }: Call, { flowNo, uniqueIds }: Record<string, unknown>) =>
  [uniqueIds ?? []].flat().flatMap((id) => {
    const rating = store.find('customer_rating_info_res', String(id));
    // Ids without a rating drop out, so there can be fewer rows than ids.
    if (!rating) return [];
    const { customerUniqueId, custName, ratingResult, ratingDate, schemaCode } = rating.content.formData;
    return {
      id: rating.id,
      uniqueId: rating.id,
      custId: customerUniqueId,
      custName,
      custEnglishName: englishNameOf(store, customerUniqueId),
      ratingResult,
      ratingDate,
      flowNo,
      ratingUniqueId: rating.id,
      isExitPageOffice: schemaCode !== UNRATED,
      ratingInfoCopy: rating,
    };
  });
