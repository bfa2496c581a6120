/*
 * Runs requestFault on a request that is valid in itself, varying its fields or what is left, and
 * compares the first text of the refusal.
 */
import { expect, test } from 'vitest';
import { requestFault } from './paymentRequests';

/**
 * An undefined in "more" overrides the default too, which is how a case takes a field away.
 */
const payee = (payeeAmount: number, more = {}) => ({
  ...{ payeeEn: 'Tuoyan', payeeAmount, bankAccountNo: '1', openingBank: 'Bank', bankAccountName: 'Tuoyan' },
  ...more,
});
/**
 * The payees get 100 + 50.5 = 150.5, just the amount paid, so this passes with 150.5 left.
 */
const request = { deductActualAmountPaid: 150.5, bankInstructionsList: [payee(100), payee(50.5)] };

test.each([
  [{}, 150.5, undefined],
  [{ residuePaymentAmount: 0 }, 150.5, undefined],
  [{ residuePaymentAmount: -0.01 }, 150.5, '剩余可付款金额不能小于0，请重新维护！'],
  [{ deductActualAmountPaid: 150.49 }, 150.5, '实际付款金额（内扣后）不等于收款金额之和，请重新维护！'],
  [{}, 150.49, '实际付款金额（内扣后）不能大于本次付款明细未付款金额，请重新维护！'],
  // What is held back uses up the planned payment, too.
  [
    { chargeList: [{ chargeAmount: 1, ifDeduct: '1' }] },
    150.5,
    '实际付款金额（内扣后）不能大于本次付款明细未付款金额，请重新维护！',
  ],
  [
    { bankInstructionsList: [payee(150.5, { bankAccountNo: '', openingBank: undefined })] },
    150.5,
    '收款人 Tuoyan 对应的Bank Account No.为空，请重新维护之后再保存！',
  ],
  [
    { bankInstructionsList: [payee(150.5, { openingBank: undefined })] },
    150.5,
    '收款人Tuoyan对应的Opening Bank为空，请重新维护之后再保存！',
  ],
])('with %j, of %d that are left: %s', (more, left, fault) =>
  expect(requestFault({ ...request, ...more }, left)?.[0]).toBe(fault),
);
