import type { UnitPage } from '@/workflow/unitPage';

export const units: UnitPage[] = [
  /** The work is to hand in files; the unit's settings say which and how many. */
  { key: 'files/Attachments', page: () => import('./pages/AttachmentUnit') },
  /**
   * The work is to fill in a document. `templateSign` names its template, `document` the key of the process context that
   * holds the id of its record; `right` "true" lets it only be read.
   */
  { key: 'files/Document', page: () => import('./pages/DocumentUnit') },
];
