/*
 * Describes the start page for checks after the payout: customers are ticked in a list, then a
 * dialog asks for the period and the kind. contextMap brings both together under the names that
 * beginChecks reads.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('afterRentCheckProcess', {
    queryCode: 'customersToCheck',
    serviceName: 'archive',
    emptyMsg: text(['请先勾选客户', 'Please tick a customer first']),
    modalConfig: {
      schemaCode: 'afterRentCheckPeriod',
      modalProps: { title: text(['贷后检查', 'Check after the payout']) },
    },
    contextMap: {
      custIdList: ['custId'],
      checkYear: 'modalFormData.checkYear',
      checkQuarter: 'modalFormData.checkQuarter',
      checkKind: 'modalFormData.checkKind',
    },
  }),
];
