import { strict } from '@/core/documents';
import { narrowSearch } from '@/lists/guardedActions';

/** What the search form calls them, what the stored query does, and what counts where nothing was typed. */
const BOUND = [
  ['singleFactorProtocolCode', 'contractCode', ''],
  ['activationStart', 'ActivationNoFrom', 0],
  ['activationEnd', 'ActivationNoTo', 999999],
  ['contractState', 'state', ''],
  ['custNo', 'custCode', ''],
  ['custName', 'debtorName', ''],
] as const;

/** The terms are counted before they are shown. */
export const searchBookkeeping = narrowSearch(async ({ queryFormData }) => {
  const kvMap = Object.fromEntries(BOUND.map(([field, name, none]) => [`$$:${name}`, queryFormData[field] ?? none]));
  const rows = await strict.getDocumentsBySqlCodeAndNotPage({
    serviceName: 'contract',
    collectionName: 'contract_bookkeeping',
    configCode: 'statementsOnQuery',
    bodyObject: { kvMap },
  });
  return rows.length;
});
