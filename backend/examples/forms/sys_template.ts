/*
 * Defines two form templates that share one service and category, which `template` adds to
 * whatever content it is given. The schema of the demo is built here from short rows, while that
 * of the customer is imported ready made.
 */
import type { TemplateContent } from '@/admin/templates/types';
import { customerSchema } from './parts/customer';
import { fields, together } from './parts/fields';

const template = (uniqueCode: string, content: Omit<TemplateContent, 'serviceName' | 'category'>) => ({
  uniqueCode,
  content: { serviceName: 'archive', category: 'customer', ...content },
});

/**
 * Even a single group goes through `together`, because that is what numbers the fields: `name`
 * gets 1 and `remark` 4.
 */
const demo = together(
  fields([
    ['name', '名称', 'Name', 'InputWidget', { must: true }],
    ['date', '日期', 'Date', 'DateWidget'],
    ['amount', '金额', 'Amount', 'InputNumberWidget', { precision: 2, rules: [{ min: 0 }] }],
    ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12 }],
  ]),
);

export const examples = [
  template('Demo11111', {
    title: '示例表单',
    collectionName: 'example_demo',
    schema: {
      type: 'object',
      ...demo,
      buttons: [{ btnName: '保存', enName: 'Save', type: 'primary', onClick: 'saveHandler' }],
    },
  }),
  template('exampleCustomer', { title: '客户档案', collectionName: 'example_customer', schema: customerSchema }),
];
