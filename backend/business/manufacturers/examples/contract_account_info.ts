/*
 * Shows a payout to a manufacturer, made in one sum to its own bank account. The single account
 * row carries the whole amount, so the rows add up to actualAmount.
 */
import { accountOf } from '@backend/business/customers/examples/customer_account_info';
import { companyOf } from '@backend/story/customers';
import { lessees, programme } from '@backend/story/manufacturer';
import { written } from '@backend/story/records';
import { sumOf } from '@/core/money';

/**
 * Lessees without a loan are left out, as nothing is paid out for them.
 */
const amount = sumOf(
  lessees.filter(({ loan }) => loan),
  'amount',
);

/**
 * The customer's bankAccountName is called accountName in the rows of this form.
 */
const { bankAccountName: accountName, openingBank, bankAccountNo } = accountOf(companyOf(programme.manufacturer));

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
          accountName,
          openingBank,
          bankAccountNo,
          amountPayment: amount,
        },
      ],
      _isValidate: true,
    },
    { by: 'huangbo', on: -3, schemaUniqueCode: 'accountMaintenance' },
  ),
];
