/*
 * Sets out sample runs as data: under each key stand the users whose hands it passes through, as
 * names with spaces between, what it is given and, for some, what is filled in.
 */
import type { Trials } from '@backend/testing';
import { refundRest } from './flows';

export const trials: Trials = {
  marginReturn: { hands: 'zhangwei chenjing lina wangqiang', given: { loanId: 'loan1' } },
  marginDeduction: {
    hands: 'wangqiang tangli',
    given: { loanId: 'loan5' },
    filledIn: { deductList: [{ id: 'receivable5term9', thisCollectAmount: 1000 }], operateMoneyOk: 1000 },
  },
  // Nobody has claimed this receipt: all of it can go back.
  paymentOtherRefund: {
    hands: 'wangqiang gaofei tangli wangqiang',
    // A function, because the item must first exist: refundRest creates the refund in the store,
    // and its itemId is what the run starts from.
    given: (store) => ({ itemId: refundRest(store, 'inflow2term10', { now: new Date() }).itemId }),
  },
  paymentOtherProcess: {
    hands: 'zhangwei gaofei tangli wangqiang',
    given: { projectUniqueId: 'project1' },
    filledIn: {
      deductActualAmountPaid: 1000,
      bankInstructionsList: [
        {
          payee: '评估公司',
          bankAccountName: '评估公司',
          openingBank: '招商银行',
          bankAccountNo: '1',
          payeeAmount: 1000,
        },
      ],
    },
  },
  LawFeePaymentApply: { hands: 'zhaolei hejun zhaolei wangqiang', given: { lawFeeUniqueId: 'agency5fee02' } },
};
