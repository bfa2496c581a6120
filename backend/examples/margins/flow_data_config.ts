/*
 * Ties the page that starts the `marginDeduction` process to that process, with one looked-up id
 * in both places. `contextMap` carries four values over under unchanged names, and `emptyMsg` is
 * given in Chinese and English.
 */
import { text } from '../../exampleTexts';
import { definitionId } from '../../workflow/definitions';

const flowDefId = definitionId('marginDeduction');

export const examples = [
  {
    id: 'flowConfig-marginDeduction',
    schemaUniqueCode: 'flowSubmitConfig',
    content: {
      formData: {
        flowDefId,
        flowCreatePageConfig: {
          procDefId: flowDefId,
          queryCode: 'maginInfo',
          serviceName: 'contract',
          emptyMsg: text(['请先勾选保证金！', 'Please tick a deposit first!']),
          contextMap: { loanId: 'loanId', payer: 'payer', custName: 'custName', custEnName: 'custEnName' },
        },
      },
    },
  },
];
