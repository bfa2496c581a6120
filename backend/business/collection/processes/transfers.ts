/** Customers who are late go over to another collector. */
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  sendBack,
  shown,
  submit,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { saidIn } from '@backend/workflow/several';
import { owedIn } from '../customerProcesses';
import { areGivenAway, beginTransfer, settleTransfer, TRANSFERS } from '../transfers';

/**
 * Act 1 fills this in and act 2 gets it through `shown`. The `undefined` keeps `areGivenAway` in
 * the fifth place.
 */
const transfer = unitOf([
  'caseTransfer',
  ['案件移交', 'Hand-over of cases'],
  'collection/CaseTransfer',
  undefined,
  areGivenAway,
]);

/**
 * The request can be aborted only at act 1 by its creator, and vetoed only at act 2, where the CRO
 * may also send it back. `saidIn` and `owedIn` both take `TRANSFERS` and have to change together.
 * The keys under `keeps` start as null, before `beginTransfer` is given its turn.
 */
export const definitions: ProcessDefinition[] = [
  {
    key: 'caseTransfer',
    name: text(['案件移交流程', 'Hand-over of cases']),
    keeps: { procInstId: null, custIdList: null, custEntity: null, caseTransferId: null },
    stations: [
      {
        act: 1,
        name: text(['移交申请', 'Request']),
        usersFrom: 'creator.id',
        roles: ['Collector'],
        units: [transfer],
        operations: [submit(), abort()],
      },
      {
        act: 2,
        name: text(['风险总监审批', 'Approval by the CRO']),
        roles: ['CRO'],
        units: [shown(transfer), opinion()],
        operations: [approve(), sendBack(), veto()],
      },
    ],
    onStart: beginTransfer,
    restsOn: saidIn(TRANSFERS),
    amounts: owedIn(TRANSFERS),
    onEnd: settleTransfer,
  },
];
