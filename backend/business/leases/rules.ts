/** What is leased. It belongs to a project, whose processes write and release it. */
import type { Owned, Rules } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { listIn } from '@/core/values';

const LEASES = 'assets_lease_info';
const PACKAGES = 'assets_lease_itempackage';
const ITEMS = 'assets_lease_item';

const fieldOf = (document: Owned | undefined, name: string): string => String(document?.content.formData[name] ?? '');

const OF_ANOTHER = '租赁物与所属项目不一致 / It belongs to another project than its lease';
const FINANCED =
  '合同已使用此租赁物包，其清单不能修改 / A contract finances this package, so its items stay as they are';

/** A part belongs to the project of its whole: by that it is found, written and released. */
const isApart = (part: Owned, whole: Stored | undefined): boolean =>
  fieldOf(part, 'projectUniqueId') !== fieldOf(whole, 'projectUniqueId');

const VOID = '0';

/** Whether a contract finances the package. Leases name their packages in the main contract, or in that of the purchase. */
export const isFinanced = (store: Store, packageId: string): boolean =>
  ['contract_main_info', 'contract_accessory_info'].some((collection) =>
    store
      .all(collection)
      .map(({ content }) => content.formData)
      .some(({ leaseBasic, state }) => state !== VOID && listIn<unknown>(leaseBasic).includes(packageId)),
  );

const isInFinanced = (store: Store, item: Owned | undefined): boolean =>
  Boolean(item && isFinanced(store, fieldOf(item, 'leasePackageId')));

export const rules: Rules = {
  [LEASES]: {
    objection(lease, store) {
      const project = fieldOf(lease, 'projectUniqueId');
      const before = store.find(LEASES, lease.id ?? '');
      return before && fieldOf(before, 'projectUniqueId') !== project ? OF_ANOTHER : undefined;
    },
    isKept: ({ id }, _, store) =>
      store.all(PACKAGES).some((one) => fieldOf(one, 'leaseId') === id && isFinanced(store, one.id)),
  },
  [PACKAGES]: {
    objection: (one, store) => (isApart(one, store.find(LEASES, fieldOf(one, 'leaseId'))) ? OF_ANOTHER : undefined),
    isKept: ({ id }, _, store) => isFinanced(store, id),
  },
  [ITEMS]: {
    objection(item, store) {
      const own = store.find(PACKAGES, fieldOf(item, 'leasePackageId'));
      if (isApart(item, own) || fieldOf(item, 'leaseId') !== fieldOf(own, 'leaseId')) return OF_ANOTHER;
      return isInFinanced(store, item) || isInFinanced(store, store.find(ITEMS, item.id ?? '')) ? FINANCED : undefined;
    },
    isKept: (item, _, store) => isInFinanced(store, item),
  },
  // They come in with the things, long after these were approved.
  assets_lease_invoice: { write: ['Sales', 'OP', 'OPTL', 'Finance'] },
  project_subject_matter: {},
};
