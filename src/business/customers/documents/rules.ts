/** Which rows of a list of documents apply to a customer, and which of these have to be handed in. */
import { type CustomerKind, getCustomerDocumentType } from '../documentType';
import type { DocumentFlags, DocumentRow, FlowFlag } from './records';

const REVIEW = 'AnnualReview';
const APPLIES = '1';
/** Leaves an applying row to the customer. */
const EXEMPT = '2';

const FOUNDING = ['营业执照 （三证合一)', '公司章程'];
const JUDICIAL = '相关司法文件及说明';

/** The field of the rows by which they are chosen: reviews ask everybody for the same. */
export const categoryOf = (customer: CustomerKind | undefined, flow?: FlowFlag): string =>
  flow === REVIEW ? REVIEW : getCustomerDocumentType(customer);

const marksOf = (row: DocumentRow, category: string): readonly unknown[] => {
  const marks = category ? row[category] : undefined;
  return Array.isArray(marks) ? marks.map(String) : [];
};

/** What a review asks for because something has changed since the last one. */
const isAskedByReview = ({ dataName = '' }: DocumentRow, category: string, flags: DocumentFlags): boolean =>
  category === REVIEW &&
  Boolean(
    (FOUNDING.includes(dataName) && flags.uploadBusLinessRuleFlag) ||
      (dataName === JUDICIAL && flags.uploadJudicialFlag),
  );

export const applies = (row: DocumentRow, category: string, flags: DocumentFlags = {}): boolean =>
  marksOf(row, category).length > 0 || isAskedByReview(row, category, flags);

export function isRequired(row: DocumentRow, category: string, flags: DocumentFlags): boolean {
  if (!isSet(flags.getconfFlag)) return false;
  const marks = marksOf(row, category);
  return (marks.includes(APPLIES) && !marks.includes(EXEMPT)) || isAskedByReview(row, category, flags);
}

const isSet = (flag: unknown): boolean => flag === true || String(flag) === '1';
