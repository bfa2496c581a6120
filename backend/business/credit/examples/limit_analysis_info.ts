import { written } from '@backend/story/records';

/** What the analyst wrote on the application with which deal 1 began. */
export const examples = [
  written(
    'analysis1',
    {
      applyId: 'apply1',
      custId: 'cust1001',
      custName: '江宁安和医院有限公司',
      recommendedAmount: 10_400_000,
      term: 36,
      operations: '三级民营医院，开放床位 500 张，门诊量连续三年增长；CT 和磁共振满负荷使用。',
      finances: '收入稳定增长，资产负债率 61%。',
      repayment: '医保和自费诊疗收入，按季覆盖租金 2.1 倍。',
      security: '集团和实际控制人夫妇保证，另有办公楼抵押和应收账款质押。',
      risks: '医保结算周期延长时现金流偏紧。',
      _isValidate: true,
    },
    { by: 'lina', on: -450, schemaUniqueCode: 'analysisApplication' },
  ),
];
