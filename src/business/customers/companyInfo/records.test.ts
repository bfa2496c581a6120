/*
 * A table of companies with what `whatIsTwice` answers for each; where both kinds of contact are
 * doubled, the invoice message is expected, because that role is checked before the one for
 * notices.
 */
import { expect, test } from 'vitest';
import { whatIsTwice } from './records';

const toBills = { isNotBill: '1' };
const [forInvoices, forNotices] = [{ contractRole: '0' }, { contractRole: '1' }];

test.each([
  ['one of each', { EMSContactAddr: [toBills, { isNotBill: '0' }], EMSContact: [forInvoices, forNotices] }, undefined],
  ['two addresses', { EMSContactAddr: [toBills, toBills] }, '只能有一个发票寄送地址'],
  ['two of both', { EMSContact: [forNotices, forInvoices, forInvoices, forNotices] }, '发票寄送人角色已存在'],
  ['two for notices', { EMSContact: [forNotices, forNotices] }, '通知书寄送人角色已存在'],
])('%s', (_, company, said) => expect(whatIsTwice(company)).toBe(said));
