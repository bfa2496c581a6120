/** How the things stand that lessees of manufacturers have: whether all was paid, or how late it is. */
import { receivableOf } from '@backend/business/receipts/receivables';
import { LESSEES } from '@backend/business/schedules/lessees';
import { daysBetween } from '@backend/business/schedules/periods';
import type { Store, Stored } from '@backend/server/contract';
import { firstBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { openOf } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';

const BUYBACKS = 'manufacturer:buyback_info';

/** Running, or paid up: the lessee owns the thing. */
const RUNNING = '01';
export const PAID_UP = '02';

/** After so many days the manufacturer has to take a thing back. */
export const LATEST = 90;

interface LeaseStanding {
  loanNum?: unknown;
  loanAmount?: unknown;
  /** Empty until it is paid out. */
  status: string;
  /** How many days the oldest rent is late. */
  isOver90: number;
  /** Whether the manufacturer has bought it back. */
  buybackSave: 0 | 1;
}

const byLease = firstBy(({ content }) => content.formData.leaseUniqueId);
const byQuotation = firstBy(({ content }) => content.formData.projectQuotationUniqueId);

export function standingOfLease(store: Store, { id, content }: Stored, today: string): LeaseStanding {
  const buybackSave = byLease(store.all(BUYBACKS), id) ? 1 : 0;
  const quotation = content.formData.projectQuotationUniqueId;
  const loan = quotation ? byQuotation(store.all(releasedOf(LESSEES.loans)), quotation) : undefined;
  if (!loan) return { status: '', isOver90: 0, buybackSave };
  const rents = (receivableOf(store, loan.id)?.content.debt ?? []).filter(isRent);
  const open = rents.filter((debt) => openOf(debt) > 0);
  const [oldest] = open.map(({ planCollectDate }) => planCollectDate).sort();
  return {
    loanNum: loan.content.formData.loanNum,
    loanAmount: loan.content.formData.loanAmount,
    // Where no rents are known, nobody has paid them.
    status: rents.length && !open.length ? PAID_UP : RUNNING,
    isOver90: oldest && oldest < today ? daysBetween(oldest, today) : 0,
    buybackSave,
  };
}
