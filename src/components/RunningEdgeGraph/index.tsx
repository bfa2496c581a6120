import type { BusinessDocument } from '@/core/documents';
import { numFormat } from '@/core/money';
import { englishNameIn } from '@/core/utilsI18n';
import { RelationGraph } from '../RelationGraph';

interface Shareholder {
  custShareholderName?: string;
  shareholdingRatio?: number | string;
}

interface Props {
  shareholders: readonly BusinessDocument<Shareholder>[];
  custName: string;
  /** Identity of the element around the graph. */
  key1?: string;
}

/** The shareholders of a customer with what they hold of it; those who hold nothing are left out. */
export default function RunningEdgeGraph({ shareholders, custName, key1 }: Props) {
  const parties = shareholders.flatMap(({ uniqueId, content: { formData } }) => {
    const { custShareholderName = '', shareholdingRatio } = formData;
    const label = englishNameIn(formData, 'custShareholderName') ?? custShareholderName;
    return Number(shareholdingRatio) ? { id: uniqueId, label, relation: `${numFormat(shareholdingRatio, 2)}%` } : [];
  });
  return <div id={key1}>{parties.length > 0 && <RelationGraph of={custName} parties={parties} isRunning />}</div>;
}
