/** What other areas show of leased assets. */

import { LoadingRows } from '@/components/LoadingRows';
import { later } from '@/components/later';

export * from './records';
export { financedPackages, worthOf } from './worth';

/** All that a project leases. */
export const SubjectMatterManagement = later(
  () => import('./SubjectMatterManagement'),
  () => <LoadingRows />,
);
