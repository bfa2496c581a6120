import { notify } from '@backend/home/notices';
import type { Store } from '@backend/server/contract';
import { holdersOf } from '@backend/workflow/people';
import { differenceBy, uniq } from 'lodash-es';
import type { Guarantee, Limit } from '@/business/credit/records';

/** Who stands in for a limit, and how. */
export const standing = ({ guarantorId, guaranteeType }: Guarantee) => `${guarantorId} ${guaranteeType}`;

/** Operations prepare the papers for those who no longer stand in for a limit that comes into force. */
export function tellOfReliefs(store: Store, id: string, limit: Limit, sent: { by: string; at: Date }): void {
  const { custName, custEnglishName, limitCode, guarantees = [] } = limit;
  const before = store.find('limit_credit_info_res', id)?.content.formData.guarantees ?? [];
  const relieved = differenceBy(before, guarantees, standing);
  if (!relieved.length) return;
  const named = (field: 'guarantorName' | 'guarantorEnglishName') =>
    uniq(relieved.map((one) => one[field] ?? one.guarantorName));
  const notice = {
    receivers: holdersOf(store, ['OP']),
    title: '担保解除',
    enTitle: 'Security released',
    content: `${custName}的额度${limitCode}不再由以下担保方担保：${named('guarantorName').join('、')}`,
    enContent: `No longer secured by ${named('guarantorEnglishName').join(', ')}: limit ${limitCode} of ${custEnglishName ?? custName}`,
  };
  notify(store, notice, sent);
}
