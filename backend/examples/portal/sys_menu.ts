/*
 * Adds the admin's page of partner accounts to the system menu.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-system', [
  ['menu-partner-accounts', ['客户账户', 'Partner accounts'], 'idcard', '/Client/SystemAccountList', ['admin']],
]);
