/** Who seals an agreement, and how. */
import { apart, type FieldRow, innerList } from '@backend/exampleData/templates';

/**
 * Party and name are only displayed. What is left to fill in is the way of sealing, which is
 * required, and who holds the seal.
 */
const PARTY: FieldRow[] = [
  ['custType', '签署方', 'Party', 'DisplayWidget', { paramCode: 'sealParty', width: 100, ...apart }],
  ['custName', '名称', 'Name', 'DisplayWidget', { width: 240, isDefaultSearchLabel: true, ...apart }],
  ['signatureMethod', '盖章方式', 'Seals', 'SelectParamWidget', { must: true, paramCode: 'sealMethod', ...apart }],
  ['sealPersonName', '用印人', 'Seal holder', 'InputWidget', apart],
];

/**
 * The parties are given, so their list allows neither adding nor removing; the second list sets no
 * such limits. Both are spread into the form of the single agreement.
 */
export const SEALS: FieldRow[] = [
  innerList('signatureList', '签署方', 'Parties', PARTY, { noAddButton: true, noRemoveButton: true }),
  innerList('electronicSignatureList', '电子签章', 'Electronic seals', [
    [
      'signatureType',
      '签章类型',
      'Signatures',
      'SelectParamWidget',
      { must: true, paramCode: 'signatureType', ...apart },
    ],
  ]),
];
