/** The agreements of a drawdown: how their parties seal them, and what is asked when that is saved. */
import type { FormValues } from '@/core/documents';
import type { FormPageHandle } from '@/engine/contract';
import type { ListColumn, WrapColumns } from '@/lists/contract';
import type { ContextKey } from '@/workflow/context';
import {
  checkFactorSealMethod,
  checkMasterSignatureType,
  fillCounterpartyLicense,
  judgeSignatureType,
  type MasterSeals,
  type SealParty,
  showSealPersonName,
} from '../signing/sealRules';

export interface Agreement {
  form: string;
  /** Under which its document stands in the process. */
  document: ContextKey;
  /** Whether its seals fit together; the rule says why not. */
  accepts: (page: FormPageHandle, businessType: string) => Promise<boolean>;
}

const seals = (page: FormPageHandle) =>
  page.getFormData() as FormValues & MasterSeals & { signatureList?: SealParty[] };

export const MASTER: Agreement = {
  form: 'contractFactorMain',
  document: 'masterContractId',
  async accepts(page, businessType) {
    if (!checkFactorSealMethod(seals(page))) return false;
    const filled = { ...seals(page) };
    await fillCounterpartyLicense(filled, businessType);
    page.formChangeHandler(filled);
    return checkMasterSignatureType(filled, businessType);
  },
};

export const SINGLE: Agreement = {
  form: 'singleFactorProtocol',
  document: 'factorUniqueId',
  accepts: async (page) => checkFactorSealMethod(seals(page).signatureList ?? []) && judgeSignatureType(seals(page)),
};

/** Only where somebody seals electronically a seal holder is named. */
export const sealHolders =
  (businessType: string): WrapColumns =>
  (columns) =>
    columns.map((column): ListColumn => {
      if (column.key !== 'sealPersonName') return column;
      const render: ListColumn['render'] = (value, row, at) =>
        showSealPersonName((row.content?.formData ?? {}) as SealParty, businessType)
          ? column.render?.(value, row, at)
          : '–';
      return { ...column, render };
    });
