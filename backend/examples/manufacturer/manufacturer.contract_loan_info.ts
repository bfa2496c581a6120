/*
 * Turns each loan asked for into a record through `written`, where the neighbouring examples use
 * `released`. Customer and payee are both the manufacturer, who gets the lessee's full amount; the
 * lessee appears by name and id.
 */
import { loansAskedFor, programme } from '../../story/manufacturer';
import { day, written } from '../../story/records';

export const examples = loansAskedFor.map(({ id, lessee }, at) =>
  written(
    id,
    {
      loanNum: `CS000${at + 1}`,
      projectUniqueId: programme.id,
      projectQuotationUniqueId: lessee.id,
      custId: programme.manufacturer,
      custName: lessee.name,
      loanAmount: lessee.amount,
      estimateLoanDate: day(7),
      payeeInfo: [{ custId: programme.manufacturer, chargeAmount: lessee.amount }],
      _isValidate: true,
    },
    { by: 'huangbo', on: -4, schemaUniqueCode: 'tenantLoanInfo' },
  ),
);
