/** Processors that act on what stands around the changed field: the document of a row, or the list of a search. */
import type { FormValues } from '@/core/documents';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import type { QueryListHandle } from '@/lists/contract';

/** The payment type whose rows collect all that is still open. */
const COLLECTS_ALL = '11';

export const linkCalc: Rules['linkCalc'] = {
  collectAmountProcessor(call) {
    const own = call.auditFormData?.uniqueId;
    return changeDocument(call, `collectAmountProcessor ${own}`, 1000, ({ otherList }) => {
      if (call.changedValue !== COLLECTS_ALL || !own || !otherList) return undefined;
      const thisCollectAmount = call.refData?.unCollectedAmount;
      const rows = otherList as FormValues[];
      return { otherList: rows.map((row) => (row.uniqueId === own ? { ...row, thisCollectAmount } : row)) };
    });
  },

  /** Asks anew once the search form holds the change. */
  requeryListProcessor({ refData }) {
    const list = refData?._rootQueryListComponent as QueryListHandle | undefined;
    setTimeout(() => void list?.onQuery());
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    collectAmountProcessor: ['合计写入上级单据', 'Total for the document above'],
    requeryListProcessor: ['重新查询列表', 'Asks for the rows anew'],
  },
};
