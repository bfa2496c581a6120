/** What a committee decides on waits for a meeting first. Its host names the committee. */
import { type Station, sendBack, shown, submit, type UnitOfStation, unitOf } from '@backend/workflow/definition';

export const committee = unitOf(['committee', ['评审会委员', 'Review committee'], 'projects/Committee']);

export const WAITS = ['等待上会', 'Waits for the meeting'] as const;

/** The station at which something waits, with what there is to read. */
export const waitingWith = (read: readonly UnitOfStation[]): Pick<Station, 'units' | 'operations'> => ({
  units: [{ ...committee, required: (_, { judges }) => !judges }, ...read.map(shown)],
  operations: [submit(), sendBack()],
});
