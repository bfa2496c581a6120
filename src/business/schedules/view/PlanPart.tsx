/** The plans of a record whose page holds their rows among its other data, and saves them with it. */
import type { Place } from '../rent';
import { type AgreedRow, openPlans, type Plan, type Quotation, type Segment } from '../terms';
import { PlanRows, refusesRows } from './PlanRows';
import { AGREED, rowsOf, SEGMENTS } from './planKinds';

/** Whether one of them can't be saved, which the user is told. */
export const refusesPlans = (record: Quotation, owner: Place): boolean =>
  openPlans(record).some((plan) =>
    plan === 'agreed'
      ? refusesRows(AGREED, rowsOf(AGREED, record), record, owner)
      : refusesRows(SEGMENTS, rowsOf(SEGMENTS, record), record, owner),
  );

interface Props {
  plans: readonly Plan[];
  record: Quotation;
  owner: Place;
  /** Gets a function of the newest data; without it the rows are only shown. */
  onChange?: (change: (record: Quotation) => Partial<Quotation>) => void;
}

export function PlanPart({ plans, record, owner, onChange }: Props) {
  const shared = { owner, record };
  return plans.map((plan) =>
    plan === 'agreed' ? (
      <PlanRows<AgreedRow>
        key={plan}
        {...shared}
        kind={owner.id ? AGREED : UNSTORED}
        rows={rowsOf(AGREED, record)}
        onChange={
          onChange &&
          ((change) => onChange((data) => ({ agreedRepayMent: change(rowsOf(AGREED, data)) as AgreedRow[] })))
        }
      />
    ) : (
      <PlanRows<Segment>
        key={plan}
        {...shared}
        kind={SEGMENTS}
        rows={rowsOf(SEGMENTS, record)}
        onChange={
          onChange &&
          ((change) => onChange((data) => ({ algorithmItemInfo: change(rowsOf(SEGMENTS, data)) as Segment[] })))
        }
      />
    ),
  );
}

/** Workbooks are read for a record that is stored. */
const UNSTORED = { ...AGREED, importTo: undefined };
