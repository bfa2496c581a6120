/** The forms in which the contracts of a deal are listed. */
import { apart, type FieldRow, form, innerList } from '@backend/exampleData/templates';

/** A supplementary agreement has the same list, and ticks for itself what is signed anew. */
const IN_SUPPLEMENT = "props.taskGuideData.processDefinitionId == 'SupplementaryAgreement:SupplementaryAgreement'";

const ROW: Readonly<Record<string, FieldRow>> = {
  code: ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget', { width: 104, ...apart }],
  kind: ['contractType', '合同类型', 'Kind', 'DisplayWidget', { paramCode: 'contractKind', width: 116, ...apart }],
  trader: [
    'traderDisplay',
    '交易对手',
    'Counterparty',
    'DisplayWidget',
    { width: 160, isDefaultSearchLabel: true, ...apart },
  ],
  amount: [
    'guaranteeAmount',
    '担保金额',
    'Secures',
    'DisplayWidget',
    { width: 130, precision: 2, ...apart },
    { type: 'number' },
  ],
  missing: ['missing', '还缺', 'Missing', 'DisplayWidget', { width: 112, isState: true, ...apart }],
  chosen: [
    'select',
    '签订',
    'To be signed',
    'CheckboxWidget',
    { width: 64, showExpression: `!(${IN_SUPPLEMENT})`, ...apart },
  ],
  again: [
    'selectSupp',
    '重新签署',
    'Signed anew',
    'CheckboxWidget',
    { width: 84, showExpression: IN_SUPPLEMENT, ...apart },
  ],
  day: ['beforehandSignData', '拟签订日期', 'To be signed on', 'DateWidget', { width: 120, ...apart }],
};

/** The contracts of a deal in one of its steps. The page adds how each is, and what can be done with it. */
export const contractsIn = (...columns: readonly (keyof typeof ROW)[]) => {
  const rows = columns.flatMap((name) => (ROW[name] ? [ROW[name]] : []));
  return form([innerList('contractList', '合同', 'Contracts', rows, { noAddButton: true, noRemoveButton: true })]);
};
