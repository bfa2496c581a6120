/*
 * Builds the accounting menu in two steps: the top node, then its children, which hang on it by
 * the code `menu-accounting`. That code has to be the same in both calls, or the children lose
 * their parent.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Shared by the child items, so a change here applies to them together; the top node doesn't carry
 * it.
 */
const BOOKS = ['Finance', 'CFO'];

export const examples = [
  ...menu('', [['menu-accounting', ['会计核算', 'Accounting'], 'calculator']]),
  ...menu('menu-accounting', [
    ['menu-entries', ['会计分录', 'Accounting entries'], '', '/Accounting/entries', BOOKS],
    ['menu-reversals', ['凭证反冲', 'Reversals'], '', '/Accounting/reversals', BOOKS],
    ['menu-manual-entries', ['手工入账', 'Manual entries'], '', '/Accounting/manualEntries', BOOKS],
    ['menu-manual-clearing', ['手工清账', 'Manual clearing'], '', '/Accounting/manualClearing', BOOKS],
    ['menu-tally-details', ['明细账', 'Ledger'], '', '/Accounting/tallyDetails', BOOKS],
    ['menu-trial-balance', ['试算平衡表', 'Trial balance'], '', '/Accounting/trialBalance', BOOKS],
    ['menu-comparison', ['业财对账', 'Business and finance'], '', '/Accounting/comparison', BOOKS],
    ['menu-voucher-templates', ['凭证模板', 'Voucher templates'], '', '/Accounting/voucherTemplates', BOOKS],
    ['menu-cost-centers', ['成本中心对照', 'Cost centres'], '', '/Accounting/costCenters', BOOKS],
  ]),
];
