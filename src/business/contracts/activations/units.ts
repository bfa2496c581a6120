/*
 * Registers the project list as a process page, imported when needed.
 */
import type { UnitPage } from '@/workflow/unitPage';

export const units: UnitPage[] = [
  { key: 'contracts/AfterRentProjects', page: () => import('./pages/AfterRentProjectList') },
];
