import type { StoredQuery } from '@backend/server/contract';
import type { Compared } from '@/business/accounting/comparison';
import { businessSide } from '../comparison';

const OF = 'props.widgetData.rootFormData';

export const query: StoredQuery = ({ [`${OF}.item`]: item, [`${OF}.accountantDate`]: date }, { internals }) =>
  businessSide(internals.store, item as Compared, String(date)).map((row) => ({ ...row, uniqueId: row.id }));
