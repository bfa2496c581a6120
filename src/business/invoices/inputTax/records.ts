/** An invoice that the firm got for what a loan pays for, with the tax that it gets back. Finance confirms it. */
export interface InputTaxBill {
  invoiceNo?: string;
  issuer?: string;
  invoiceDate?: string;
  netAmount?: number;
  taxAmount?: number;
  contractId?: string;
  lendId?: string;
  projectUniqueId?: string;
  custId?: string;
  /** "1" once it is confirmed: nobody changes it any more. */
  confirmState?: string;
  confirmedBy?: string;
  confirmedDate?: string;
}

export const CONFIRMED = { no: '0', yes: '1' } as const;

declare module '@/core/documents' {
  interface Records {
    contract_tax_info: InputTaxBill;
  }
}
