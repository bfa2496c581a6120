/*
 * Puts a group for customer owners under the customers' menu and then fills it with five pages.
 * The second call names the id that the first one lists, so the two strings must stay equal.
 */
import { menu } from '../../exampleAccess';

/**
 * The page that changes an OP does not use this list: it names its own roles, which leave out
 * BDHead.
 */
const HEADS = ['SalesHead', 'BDHead', 'OPTL', 'admin'];

export const examples = [
  ...menu('menu-customers', [['menu-owners', ['管户管理', 'Who looks after whom'], '']]),
  ...menu('menu-owners', [
    ['menu-op-change', ['OP变更', 'Operations of customers'], '', '/Customer/OPChange', ['SalesHead', 'OPTL', 'admin']],
    ['menu-manager-history', ['管户变更历史', 'Changes of managers'], '', '/Customer/SalesChangeHistory', HEADS],
    ['menu-op-history', ['OP变更历史', 'Changes of operations'], '', '/Customer/OPChangeHistory', HEADS],
    [
      'menu-sales-mapping',
      ['Sales与BD对应', 'Sales and business development'],
      '',
      '/Customer/SalesAndBDMapping',
      HEADS,
    ],
    ['menu-op-mapping', ['OP对应关系', 'Operations of managers'], '', '/Customer/OPWorkingMapping', HEADS],
  ]),
];
