/**
 * Short forms for the menu entries and permissions of the example data:
 *
 *   export const examples = menu('menu-contracts', [
 *     ['menu-cancelled', ['已撤销合同', 'Cancelled contracts'], '', '/Contract/cancelled', ['OP', 'OPTL']],
 *   ]);
 *
 * Roles are named by their codes. Whoever holds an entry also sees what stands above it.
 */
import { type Title, text } from '@backend/server/texts';

type MenuRow = readonly [
  id: string,
  title: Title,
  icon: string,
  /** A group has none, and nobody to grant it to. */
  path?: string,
  grantedTo?: readonly string[],
  /** The key of a permission without which the entry doesn't show. */
  functionString?: string,
];

/** The entries below another one, or with '' those on top. */
export const menu = (parentId: string, rows: readonly MenuRow[]) =>
  rows.map(([id, title, menuIcon, menuPath = '', grantedTo = [], functionString]) => ({
    id,
    name: text(title),
    menuPath,
    menuIcon,
    parentId,
    valid: '1',
    grantedTo,
    ...(functionString && { functionString }),
  }));

interface ListRights {
  /** The titles of the list's columns by their codes: a role may see some of them only. */
  columns?: Readonly<Record<string, string>>;
  /** A role may see some of the rows only. */
  hasRowRules?: boolean;
}

type PermissionRow = readonly [key: string, title: Title, grantedTo: readonly string[], list?: ListRights];

const idOf = (key: string) => `permission-${key.replaceAll(':', '-')}`;

/** The permissions below another one, or with '' those that open a screen. */
export const permissions = (above: string, rows: readonly PermissionRow[]) =>
  rows.map(([functionString, title, grantedTo, { columns, hasRowRules = false } = {}]) => ({
    id: idOf(functionString),
    name: text(title),
    functionString,
    accessType: above ? '2' : '1',
    rowFilter: hasRowRules ? '1' : '0',
    columnFilter: columns ? '1' : '0',
    parentId: above && idOf(above),
    valid: '1',
    grantedTo,
    ...(columns && { dataResources: resources(functionString, columns) }),
  }));

const resources = (key: string, columns: Readonly<Record<string, string>>) =>
  Object.entries(columns).map(([code, name], at) => ({
    id: `${key.split(':')[0]}-${code}`,
    code,
    name,
    sort: (at + 1) * 10,
  }));
