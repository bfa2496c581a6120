import type { LookUp } from '@/components/lookUp';
import type { FormValues } from '@/core/documents';
import type { FormPageHandle } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import type { SealingWays } from '../signing/sealRules';
import type { Standing } from './standing';

/** A list of contracts on show, as its cells see it. */
export interface Shown {
  place: UnitPlace;
  /** Of the process. */
  context: FormValues;
  isSealing: boolean;
  isReadonly: boolean;
  /** How the parties seal, where that was chosen. */
  ways?: SealingWays;
  standings: Pick<LookUp<ReadonlyMap<string, Standing>>, 'value' | 'hasFailed' | 'retry'>;
  /** The form that holds the list. */
  page(): FormPageHandle | null;
}
