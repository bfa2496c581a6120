/*
 * Checks what stops a refund: amounts, payees and accounts are varied around one valid request of
 * 1000. Each case names a piece of the first text of the refusal, or undefined where the request
 * has to pass.
 */
import { expect, test } from 'vitest';
import { instructionsFault, refundFault } from './refunds';

const account = { payee: '甲', bankAccountName: '甲', bankAccountNo: '1', openingBank: '招商银行' };
const paying = (...amounts: number[]) => ({
  deductActualAmountPaid: 1000,
  bankInstructionsList: amounts.map((payeeAmount) => ({ ...account, payeeAmount })),
});

// 999.995 and 0.005 add up to 1000, so the sum is right and only the check for whole cents can
// refuse them.
test.each([
  ['the whole amount', paying(400, 600), undefined],
  ['nobody', paying(), '收款人信息'],
  ['less', paying(999.99), '不等于'],
  ['parts of a cent', paying(999.995, 0.005), '精确到分'],
  [
    'an unknown bank',
    { ...paying(1000), bankInstructionsList: [{ ...account, openingBank: '', payeeAmount: 1000 }] },
    'Opening Bank',
  ],
  [
    'somebody else',
    { ...paying(1000), bankInstructionsList: [{ ...account, bankAccountName: '乙', payeeAmount: 1000 }] },
    '原付款人甲',
  ],
  [
    'another account in the same name',
    { ...paying(1000), bankInstructionsList: [{ ...account, bankAccountNo: '2', payeeAmount: 1000 }] },
    '不是甲登记的账号',
  ],
])('money that goes back to %s', (_, values, fault) => {
  const said = refundFault(values, { left: 1000, payers: ['甲'], accounts: [account] })?.[0];
  if (fault) expect(said).toContain(fault);
  else expect(said).toBeUndefined();
});

test('no more goes back than is left, and other payments have no such bound', () => {
  // One cent too much is enough: the limit is checked first, and its text names the amount that is
  // left.
  expect(refundFault(paying(1000), { left: 999.99, payers: ['甲'], accounts: [] })?.[0]).toContain('999.99');
  expect(instructionsFault(paying(1000))).toBeUndefined();
});
