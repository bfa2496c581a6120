/** The reports on which the limits in force were granted, as the processes kept them. */
import { groupBy } from 'lodash-es';
import { numFormat, sumOf } from '@/core/money';
import { nameOf } from '../../story/customers';
import { limits } from '../../story/deals';
import { written } from '../../story/records';

/**
 * Limits without approval are dropped before grouping, so an application with none approved gets
 * no report, and one approved in part counts only the approved limits.
 */
const inForce = Object.entries(
  groupBy(
    limits.filter(({ approved }) => approved),
    'apply',
  ),
);

/**
 * flatMap lets a group leave nothing behind by returning an empty array.
 */
export const examples = inForce.flatMap(([applyId, own]) => {
  const [first] = own;
  if (!first) return [];
  // The set keeps a customer with several limits from being named twice.
  const names = [...new Set(own.map(({ customer }) => nameOf(customer)))].join('、');
  const formData = {
    custId: first.customer,
    applyId,
    uniqueId: applyId,
    directoryId: 'report',
    templateSign: 'creditReport',
    flowID: applyId,
    catalogId: 'flowCatalog',
    name: `${nameOf(first.customer)}_授信报告.docx`,
    typeName: 'docx',
    exampleText: `${names}经营稳定，建议授信 ${numFormat(sumOf(own, 'total'), 2)} 元。`,
  };
  // Dated two days before the approval: approved 440 days back gives -442.
  return written(`report${applyId}`, formData, { by: 'lina', on: -(first.approved ?? 0) - 2 });
});
