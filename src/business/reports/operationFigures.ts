/** Key figures of customers, read from their statements by the subjects of the rows. */

import { multiply } from '@/core/money';
import type { ListRow } from '@/lists/contract';
import { inTemplateRows } from './panes';
import { periodLabel } from './periods';
import type { Suite } from './suites';
import { yuanIn } from './units';

/** By sheet: each figure with the subjects that it may stand under. */
const FIGURES: Readonly<Record<string, Readonly<Record<string, readonly string[]>>>> = {
  资产负债表: {
    ownershipInterest: ['所有者权益(或股东权益)合计', '所有者权益（或股东权益）合计'],
    totalLiabilities: ['负债合计'],
    totalAssets: ['资产总计', '资产合计'],
  },
  利润表: {
    operatingReceipt: ['其中：营业收入', '一、营业收入'],
    operatingProfit: ['营业利润', '二、营业利润（亏损以“－”号填列）'],
    financialCost: ['财务费用', '财务费用（收益以“－”号填列）'],
  },
};

/** Each row of the list brings its report as `received`. Of several rows with a subject the last one counts. */
export function addFigures(rows: readonly ListRow[]): void {
  for (const { received, content } of rows) {
    if (!received || !content) continue;
    const { formData, panes = [] } = (received as Suite).content;
    for (const pane of panes) {
      const figures = Object.entries(FIGURES[pane.content.formData?.name ?? ''] ?? {});
      for (const row of inTemplateRows(pane.content.sheetData ?? [])) {
        const subject = String(row?.[1]?.value ?? '');
        for (const [name, subjects] of figures) {
          if (subjects.includes(subject)) content.formData[name] = inYuan(row[2]?.value, formData.unit);
        }
      }
    }
    const label = periodLabel(formData);
    if (label) content.formData.reportIssueYear = label;
  }
}

/** Reports in different units stand below each other; a text that is no amount stays as it is. */
function inYuan(value: unknown, unit: string | undefined): unknown {
  const amount = multiply(value, yuanIn(unit));
  return Number.isNaN(amount) ? value : amount;
}
