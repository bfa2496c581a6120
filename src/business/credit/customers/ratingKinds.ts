/** Which kinds of rating fit a customer, by what it is and what it has been granted. */
import { isEmptyValue } from '@/core/values';

export interface RatedCustomer {
  businessUnit?: unknown;
  custProperty?: readonly unknown[] | null;
  custClassify?: unknown;
  /** "1": authorised by the client firm. */
  whetherAuthByQVB?: unknown;
  totalAmount?: number | string;
  /** "1": no review this year. */
  RatingReview?: string;
}

const NONE = 'No Rating';
export const LRM = 'LRM';
export const isWithoutReport = (kind: string | undefined): boolean => kind === NONE || kind === LRM;
export const isNoRating = (kind: string | undefined): boolean => kind === NONE;

const HOSPITAL = '05';
const isHospital = ({ custProperty }: RatedCustomer) => Boolean(custProperty?.includes(HOSPITAL));
const isAuthorised = ({ whetherAuthByQVB }: RatedCustomer) => String(whetherAuthByQVB) === '1';

/** Up to the first and to the second amount, and above. */
const BANDS = [4_000_000, 20_000_000, Number.POSITIVE_INFINITY];

const DISTRIBUTOR = [['Quorlen distributor', 'Express rating'], ['Quorlen distributor', 'Manufacturer'], [LRM]];

/** The first case that fits decides; a list of kinds for each band. */
const CASES: readonly { fits: (customer: RatedCustomer) => boolean; kinds: readonly (readonly string[])[] }[] = [
  {
    fits: (one) => String(one.businessUnit) === '1' && isHospital(one) && String(one.custClassify) === '1',
    kinds: [['Public hospital'], ['Public hospital'], ['Public hospital']],
  },
  {
    fits: (one) => String(one.businessUnit) === '1' && isHospital(one),
    kinds: [['Private hospital'], ['Private hospital'], [LRM]],
  },
  { fits: (one) => ['0', '1'].includes(String(one.businessUnit)) && isAuthorised(one), kinds: DISTRIBUTOR },
  { fits: () => true, kinds: [['Express rating'], ['Manufacturer'], [LRM]] },
];

/** An amount that nobody knows fits no kind. */
export function kindsFor(customer: RatedCustomer): readonly string[] {
  const { totalAmount } = customer;
  const amount = isEmptyValue(totalAmount) ? Number.NaN : Number(totalAmount);
  const band = BANDS.findIndex((upTo) => amount <= upTo);
  const kinds = CASES.find(({ fits }) => fits(customer))?.kinds[band];
  return customer.RatingReview === '1' || !kinds ? [''] : [...kinds, NONE];
}

export const initTemplateList = (customer: RatedCustomer) =>
  kindsFor(customer).map((kind) => ({ value: kind, label: kind }));
