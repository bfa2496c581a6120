/** What contracts say of things that have documents of their own. */
import type { Documents } from '@backend/office/documents';
import { listIn } from '@/core/values';

export const documents: Documents = {
  /** A purchase names the packages of things that are bought. */
  contractByLeasesJson: {
    things({ record, call }) {
      const packages = listIn<unknown>(record.leaseBasic);
      return call.store
        .all('assets_lease_item')
        .map(({ content }) => content.formData)
        .filter(({ leasePackageId }) => packages.includes(leasePackageId));
    },
  },
};
