/** How much of a customer's debt is waived or written off. */
import type { FormValues } from '@/core/documents';
import { compareAmounts, readAmount, roundTo, subtractAmounts } from '@/core/money';
import { listIn } from '@/core/values';
import { changeDocument } from '@/engine/rules/changeDocument';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Aliases, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { actualAmounts } from '../waivers/actualAmounts';
import { type Activation, isChosen } from '../waivers/records';

export const linkCalc: Rules['linkCalc'] = {
  /** The oldest instalments come first, each up to what it is. */
  allocateWaiveAmount({ formData }) {
    const { applyWaiveAmount, waiveDetailList } = formData;
    const rows = listIn(waiveDetailList);
    let left = readAmount(applyWaiveAmount || 0);
    if (!left) return rows;
    return rows.map((row) => {
      const due = readAmount(row.planReceInst || 0);
      const waived = compareAmounts(left, 0) < 0 ? 0 : Math.min(left, due);
      left = subtractAmounts(left, due);
      return { ...row, applyWaiveAmountItem: roundTo(waived) };
    });
  },

  /** What a customer can be let off, and who stands in for it. Nothing is chosen yet. */
  debtsToWaive(call, { strict }) {
    return changeDocument(call, 'debtsToWaive', 0, async ({ custId }) => {
      const [found] = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(
        storedQuery({ serviceName: 'archive', collectionName: 'account_receivable' }, 'debtsToWaive', { custId }),
      );
      return { activationInfo: [], guaranteeInfo: [], ...found, actualWaiveAmt: 0, actualWriteOffAmt: 0 };
    });
  },

  /** Stands at the choice of an activation in its row, and at the kind of application. */
  waiveWriteOffActualAmount(call, { strict }) {
    const { changedValue, formData } = call;
    const isChoice = typeof changedValue === 'boolean';
    return changeDocument(call, 'waiveWriteOffActualAmount', 0, async (data: FormValues) => {
      const { custId, applyType, activationInfo } = data;
      const activations = listIn<Activation>(activationInfo).map((row) =>
        isChoice && row.activationUniqueId === formData.activationUniqueId ? { ...row, select: changedValue } : row,
      );
      const type = String((isChoice ? applyType : changedValue) ?? '');
      const chosen = activations.filter(isChosen);
      const amounts = await actualAmounts({ custId: String(custId ?? ''), type, chosen }, strict);
      return { ...(isChoice && { activationInfo: activations }), ...amounts };
    });
  },
};

export const aliases: Aliases = { linkCalc: { actualWaiveAmt: 'waiveWriteOffActualAmount' } };

export const titles: RuleTitles = {
  linkCalc: {
    debtsToWaive: ['客户的借据和担保', 'What a customer can be let off'],
    allocateWaiveAmount: ['减免金额分摊到各期', 'Waiver shared out over the instalments'],
    waiveWriteOffActualAmount: ['实际减免或核销金额', 'What is really waived or written off'],
  },
};
