/** Loans as lists show them, with how they stand. */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { releasedOf } from '@backend/store/versions';
import { pick } from 'lodash-es';
import { positionOf } from './positions';

/**
 * `as const` keeps the exact names, from which the type of a row gets its keys. A field added here
 * appears both in the rows and in their type.
 */
const SHOWN = [
  'custId',
  'custName',
  'loanNum',
  'contractId',
  'contractCode',
  'loanAmount',
  'actualLoanDate',
  'annualInterestRate',
  'chargeList',
  'marginList',
  'payeeInfo',
] as const;

/**
 * The position is worked out for `today` and spread last, so it wins over a loan's field of the
 * same name.
 */
export const loanRowsOn = (store: Store, today: string) =>
  store.all(releasedOf(LOANS)).map((loan) => {
    const { formData } = loan.content;
    // A loan may have no released contract: its business type is then empty and its lease type
    // undefined. The type may be a single value or a list, of which the first counts: 'lease' and
    // ['lease', 'other'] both give 'lease'.
    const contract = store.find(releasedOf('contract_main_info'), String(formData.contractId))?.content.formData;
    return {
      id: loan.id,
      uniqueId: loan.id,
      ...(pick(formData, SHOWN) as Record<(typeof SHOWN)[number], unknown>),
      custEnName: englishNameOf(store, formData.custId),
      businessType: String([contract?.businessType].flat()[0] ?? ''),
      leaseType: contract?.leaseType,
      ...positionOf(store, loan, today),
    };
  });
