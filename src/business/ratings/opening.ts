/** Finds the rating of a process, and what a new one begins with. */
import { COMPANY, type Company, type CustomerId } from '@/business/customers';
import { businessDate } from '@/core/clock';
import { type FormValues, strict } from '@/core/documents';
import { sumOf } from '@/core/money';
import type { FormPageHandle } from '@/engine/contract';
import { getCustRatingList, getGroupInfo, getPersonSince, getRequestedLimit, summariesOf } from './history';
import { kindOf, type Rated } from './kinds';
import { RATING, type Rating, type RatingDocument, ratingTemplateFor } from './records';

/** What the process says of its rating. */
export interface RatingContext extends Pick<Rating, 'custId' | 'applyId' | 'ratingTemplate'> {
  chooseRatingReport?: { RatingReview?: string };
  ratingUniqueId?: string;
  /** Whether a saved rating is to be filled anew. */
  doUpdateFormData?: boolean;
  /** The approval posts of a review, once they are chosen. */
  annualApproverPostUniqueId?: string;
}

export interface OpenedRating {
  /** The code of its form. */
  form: string;
  rating?: RatingDocument;
  /** What belongs to every save. */
  own: Rating;
  /** What the form begins with; nothing where the rating is only shown. */
  known: FormValues;
  /** Whether a saved rating takes the known values over, and whether it keeps the others. */
  refill?: 'beside others' | 'alone';
  onChange?: (changed: FormValues, form: FormPageHandle) => void;
}

async function find({ ratingUniqueId: id, applyId, custId }: RatingContext): Promise<RatingDocument | undefined> {
  if (id) return (await strict.getDocumentByUniqueId({ ...RATING, id })) ?? undefined;
  if (!applyId || !custId) return undefined;
  const condition = { applyId, customerUniqueId: custId };
  return (await strict.getDocuments({ ...RATING, condition }))[0];
}

/** Nothing where no rating is there to be shown, or nobody to be rated. */
export async function openRating(context: RatingContext, isReadonly: boolean): Promise<OpenedRating | undefined> {
  const { custId, applyId } = context;
  const rating = await find(context);
  const saved = rating?.content.formData;
  if (isReadonly) return saved && { form: saved.schemaCode ?? kindOf(saved).form, rating, own: {}, known: {} };
  const header = custId && (await strict.getReleasedDocumentByUniqueId({ ...COMPANY, id: custId }));
  if (!header) return undefined;

  const customer = header.content.formData;
  const [ratings, custTotalLimit] = await Promise.all([getCustRatingList(custId), getRequestedLimit(custId)]);
  const former = ratings[0]?.content.formData;
  const ratingTemplate =
    context.ratingTemplate ?? saved?.ratingTemplate ?? former?.ratingTemplate ?? ratingTemplateFor(customer);
  const kind = kindOf({ ...context, ratingTemplate });
  const rated: Rated = { custId, customer, applyId, history: summariesOf(ratings), newest: former, custTotalLimit };
  const isOther = saved && saved.schemaCode !== kind.form;
  const refill = isOther ? 'alone' : saved && context.doUpdateFormData === true ? 'beside others' : undefined;
  const [code = ''] = kind.names;
  return {
    form: kind.form,
    rating,
    own: {
      customerUniqueId: custId,
      custId,
      applyId,
      custName: customer.custName,
      NurelNo: customer.NurelNo,
      schemaCode: kind.form,
      ratingTemplate: code,
      ratingMethod: code,
    },
    known: saved && !refill ? {} : { ...(await inCommon(rated)), ...(await kind.gather?.(rated)) },
    refill,
    onChange: (changed, form) => void kind.onChange?.(rated, changed, form),
  };
}

async function inCommon({ custId, customer, history, custTotalLimit }: Rated): Promise<FormValues> {
  const [groupName, customerSince, asked] = await Promise.all([getGroupInfo(custId), since(customer), askedBy(custId)]);
  // A new customer is rated for the limit that it applies for.
  const covered = Math.max(custTotalLimit, asked);
  return {
    custName: customer.custName,
    groupName,
    customerSince,
    requestedLimit: covered,
    requestedLimitRating: covered,
    ratingDate: businessDate(),
    custRatingList: history.map((one, at) => ({ id: `rating${at}`, ...one })),
  };
}

const VOID = '3';

/** What the customer's limits will be, once those are approved that are applied for. */
async function askedBy(custId: CustomerId): Promise<number> {
  const place = { serviceName: 'credit', collectionName: 'limit_credit_info' } as const;
  const limits = await strict.getDocuments({ ...place, condition: { custId } });
  return sumOf(limits, ({ content: { formData } }) => (formData.limitStatus === VOID ? 0 : formData.totalLimitAmount));
}

const since = async ({ realControlPersonId }: Company) =>
  realControlPersonId ? getPersonSince(realControlPersonId) : null;
