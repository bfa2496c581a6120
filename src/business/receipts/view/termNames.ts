/*
 * Gives a function that names what one receipt row pays, using code lists looked up once for the
 * component. A refund is settled first, then rows without a term are named by remark, charge or
 * margin, and the others by their term number.
 */
import { paramUtil } from '@/admin/params';
import { kindOfTerms, RENT_TYPE } from '@/business/schedules';
import { useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { AMOUNT_TYPE } from '../receivables';
import type { DetailRow } from '../verifying';

const TYPES = ['amountType', 'chargeType', 'factorChargeType', 'marginType'] as const;

/** How people call what a receipt pays: "第3期租金", "第3期罚息", "手续费". */
export function useTermNames(): (row: DetailRow) => string {
  // The lists arrive in the order of TYPES, and nameOf finds them by that index, 3 for marginType.
  // Until they are there, items is undefined.
  const items = useLookUp('names', () => Promise.all(TYPES.map((type) => paramUtil.get(type)))).value;
  const nameOf = (type: (typeof TYPES)[number], code: unknown) => paramUtil.display(items?.[TYPES.indexOf(type)], code);
  return ({ term, rentType, amountType, chargeType, businessType, marginType, remark, kind }) => {
    if (kind === 'rest') return trStr('退还客户', 'Refund');
    if (!term) {
      const { chargeType: charges = 'chargeType' } = kindOfTerms({ businessType });
      // The first text that isn't empty wins, so a remark hides the charge's own name.
      return remark || nameOf(charges, chargeType) || nameOf('marginType', marginType);
    }
    const isLate = amountType === AMOUNT_TYPE.lateCharge;
    const what = isLate ? nameOf('amountType', amountType) : trStr('租金', 'Rent');
    // Loans count what falls due before their rent starts by itself.
    return rentType === RENT_TYPE.preRent
      ? trStr(`租前期${term}${what}`, `${what} (pre-rent ${term})`)
      : trStr(`第${term}期${what}`, `${what} ${term}`);
  };
}
