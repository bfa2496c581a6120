/**
 * What collection knows of a company: one record each, made by the system and never by a user. It says who gets notices of
 * payments, and whether the newest rating makes the company a problem.
 */

import type { Rating } from '@/business/ratings';
import { businessDate } from '@/core/clock';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { belongingTo } from './belongings';
import { type CustomerId, isProblemGrade } from './records';

export const COLLECTION_RECORD = { collectionName: 'customer_collection_info', serviceName: 'customer' } as const;

/** Whoever handles the customer's business gets the notices. */
const HANDLER = '3';

interface Contact {
  contact?: string;
  contactRole?: string;
  cellNum?: string;
  emailAdd?: string;
  mailAdd?: string;
}

export interface ProblemMark {
  problemObligor: '0' | '1';
  /** Since when. */
  problemObligorDate?: string;
}

export const markOf = (ratingResult = ''): ProblemMark =>
  isProblemGrade(ratingResult) ? { problemObligor: '1', problemObligorDate: businessDate() } : { problemObligor: '0' };

/** The result of the newest released rating. */
export async function newestRating(id: CustomerId): Promise<string | undefined> {
  const ratings = await belongingTo<Rating>('customer_rating_info_res', id);
  return newestFirst(ratings)[0]?.content.formData.ratingResult;
}

/** Ratings of one day stand in the order in which they were written. */
export const newestFirst = <R extends Rating>(ratings: readonly BusinessDocument<R>[]): BusinessDocument<R>[] => {
  const age = ({ content, alteredTime = '', createdTime = '' }: BusinessDocument<R>) =>
    [content.formData.ratingDate ?? '', alteredTime, createdTime].join(' ');
  return [...ratings].sort((one, other) => age(other).localeCompare(age(one)));
};

/** A release may have broken off after the record was written. */
export const isReleased = ({ status }: BusinessDocument): boolean => status === 'RELEASE';

export const collectionRecordOf = async (id: CustomerId) =>
  (await belongingTo<FormValues>(COLLECTION_RECORD.collectionName, id))[0];

/**
 * Makes the record of a company that has none; true when it still has to be released. Two who release a company at the same moment make the same
 * record: the second call is refused, and finds the first one's.
 */
export async function ensureCollectionRecord(id: CustomerId, rating?: string): Promise<boolean> {
  const known = await collectionRecordOf(id);
  if (known) return !isReleased(known);
  const contacts = await belongingTo<Contact>('customer_contact_info', id);
  const handler = contacts.findLast(({ content }) => content.formData.contactRole === HANDLER);
  const { contact = '', cellNum = '', emailAdd = '', mailAdd = '' } = handler?.content.formData ?? {};
  const ratingResult = rating ?? (await newestRating(id));
  const formData = {
    customerId: id,
    customerUniqueId: id,
    fraud: '2',
    fraudPattern: '0',
    'IA/GA': '1',
    workoutFlag: '0',
    paymentNotice: '0',
    ...markOf(ratingResult),
    ...(ratingResult && { ratingResult }),
    quorlenPaymentNoticeContract: contact,
    quorlenPaymentNoticePhoneNum: cellNum,
    quorlenPaymentNoticeEmail: emailAdd,
    paymentNoticeAdress: mailAdd,
    contactInfoId: handler?.uniqueId ?? '',
    _isValidate: true,
  };
  const own = { id: `collectionof${id}`, uniqueId: `collectionof${id}` };
  const documents = [{ ...own, schemaUniqueCode: 'collectionInformation', content: { formData } }];
  try {
    await strict.createDocuments({ ...COLLECTION_RECORD, documents });
  } catch (error) {
    if (!(await collectionRecordOf(id))) throw error;
  }
  return true;
}
