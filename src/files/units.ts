import type { UnitPage } from '@/workflow/unitPage';

/** A step whose work is to hand in files; its settings say which and how many. */
export const units: UnitPage[] = [{ key: 'files/Attachments', page: () => import('./pages/AttachmentUnit') }];
