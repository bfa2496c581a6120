/*
 * Options for the papers of a drawdown: the vouchers behind the receivables, and the files of its
 * contract.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('合同管理')('sourceDocument', '应收账款原始凭证', [
    ['0', '基础合同', 'Basic contract'],
    ['1', '发票', 'Invoices'],
    ['2', '验收证明', 'Proof of delivery'],
    ['3', '其他', 'Other'],
  ]),
  typesOf('合同管理')('drawdownFile', '用款合同文件', [
    ['contract', '协议', 'Agreement'],
    ['notice', '通知', 'Notice'],
  ]),
];
