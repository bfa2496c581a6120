/** The papers that prove what is sold with a drawdown. */
import type { FormValues } from '@/core/documents/types';
import { listIn } from '@/core/values';
import { FACTORING } from './kinds';

export const PAPERS = 'accountsReceivableVoucherList';

/** What a third party sells is paid for on the papers that prove it. */
export const needsVouchers = (businessType: unknown): boolean =>
  businessType === FACTORING.revolving || businessType === FACTORING.single;

const VOUCHERS = 4;

/** Rows of papers, of which the first is the basic contract. Their files hang on them by their ids. */
const voucherRows = (factorUniqueId: string): FormValues[] =>
  Array.from({ length: VOUCHERS }, (_, at) => {
    const id = `${factorUniqueId}voucher${at + 1}`;
    return { id, uniqueId: id, documentList: String(at) };
  });

export function withVouchers(formData: FormValues, factorUniqueId: string): FormValues {
  const isBegun = !needsVouchers(formData.businessType) || listIn(formData[PAPERS]).length > 0;
  return isBegun ? formData : { ...formData, [PAPERS]: voucherRows(factorUniqueId) };
}

/** Where the files of the papers are. */
export function vouchersOf(factorUniqueId: string, drawdown: FormValues): { fileId: string }[] {
  const rows = listIn<{ uniqueId?: string }>(drawdown[PAPERS]);
  return voucherRows(factorUniqueId).map((own, at) => ({ fileId: rows[at]?.uniqueId || String(own.uniqueId) }));
}
