/** What payments took of factoring agreements, with the charges that they bore: later ones share the fee by it. */
import type { Store, Stored } from '@backend/server/contract';
import { erase, publish, save, withFields } from '@backend/store/versions';
import { subtractAmounts } from '@/core/money';

export const INVOICES = 'contract_invoice_info';

/** By which number people know an agreement. */
export const codeOf = ({ content: { formData } }: Stored) => formData.singleFactorProtocolCode ?? formData.ContractCode;

interface Use {
  contract: Stored;
  loanId: string;
  amount: number;
  charges: readonly object[];
}

export function noteUse(store: Store, { contract, loanId, amount, charges }: Use, by?: string): void {
  const formData = {
    ...{ custId: contract.content.formData.custId, factorUniqueId: contract.id, loanId },
    ...{ singleFactorProtocolCode: codeOf(contract), invoicedFactorAmount: amount, chargeList: charges },
  };
  publish(store, INVOICES, save(store, INVOICES, { content: { formData } }, by), by);
}

/** A part that was never paid isn't used. With nothing left the note goes. */
export function lowerUse(store: Store, loanId: string, amount: number, by?: string): void {
  for (const note of store.all(INVOICES).filter(({ content }) => content.formData.loanId === loanId)) {
    const left = subtractAmounts(note.content.formData.invoicedFactorAmount, amount);
    if (left > 0) {
      publish(store, INVOICES, save(store, INVOICES, withFields(note, { invoicedFactorAmount: left }), by), by);
    } else {
      erase(store, INVOICES, note.id);
    }
  }
}
