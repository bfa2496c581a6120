/** Processes on money that goes back to customers. */
import { text } from '../../exampleTexts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  sendBack,
  submit,
  type UnitOfStation,
  veto,
} from '../definition';

/**
 * The form as it is filled in, which only the first station uses.
 */
const request: UnitOfStation = {
  id: 'marginReturn',
  name: text(['退还申请', 'Refund request']),
  page: 'receipts/MarginReturn',
};
/**
 * The spread keeps id and name and changes the page. As it isn't required, describeUnit reports it
 * as completed, and the later stations have only their opinion left to write.
 */
const shown: UnitOfStation = { ...request, page: 'receipts/MarginReturnShown', required: false };

/**
 * Act 1 hands the work to acts 2 and 3 together, and both lead on to 4. Act 2 has to name its
 * successor: without next, transitionsOf would take the following station in the list, which is
 * act 3. Act 4 needs none, because nothing follows it and transitionsOf then gives 'end'.
 */
export const definitions: ProcessDefinition[] = [
  {
    key: 'marginReturn',
    name: text(['保证金退还流程', 'Deposit refund']),
    stations: [
      {
        act: 1,
        name: text(['退还申请', 'Refund request']),
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [request],
        operations: [submit(), abort()],
        next: [{ to: [2, 3] }],
      },
      // Whether the contract has ended and whether anything is still owed, checked at the same time.
      {
        act: 2,
        name: text(['运营复核', 'Check by operations']),
        roles: ['OP'],
        units: [shown, opinion()],
        operations: [submit(), sendBack()],
        next: [{ to: 4 }],
      },
      {
        act: 3,
        name: text(['风险复核', 'Check by risk management']),
        roles: ['CA'],
        units: [shown, opinion()],
        operations: [submit(), sendBack()],
        next: [{ to: 4 }],
      },
      {
        act: 4,
        name: text(['财务付款', 'Payment']),
        roles: ['Finance'],
        units: [shown, opinion()],
        operations: [approve({ name: text(['确认付款', 'Confirm the payment']) }), sendBack(), veto()],
      },
    ],
  },
];
