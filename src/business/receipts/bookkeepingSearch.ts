import { strict } from '@/core/documents';
import type { ListRow } from '@/lists/contract';
import { narrowSearch } from '@/lists/guardedActions';

/** A term of a loan, with what was paid of it. */
export interface Term extends ListRow {
  loanId: string;
  loanNum?: string;
  contractCode?: string;
  custCode?: string;
  custName?: string;
  term: number;
  planCollectDate: string;
  planCollectAmount: number;
  collectedAmount: number;
  openAmount: number;
  /** 0 while it isn't late, or once it is paid. */
  overdueDays: number;
  overdueInterest: number;
  collectedOverdueInterest: number;
  openOverdueInterest: number;
}

/** By the names that the stored query has for them, with what counts where nothing was typed. */
const UNASKED = {
  contractCode: '',
  ActivationNoFrom: 0,
  ActivationNoTo: 999999,
  state: '',
  custCode: '',
  debtorName: '',
};
type Asked = { readonly [name in keyof typeof UNASKED]?: unknown } & {
  /** The day as of which lateness is counted, where that isn't today. */
  applyDate?: string;
};

/** The terms of agreements and customers, with what was paid of each. */
export function readBookkeeping({ applyDate, ...asked }: Asked): Promise<Term[]> {
  const values = Object.entries(UNASKED).map(([name, none]) => [
    `$$:${name}`,
    asked[name as keyof typeof asked] ?? none,
  ]);
  const kvMap = { ...Object.fromEntries(values), ...(applyDate && { '$$:applyDate': applyDate }) };
  return strict.getDocumentsBySqlCodeAndNotPage<Term>({
    serviceName: 'contract',
    collectionName: 'contract_bookkeeping',
    configCode: 'statementsOnQuery',
    bodyObject: { kvMap },
  });
}

/** The terms are counted before they are shown. */
export const searchBookkeeping = narrowSearch(async ({ queryFormData: typed }) => {
  const rows = await readBookkeeping({
    contractCode: typed.singleFactorProtocolCode,
    ActivationNoFrom: typed.activationStart,
    ActivationNoTo: typed.activationEnd,
    state: typed.contractState,
    custCode: typed.custNo,
    debtorName: typed.custName,
  });
  return rows.length;
});
