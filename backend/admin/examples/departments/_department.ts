/*
 * Turns a table of departments into example entries that form a tree through `parentID`.
 */
import { entry, FORMS } from './parts/forms';

const ROWS: [id: string, title: string, above: string, head: string, duties: string][] = [
  ['business', '业务条线', 'root', '周敏', '开发客户，发起授信和项目'],
  ['business-leasing', '租赁业务组', 'business', '张伟', '直接租赁和售后回租'],
  ['business-factoring', '保理业务组', 'business', '黄波', '有追索权和无追索权保理'],
  ['support', '中后台条线', 'root', '唐丽', '运营、财务和风险管理'],
  ['support-operations', '运营组', 'support', '高飞', '用款受理、合同制作和用印'],
  ['support-finance', '财务组', 'support', '王强', '核销、付款、开票和记账'],
];

/**
 * Ids and parents get the same prefix, except `root`: `business-leasing` becomes
 * `department-business-leasing` under `department-business`, while `business` stays directly under
 * `root`.
 */
export const examples = ROWS.map(([id, title, parentID, head, duties]) =>
  entry(
    `department-${id}`,
    title,
    { parentID: parentID === 'root' ? parentID : `department-${parentID}` },
    FORMS.department,
    {
      head,
      duties,
    },
  ),
);
