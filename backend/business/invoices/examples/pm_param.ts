/*
 * Supplies the titles of the codes that bills are kept with. The select fields of the templates
 * find them by the first argument, such as billedFor, so that name and the codes have to stay the
 * same on both sides.
 */
import { typesOf } from '@backend/exampleData/params';
import { STAGES } from '@/business/invoices/records';

const type = typesOf('发票管理');

/**
 * The stages are taken from STAGES, so one that is added there gets its title here by itself.
 */
export const examples = [
  type('taxInterface', '金税接口', [['01', 'true', 'true']]),
  type('makeInvoiceType', '票据类型', [
    ['00', '发票', 'Invoice'],
    ['01', '收据', 'Receipt'],
  ]),
  type('billedFor', '开票款项', [
    ['00', '本金', 'Principal'],
    ['01', '租金/利息', 'Rent'],
    ['02', '手续费', 'Handling fee'],
    ['03', '保证金', 'Deposit'],
    ['04', '逾期利息', 'Late charge'],
    ['05', '销售折扣', 'Sales discount'],
    ['06', '保理费', 'Factoring fee'],
    ['07', '违约金', 'Compensation'],
  ]),
  type('invoiceState', '开票进度', [
    ['00', '未开票/收据', 'None yet'],
    ['01', '已申请开票', 'Applied for'],
    ['02', '部分开票', 'Partly invoiced'],
    ['03', '已驳回', 'Rejected'],
    ['04', '已作废', 'Void'],
    ['05', '已提交开票', 'Handed in'],
    ['06', '已开票', 'Invoiced'],
  ]),
  type(
    'billStage',
    '票据状态',
    Object.entries(STAGES).map(([code, { title }]) => [code, ...title] as const),
  ),
];
