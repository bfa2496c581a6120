import { PRIVATE } from '@backend/server/access';
import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import { pick } from 'lodash-es';

/** What decides about rights changes through the access service only. */
const ofAccessService: CollectionRule = { read: 'everybody', write: 'nobody' };

export const rules: Rules = {
  sys_organization: ofAccessService,
  sys_organization_type: ofAccessService,
  sys_role: ofAccessService,
  sys_permission: ofAccessService,
  sys_menu: ofAccessService,
  sys_dict: ofAccessService,
  sys_password_strategy: ofAccessService,
  sys_extend: ofAccessService,
  sys_user: {
    ...ofAccessService,
    personal: PRIVATE,
    // Partners share one organisation. Of the staff they learn the names, of each other nothing.
    toPartners(document, { id, organizationId }) {
      if (document.id === id) return document;
      const { formData } = document.content;
      const organizations = (formData.organizations ?? []) as { id: string }[];
      if (organizations.some((one) => one.id === organizationId)) return undefined;
      return {
        ...document,
        content: { formData: pick(formData, ['username', 'name', 'valid', 'sort', 'organizations']) },
      };
    },
  },
};
