import { nameOf } from '@backend/story/customers';
import { lessees, programme } from '@backend/story/manufacturer';
import { written } from '@backend/story/records';
import { sumOf } from '@/core/money';

const amount = sumOf(
  lessees.filter(({ loan }) => loan),
  'amount',
);

/** Where the manufacturer gets the money for its lessees. */
export const examples = [
  written(
    'account9',
    {
      manufactureLoanId: 'loanapplication9',
      actualAmount: amount,
      lendAccount: [
        {
          id: 'account9row',
          accountName: nameOf(programme.manufacturer),
          openingBank: '上海银行浦东分行',
          bankAccountNo: '31600703001234567',
          amountPayment: amount,
        },
      ],
      _isValidate: true,
    },
    { by: 'huangbo', on: -3, schemaUniqueCode: 'accountMaintenance' },
  ),
];
