/*
 * Puts the lawsuit application into the start menu, and the list of lawsuits and their progress
 * into the assets menu, each entry with its path and roles.
 */
import { menu } from '@backend/exampleData/menus';

const READERS = ['Legal', 'Collector', 'CRO', 'CA'];

export const examples = [
  ...menu('menu-start', [
    [
      'menu-start-lawsuit',
      ['诉讼申请', 'Lawsuit application'],
      '',
      '/taskguide/start/lawsuitApplication',
      ['Collector', 'Legal'],
    ],
  ]),
  ...menu('menu-assets', [
    ['menu-lawsuits', ['诉讼案件', 'Lawsuits'], '', '/Lease/LitigationManagement', READERS],
    ['menu-lawsuit-progress', ['诉讼跟踪', 'Progress of lawsuits'], '', '/Lease/Legalcasetrack', READERS],
  ]),
];
