/*
 * Checks with one example row how a row is named: by its name and number, with date and amount
 * added where those don't suffice.
 */
import { expect, test } from 'vitest';
import type { DocumentSchema } from '@/admin/templates/types';
import type { ListRow } from './contract';
import { recordNameOf } from './recordName';

const field = (description: string, widgetName: string, more = {}) => ({
  description,
  uiSchema: { uiWidget: { widgetName, uiConfig: more } },
});
const schema: DocumentSchema = {
  properties: {
    custName: field('客户名称', 'InputWidget'),
    loanNum: field('借据编号', 'InputWidget'),
    payDate: field('支付日', 'DateWidget'),
    rent: { type: 'number', ...field('租金', 'InputNumberWidget', { precision: 2 }) },
  },
};

test('whoever deletes a row reads what tells it from its neighbours', () => {
  const row = { custName: '远途', loanNum: 'FK0006', payDate: '2026-10-01', rent: 110_200 };
  // The row stands among its own neighbours; recordNameOf leaves it out by identity, so an equal
  // copy would count as another row.
  const numberAmong = (one: ListRow, ...others: ListRow[]) => recordNameOf(one, schema, [one, ...others]).number;
  expect(recordNameOf(row, schema)).toEqual({ name: '远途', number: 'FK0006' });
  expect(numberAmong(row, { ...row, loanNum: 'FK0007' })).toBe('FK0006');
  expect(numberAmong(row, { ...row, payDate: '2026-11-01' })).toBe('FK0006　2026-10-01');
  // Without a number no shorter text suffices, so both date and amount are used.
  expect(numberAmong({ ...row, loanNum: undefined })).toBe('2026-10-01　110,200.00');
});
