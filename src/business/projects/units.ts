import { filledThenShown } from '@/workflow/unitPage';

export const units = filledThenShown('projects/Project', {
  form: 'LeasingProjectBasic',
  service: 'contract',
  document: 'projectUniqueId',
  from: { custId: 'custId', custName: 'custName', projectName: 'projectName' },
});
