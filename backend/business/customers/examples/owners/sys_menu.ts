/*
 * Hangs a submenu for the people in charge of customers below the customer menu, and five screens
 * below that submenu.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Four of the screens use this list; the one that changes operations names its own roles, without
 * BDHead.
 */
const HEADS = ['SalesHead', 'BDHead', 'OPTL', 'admin'];

export const examples = [
  ...menu('menu-customers', [['menu-owners', ['管户管理', 'Managers'], '']]),
  ...menu('menu-owners', [
    ['menu-op-change', ['OP变更', 'Operations'], '', '/Customer/OPChange', ['SalesHead', 'OPTL', 'admin']],
    ['menu-manager-history', ['管户变更历史', 'Manager log'], '', '/Customer/SalesChangeHistory', HEADS],
    ['menu-op-history', ['OP变更历史', 'Operations log'], '', '/Customer/OPChangeHistory', HEADS],
    ['menu-sales-mapping', ['Sales与BD对应', 'Sales and BD'], '', '/Customer/SalesAndBDMapping', HEADS],
    ['menu-op-mapping', ['OP对应关系', 'Sales and OP'], '', '/Customer/OPWorkingMapping', HEADS],
  ]),
];
