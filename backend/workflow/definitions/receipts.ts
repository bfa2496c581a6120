/** Processes on money that goes back to customers. */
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

const request: UnitOfStation = { id: 'marginReturn', name: '退还申请', page: 'receipts/MarginReturn' };
const shown: UnitOfStation = { ...request, page: 'receipts/MarginReturnShown', required: false };

export const definitions: ProcessDefinition[] = [
  {
    key: 'marginReturn',
    name: '保证金退还流程',
    stations: [
      {
        act: 1,
        name: '退还申请',
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [request],
        operations: [submit(), abort()],
        next: [{ to: [2, 3] }],
      },
      // Whether the contract has ended and whether anything is still owed, checked at the same time.
      {
        act: 2,
        name: '运营复核',
        roles: ['OP'],
        units: [shown, opinion()],
        operations: [submit(), sendBack()],
        next: [{ to: 4 }],
      },
      {
        act: 3,
        name: '风险复核',
        roles: ['CA'],
        units: [shown, opinion()],
        operations: [submit(), sendBack()],
        next: [{ to: 4 }],
      },
      {
        act: 4,
        name: '财务付款',
        roles: ['Finance'],
        units: [shown, opinion()],
        operations: [approve({ name: '确认付款' }), sendBack(), veto()],
      },
    ],
  },
];
