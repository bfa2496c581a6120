/** Shortcuts of a user to screens of the own menu, kept on the server. */
import { formFields, strict, where, whereForm } from '@/core/documents';
import { getMenuData, type MenuEntry } from '@/core/menu';
import { checkAuthority } from '@/core/routing/authority';
import { flatTree } from '@/core/trees';
import { signedInUser } from '@/core/user';
import { HOME_PATHS } from './constants';

/**
 * Spread into each request below, so that reading, creating and updating meet the same collection.
 */
const PLACE = { collectionName: 'quick_start_card', serviceName: 'archive' } as const;

declare module '@/core/documents' {
  interface Records {
    quick_start_card: { userId?: string; paths?: readonly string[] };
  }
}

/** Until users choose their own: those that their menu has, in this order, with their icons. */
const USUAL: Readonly<Record<string, string>> = {
  '/Customer/customers': 'team',
  '/Collection/CollectionDesk': 'phone',
  '/Lease/LitigationManagement': 'audit',
  '/business/credit/FlowCreate': 'safety-certificate',
  '/taskguide/start/drawdown': 'file-add',
  '/receiptAndPaymentManage/accountReceivableQuery': 'pay-circle',
  '/Receipts/receivables': 'pay-circle',
  '/market/plan': 'calendar',
  '/Customer/CustVisit': 'contacts',
  '/business/credit/limitCollectQuery': 'fund',
  '/Collection/statementSum': 'account-book',
  '/receiptAndPaymentManage/verificationManage': 'file-done',
  '/receiptAndPaymentManage/paymentRegister': 'bank',
  '/quotationManage/quotationBasicInfoQuery': 'calculator',
  '/FlowMonitor/FlowMonitor': 'project',
  '/Receipts/loanBalances': 'wallet',
  '/Contract/query': 'file-text',
  '/ElectronicSign/account': 'signature',
  '/FileManagement/FileManagementDebtor': 'folder',
  '/Lease/LeaseSchemaList': 'car',
};
const FIRST = 6;

/**
 * Only paths are kept on the server. Name, icon and group are taken from the menu each time, so
 * they follow its changes.
 */
export interface Shortcut {
  path: string;
  name: string;
  icon: string;
  /** What stands above it in the menu. */
  group: string;
}

/** Where shortcuts can lead: to the screens of the menu. */
export function screensOf(tree: readonly MenuEntry[]): Shortcut[] {
  // Each top group is flattened by itself, so that its name and icon are at hand for the screens
  // below it. Entries without a path, with children, of the home page or without authority drop
  // out. The icon is the first that isn't empty: the entry's own, the one in `USUAL`, the group's,
  // then `appstore`.
  return getMenuData(tree).flatMap((group) =>
    flatTree([group])
      .filter((entry) => entry.menuPath && !entry.children?.length && !HOME_PATHS.includes(entry.menuPath))
      .filter(({ authority }) => checkAuthority(authority, true, false))
      .map(({ menuPath: path, name, icon }) => ({
        path,
        name,
        icon: icon || USUAL[path] || group.icon || 'appstore',
        group: group.name,
      })),
  );
}

/**
 * The order is that of `USUAL`, not of the menu. The cut comes after the filter, so paths that the
 * menu lacks take up no place: with the first two missing, the third to the eighth are still
 * considered.
 */
export const usualAmong = (screens: readonly Shortcut[]): string[] =>
  Object.keys(USUAL)
    .filter((path) => screens.some((screen) => screen.path === path))
    .slice(0, FIRST);

/** Nothing while the user hasn't chosen any. */
export async function chosenShortcuts(): Promise<{ id: string; paths: readonly string[] } | undefined> {
  const userId = signedInUser().currentUser?.id;
  // Found by the user's id inside the form data, not by the document's id. A document without
  // paths answers an empty list, which differs from undefined, the answer when there is no
  // document.
  const [own] = await strict.getDocumentsByCondition({ payLoad: { ...PLACE, searchFactors: whereForm({ userId }) } });
  return own && { id: own.id, paths: own.content.formData.paths ?? [] };
}

/** Answers the id under which they are kept. */
export async function keepShortcuts(id: string | undefined, paths: readonly string[]): Promise<string> {
  // Without an id this is the first time: user 42 gets the document `shortcuts-42`. Callers need
  // the answered id for the next call, which then updates instead of creating again.
  if (!id) {
    const userId = signedInUser().currentUser?.id;
    const own = `shortcuts-${userId}`;
    await strict.createDocuments({ ...PLACE, documents: [{ id: own, content: { formData: { userId, paths } } }] });
    return own;
  }
  // Names `paths` alone; `userId` was written at creation, and `chosenShortcuts` searches by it.
  await strict.updateFields({ ...PLACE, searchFactors: where({ id }), fieldFactors: formFields({ paths }) });
  return id;
}
