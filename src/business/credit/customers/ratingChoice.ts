/** Which customers of a review are rated anew, and how. Ratings themselves are written on the pages of their kind. */

import { uniq } from 'lodash-es';
import { keptBy } from '@/admin/templates';
import { COMPANY, type CustomerId } from '@/business/customers';
import { getCustRatingList, kindOf, RATING, type RatingDocument } from '@/business/ratings';
import { type BusinessDocument, strict, where } from '@/core/documents';
import { compareAmounts } from '@/core/money';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Party } from '../records';
import { findChoice } from './customerChoice';
import { isNoRating, isWithoutReport, kindsFor, type RatedCustomer } from './ratingKinds';

export const RATING_CHOICE = { collectionName: 'limit_rating_choose', serviceName: 'credit' };

export interface RatingRow extends Party, RatedCustomer {
  uniqueId?: string;
  ratingTemplate?: string;
  ratingDate?: string;
  nextReviewDate?: string;
  ratingResult?: string;
  ratingUniqueId?: string;
  /** Empty while no rating page was filled in. */
  schemaCode?: string;
  ratingAuthHolder?: readonly string[];
  /** The rating belongs to this application. */
  isEqual?: boolean;
  /** There is a report on it. */
  isExitPageOffice?: boolean;
  /** The current user may act as its authority. */
  ratingAuthEqual?: boolean;
  readonly?: boolean;
}

interface Choice {
  applyId?: string;
  ratingCustomerChooseList?: readonly RatingRow[];
  _isValidate?: boolean;
}

interface Place {
  applyId: string;
  /** Of the stored choice. */
  id?: string;
  /** The user looks at it as one of those who approve ratings. */
  authority?: string;
  isReadonly: boolean;
}

const readChoice = async (id: string) =>
  strict.getDocumentByUniqueId<BusinessDocument<Choice>>({
    ...(await keptBy('ratingReviewCustomerChoose', RATING_CHOICE)),
    id,
  });

/** The companies of the review with what is known of their ratings. */
export async function ratingRows({ applyId, id, authority, isReadonly }: Place): Promise<RatingRow[]> {
  const [customers, choice] = await Promise.all([findChoice(applyId), id ? readChoice(id) : undefined]);
  const { ratingCustomerChooseList: saved = [], _isValidate } = choice?.content.formData ?? {};
  const parties = customers?.content.formData.annualCustomerChooseList ?? [];
  const companies = parties.length
    ? await strict.getReleasedDocumentsByCondition({
        payLoad: {
          ...COMPANY,
          searchFactors: where({ uniqueId: parties.map(({ custId }) => custId) }, 'in'),
        },
      })
    : [];
  // Persons are not rated.
  const rated = parties.flatMap((party) => {
    const company = companies.find(({ uniqueId }) => uniqueId === party.custId);
    return company ? [{ party, company: company.content.formData as RatedCustomer }] : [];
  });
  return Promise.all(
    rated.map(async ({ party, company }) => {
      const before = saved.find(({ custId }) => custId === party.custId);
      const [totalAmount, rating] = await Promise.all([
        getLimitAmount(party.custId, { applyId }),
        ratingOf(party.custId, applyId),
      ]);
      const { businessUnit, custProperty, custClassify, whetherAuthByQVB } = company;
      const known = { businessUnit, custProperty, custClassify, whetherAuthByQVB, totalAmount };
      const holders = rating?.content.formData.RtngAuthHolderId ?? [];
      return {
        ...party,
        ...known,
        ...(await toldByRating(rating, applyId)),
        RatingReview: before?.RatingReview ?? (_isValidate ? '0' : undefined),
        ratingTemplate: kindToStart({ ...before, ...known }, before?.totalAmount, rating),
        ratingAuthEqual: Boolean(authority) && isReadonly && (!holders.length || holders.includes(authority ?? '')),
        readonly: isReadonly,
      };
    }),
  );
}

export async function getLimitAmount(
  custId: CustomerId,
  { applyId }: { applyId: string },
): Promise<number | undefined> {
  const place = { collectionName: 'customer_basic_info', serviceName: 'credit' };
  const query = storedQuery(place, 'annualRatingReview-getLimitAmount', { custId, applyId });
  return (await strict.getDocumentBySqlCode<{ totalAmount?: number }>(query))?.totalAmount;
}

