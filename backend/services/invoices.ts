/** The interface to the tax office, through which invoices are issued. It has none on a developer's machine. */
import type { Routes } from '../contract';

export const callers = 'everybody';

export const routes: Routes = {
  'POST /api/contract/getInterfaceSwitchS': () => 'false',
};
