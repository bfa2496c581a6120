/** Processors that act on what stands around the changed field: the document of a row, or the list of a search. */
import type { FormValues } from '@/core/documents';
import { whenPaused } from '@/engine/pendingWrites';
import { documentPage } from '@/engine/rules/documentPage';
import type { Rules } from '@/engine/rules/pluginContract';
import type { QueryListHandle } from '@/lists/contract';

/** The payment type whose rows collect all that is still open. */
const COLLECTS_ALL = '11';

export const linkCalc: Rules['linkCalc'] = {
  async collectAmountProcessor(call) {
    const page = documentPage(call);
    const own = call.auditFormData?.uniqueId;
    if (!page) return;
    await whenPaused(page, 'collectAmountProcessor', 1000, async () => {
      const rows = page.getFormData().otherList as FormValues[] | undefined;
      if (call.changedValue !== COLLECTS_ALL || !own || !rows) return;
      const thisCollectAmount = call.refData?.unCollectedAmount;
      const otherList = rows.map((row) => (row.uniqueId === own ? { ...row, thisCollectAmount } : row));
      await page.updateFormData({ otherList });
    });
  },

  /** Asks anew once the search form holds the change. */
  requeryListProcessor({ refData }) {
    const list = refData?._rootQueryListComponent as QueryListHandle | undefined;
    setTimeout(() => void list?.onQuery());
  },
};
