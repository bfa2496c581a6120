/*
 * Sets up the start page of the special price process: which fields of the ticked customer go into
 * the process, and what is said when none is ticked or the customer has such a process already.
 * `contextMap` gives each field its own name, as in `custId: 'custId'`.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('specialPriceApprove', {
    queryCode: 'specialPriceApproveStart',
    serviceName: 'customer',
    emptyMsg: text(['请先勾选数据！', 'Please tick a row first!']),
    contextMap: Object.fromEntries(
      ['sales', 'uniqueId', 'custId', 'custCode', 'custName', 'custEnName', 'standardAIR', 'standardXIRR'].map(
        (name) => [name, name],
      ),
    ),
    conditionArray: [
      {
        contextKey: 'custId',
        path: 'custId',
        message: text([
          '该数据处于特殊价格审批流程中，发起失败！',
          'The special price of this customer is being approved already!',
        ]),
      },
    ],
  }),
];
