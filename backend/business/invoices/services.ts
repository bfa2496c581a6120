/** What invoicing asks of the tax authority's system. */
import type { Routes } from '@backend/server/contract';

export const callers = 'staff';

export const routes: Routes = {
  /** The firm makes its invoices there; "false" would say that it writes them by hand. */
  'POST /api/contract/getInterfaceSwitchS': () => 'true',
};
