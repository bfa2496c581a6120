/*
 * Makes one row for each contract among the late terms of a customer. The terms come from
 * overdueCustomers and are grouped by contract; contract, project and open rents are then looked
 * up for each group.
 */
import { loansOf, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { dayOf, overdueCustomers } from '../overdueCustomers';

/** The contracts on which rents are late, with their projects. */
export const query: StoredQuery = (_, { store, now }) =>
  overdueCustomers(store, dayOf(now())).flatMap(({ customer, terms }) =>
    Object.entries(groupBy(terms, 'contractId')).map(([id, late]) => {
      const { projectUniqueId = '', ContractCode } = store.find('contract_main_info_res', id)?.content.formData ?? {};
      // The first collection wins where both know the id.
      const project = ['project_basic_info_res', 'projectFacting_basic_info_res']
        .map((name) => store.find(name, String(projectUniqueId)))
        .find(Boolean);
      // A term can have its rent paid and still owe late charges. With 0 overdue and 5 in charges
      // it adds 5 to unpaidLPCSum, but counts neither in terms nor in maxArrear.
      const unpaid = late.filter(({ overduePayment }) => overduePayment > 0);
      const open = loansOf(store, id).flatMap((loan) => openRentsOf(receivableOf(store, loan.id)));
      return {
        id,
        uniqueId: id,
        custName: customer.content.formData.custName,
        custEnglishName: englishNameOf(store, customer.id),
        projectNo: project?.content.formData.projectNo,
        contractCode: ContractCode,
        terms: unpaid.length,
        maxArrear: Math.max(0, ...unpaid.map(({ overdueDays }) => overdueDays)),
        overdueAmount: sumOf(unpaid, 'overduePayment'),
        unpaidLPCSum: sumOf(late, 'upaidOverdueInterest'),
        outstandingAmount: sumOf(open, 'openAmount'),
        collector: customer.content.formData.collector,
      };
    }),
  );
