/** Which label is the standard for a customer, and which special prices the chief executive decides on. */
import type { Company } from '@/business/customers';
import { addAmounts, subtractAmounts } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import { PRICED_ONCE, type PriceLabel, type Standard } from './records';

export type { Standard };

const HEALTH_CARE = '1';
const HOSPITAL = '05';
const PUBLIC = '1';

type Kind = Pick<Company, 'businessUnit' | 'custProperty' | 'custClassify'>;

/** What a label for such a customer says of itself. */
export function labelFor({ businessUnit, custProperty, custClassify }: Kind): PriceLabel {
  const segment = { segment: String(businessUnit), businessType: PRICED_ONCE };
  if (segment.segment !== HEALTH_CARE) return segment;
  if (!custProperty?.includes(HOSPITAL)) return { ...segment, businessAttribute: '1' };
  return { ...segment, businessAttribute: '0', hospitalCategory: String(custClassify) === PUBLIC ? '0' : '1' };
}

/** So many percent below the standard return are for the head of division to decide. */
const LEEWAY = 10;

/** Without a label nothing meets the standard. */
export const standardOf = ({ standardXIRR, standardROE }: PriceLabel = {}): Standard => ({
  xirr: addAmounts(standardXIRR),
  roe: addAmounts(standardROE),
  leastRoe: isEmptyValue(standardROE) ? 0 : subtractAmounts(standardROE, LEEWAY),
});

/** A return at or above the standard is for the chief executive, too. */
export function isForCeo({ xirr, roe }: { xirr?: unknown; roe?: unknown }, standard: Standard): boolean {
  const earned = addAmounts(roe);
  return !(addAmounts(xirr) >= standard.xirr && earned >= standard.leastRoe && earned < standard.roe);
}