/** The one that was written for this application, or else the newest that is in force. */
async function ratingOf(customerUniqueId: CustomerId, applyId: string): Promise<RatingDocument | undefined> {
  const condition = { customerUniqueId, applyId };
  const [own] = await strict.getDocuments({ ...RATING, condition });
  return own ?? (await getCustRatingList(customerUniqueId))[0];
}

async function toldByRating(rating: RatingDocument | undefined, applyId: string): Promise<Partial<RatingRow>> {
  if (!rating) return { schemaCode: '', isEqual: false, isExitPageOffice: false };
  const { ratingDate, nextReviewDate, ratingResult, schemaCode = '', ...fields } = rating.content.formData;
  return {
    ratingDate,
    nextReviewDate,
    ratingResult,
    schemaCode,
    ratingUniqueId: rating.uniqueId,
    ratingAuthHolder: fields.RtngAuthHolderId,
    isEqual: fields.applyId === applyId,
    isExitPageOffice: await hasReport(rating.uniqueId),
  };
}

async function hasReport(ratingId: string): Promise<boolean> {
  const place = { collectionName: 'pageoffice_file', serviceName: 'archive' };
  return (await strict.getDocuments({ ...place, condition: { uniqueId: ratingId } })).length > 0;
}

/** Reports are made in windows of their own, while the rows stay on show. */
export const withNewReports = (rows: readonly RatingRow[]): Promise<RatingRow[]> =>
  Promise.all(
    rows.map(async (row) =>
      row.isExitPageOffice || !row.ratingUniqueId
        ? row
        : { ...row, isExitPageOffice: await hasReport(row.ratingUniqueId) },
    ),
  );

/** The names of kinds that users choose from stand last among those of a kind. */
const nameOfKind = (ratingTemplate: string | undefined) => kindOf({ ratingTemplate }).names.at(-1);

/** A changed amount lets the rating say how; otherwise what was chosen stays, as long as it fits. */
export function kindToStart(
  row: RatedCustomer & { ratingTemplate?: string },
  amountBefore: number | string | undefined,
  rating: Pick<RatingDocument, 'content'> | undefined,
): string | undefined {
  const allowed = kindsFor({ ...row, RatingReview: undefined });
  const ofRating = nameOfKind(rating?.content.formData.ratingTemplate);
  const isChanged = compareAmounts(amountBefore, row.totalAmount) !== 0;
  const wanted = [isChanged && rating ? ofRating : undefined, row.ratingTemplate];
  return wanted.find((kind) => kind !== undefined && allowed.includes(kind)) ?? allowed[0];
}

type Refusal = readonly [chinese: string, english: string];
const WITHOUT_PAGE: Refusal = ['请维护操作页面信息！', 'Please fill in the rating page!'];

/** What stands in the way of saving. */
export function refusalOf(rows: readonly RatingRow[]): Refusal | undefined {
  const reviewed = rows.filter(({ RatingReview }) => RatingReview === '0');
  if (!reviewed.length) {
    return ['本次年审的客户不能全部选择不需要Rating Review', 'At least one customer needs a rating review'];
  }
  const kinds = rows.flatMap(({ ratingTemplate }) => ratingTemplate || []);
  if (kinds.length && kinds.every(isNoRating)) {
    return ['本次年审的客户不能全部选择No Rating', "No Rating can't be chosen for all customers"];
  }
  for (const { isEqual, schemaCode, ratingTemplate, isExitPageOffice } of reviewed) {
    if (isEqual !== true || schemaCode === '') return WITHOUT_PAGE;
    if (!isWithoutReport(ratingTemplate) && isExitPageOffice !== true) {
      return ['请点击Rating Report报告！', 'Please open the rating report!'];
    }
  }
  return undefined;
}

/** Who has to approve the ratings; nobody yet while the choice isn't complete. */
export const holdersIn = ({ ratingCustomerChooseList = [], _isValidate }: Choice): string =>
  _isValidate
    ? uniq(
        ratingCustomerChooseList.flatMap(({ RatingReview, ratingAuthHolder }) =>
          RatingReview === '0' ? (ratingAuthHolder ?? []) : [],
        ),
      ).join(',')
    : '';
