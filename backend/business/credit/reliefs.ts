import { notify } from '@backend/home/notices';
import type { Store } from '@backend/server/contract';
import { holdersOf } from '@backend/workflow/people';
import { differenceWith, uniq } from 'lodash-es';
import type { Guarantee, Limit } from '@/business/credit/records';

type Guarantees = readonly Guarantee[];

/** Whether two rows are about one guarantee. What is mortgaged or pledged may have got its name since. */
function isSame(one: Guarantee, other: Guarantee): boolean {
  const [name, otherName] = [one, other].map(({ assetsName }) => assetsName || undefined);
  return (
    one.guarantorId === other.guarantorId &&
    one.guaranteeType === other.guaranteeType &&
    (name === otherName || !name || !otherName)
  );
}

export const without = (guarantees: Guarantees = [], others: Guarantees = []): Guarantee[] =>
  differenceWith(guarantees, others, isSame);

interface Asked {
  /** As they were when somebody began to ask for others. */
  before?: Guarantees;
  asked?: Guarantees;
  /** As they are in force by now. */
  now?: Guarantees;
}

/** What a request makes of the guarantees: who was released or has come since it began stays so. */
export const changedTo = ({ before, asked, now }: Asked): Guarantee[] => {
  const kept = without(asked, without(before, now));
  return [...kept, ...without(without(now, before), kept)];
};

/** Operations prepare the papers for those who no longer stand in for a limit that comes into force. */
export function tellOfReliefs(store: Store, id: string, limit: Limit, sent: { by: string; at: Date }): void {
  const { custName, custEnglishName, limitCode, guarantees = [] } = limit;
  const before = store.find('limit_credit_info_res', id)?.content.formData.guarantees ?? [];
  const relieved = without(before, guarantees);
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
