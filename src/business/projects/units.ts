import { filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    projectUniqueId?: string;
    projectName?: string;
  }
}

export const units: UnitPage[] = [
  ...filledThenShown('projects/Project', {
    form: 'LeasingProjectBasic',
    service: 'contract',
    document: 'projectUniqueId',
    from: { custId: 'custId', custName: 'custName', projectName: 'projectName' },
  }),
  { key: 'taskguide/PartyDataList', page: () => import('./pages/PartyDataListPage') },
];
