/** Customers whom the firm gave up, where one is picked: they are refused, or the user learns of it. */
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { guardPicks } from '@/lists/columnHelpers';
import type { ListRow, WrapColumns } from '@/lists/contract';
import { type Company, isStopped, markedAsStopped, type Person } from './records';
import { releasedParty } from './released';

export const refuseAsStopped = (customer: Company & Person): void =>
  void message.error(`${markedAsStopped(customer)}${trStr('被中止关系', ': the relationship was stopped')}`);

interface Guard {
  /** A warning lets the user go on. */
  stopped: 'refused' | 'warned';
  /** Whether it counts for this pick. */
  isOn?: () => boolean;
  /** The customer of a row, where rows are something else, such as accounts. */
  customerOf?: (row: ListRow) => unknown;
}

/** Guards the picks of a list of customers, or of something that belongs to them. */
export const wrapColumnsRealControl = ({
  stopped,
  isOn = () => true,
  customerOf = ({ uniqueId }) => uniqueId,
}: Guard): WrapColumns =>
  guardPicks(async (row) => {
    const id = customerOf(row);
    if (!id || !isOn()) return true;
    const kind = [row.guarantorType, row.custType].includes('person') ? 'person' : 'BP';
    const isRefused = stopped === 'refused';
    try {
      const customer = await releasedParty(kind, String(id));
      if (!customer || !isStopped(customer)) return true;
      if (isRefused) refuseAsStopped(customer);
      else {
        const text = trStr('被标记了中止关系，请知晓。', ' is marked: the relationship was stopped.');
        message.error(`${markedAsStopped(customer)}${text}`);
      }
    } catch (error) {
      tellFailure(error);
    }
    return !isRefused;
  });
