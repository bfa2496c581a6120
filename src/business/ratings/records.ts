/**
 * Ratings of customers. One is written for an application, or for the customer alone, and is released when its process ends
 * well. Readers know its customer by three names; `customerId` comes with the approval, since whatever has it goes out with
 * the next release of the customer.
 */
import type { Opinion } from '@/business/credit/records';
import type { Company, CustomerId } from '@/business/customers';
import type { BusinessDocument } from '@/core/documents';

export const RATING = { collectionName: 'customer_rating_info', serviceName: 'credit' } as const;

export interface Rating {
  customerUniqueId?: CustomerId;
  custId?: CustomerId;
  customerId?: CustomerId;
  custName?: string;
  NurelNo?: string;
  /** The application of credit limits that the rating belongs to. */
  applyId?: string;
  /** The kind of rating, see `kinds.ts`; the method has the same codes. */
  ratingTemplate?: string;
  ratingMethod?: string;
  /** A code of the parameter type "obligorRating". */
  ratingResult?: string;
  ratingDate?: string;
  nextReviewDate?: string;
  /** Months until the next review. */
  dateNextReview?: number;
  /** The amount that the rating covers. */
  requestedLimit?: number;
  requestedLimitRating?: number;
  /** Who has to approve it. */
  RtngAuthHolderId?: readonly string[];
  /** What was filled in on the scorecard. */
  ratingInput?: { outputValues?: Readonly<Record<string, unknown>> };
  schemaCode?: string;
  opinionList?: readonly Opinion[];
}

declare module '@/core/documents' {
  interface Records {
    customer_rating_info: Rating;
  }
}

/** What a rating takes from its customer although none of its forms shows it. */
export const BESIDE_FORMS = [
  ...['NurelNo', 'schemaCode', 'ratingMethod', 'requestedLimitRating'],
  ...['industryCode', 'obligorTimeList', 'groupTimeList'],
];

export type RatingDocument = BusinessDocument<Rating>;

const INDUSTRY = '0';
const HEALTHCARE = '1';
const HOSPITAL = '05';
const PUBLIC = '1';

/** How a customer is rated when nobody says otherwise. */
export function ratingTemplateFor({
  businessUnit,
  custProperty,
  custClassify,
}: Pick<Company, 'businessUnit' | 'custProperty' | 'custClassify'>): string {
  if (businessUnit === INDUSTRY) return '5';
  if (businessUnit !== HEALTHCARE) return '4';
  if (!custProperty?.includes(HOSPITAL)) return '3';
  return custClassify === PUBLIC ? '1' : '2';
}
