/*
 * Ties page keys to the modules that draw steps and operation dialogs. The entries hold import
 * functions, so a module is loaded when its function is called and not together with this table.
 */
import { operationPageKeys } from './constants';
import { opinionChecks } from './opinion/opinions';
import { drawnThenShown, type OperationPage, type UnitPage } from './unitPage';

export const units: UnitPage[] = [
  drawnThenShown('taskguide/FactorDocumentList', () => import('./unit/pages/FactorDocumentListPage')),
  { key: 'taskguide/ApplicationAttributes', page: () => import('./unit/pages/ApplicationAttributesUnitPage') },
  { key: 'taskguide/BusinessUnitPanel', page: () => import('./unit/BusinessUnitPanel') },
  { key: 'taskguide/FlowBusinessUnit', page: () => import('./unit/FlowBusinessUnit') },
  {
    key: ['taskguide/Opinion', 'taskguide/OpinionBusinessUnit'],
    // Both keys lead to this one page. Its checks are imported directly, since they may be asked
    // while another unit is on screen and this page was not loaded.
    page: () => import('./opinion/OpinionUnit'),
    checks: opinionChecks,
  },
];

export const operationPages: OperationPage[] = [
  { key: operationPageKeys.sendBack, dialog: () => import('./dialogs/SendBack') },
  { key: operationPageKeys.nextParticipant, dialog: () => import('./dialogs/NextParticipant') },
  { key: operationPageKeys.receiver, dialog: () => import('./dialogs/Receiver') },
  { key: operationPageKeys.branch, dialog: () => import('./dialogs/Branch') },
  { key: operationPageKeys.askOpinion, dialog: () => import('./dialogs/AskOpinion') },
];
