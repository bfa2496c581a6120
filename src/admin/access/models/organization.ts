/** Organisations: the trees that screens choose from, and the record that administration works on. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import * as service from '../OrganizationService';
import type { Organization } from '../types';

/**
 * The wide types are needed because the model's types are derived from this object: a bare
 * undefined or an empty array wouldn't tell what comes later.
 */
const state = {
  organizationTreeAll: [] as Organization[],
  organizationTreeAllValid: [] as Organization[],
  organizationTree: { list: [] as Organization[] },
  /** What is chosen in the tree of the organisation page. */
  currentOrg: undefined as Organization | undefined,
  organizationItem: {} as Partial<Organization>,
  organizationFormModalVisible: false,
};

/**
 * The trees, the chosen organisation and the form each have fields of their own, so loading one
 * leaves the others alone. Effects without `keep` leave the state as it is, and their callers work
 * with the reply.
 */
const organization = serviceModel(
  'organization',
  state,
  ({ ask, done, put }) => {
    // Stands outside of the returned object because getCurrentOrg calls it only in one of its two
    // cases.
    const loadCurrent = done(service.initializeOrganization, { keep: 'currentOrg' });
    return {
      getOrganizationTreeAll: done(() => service.organizationAll(), { keep: 'organizationTreeAll' }),
      getOrganizationTreeAllValid: done(service.organizationAll, { keep: 'organizationTreeAllValid' }),
      setOrganizationTreelist: done(service.organizationPage, {
        // The tree page reads its rows one level down, under `list`, so the answer has to be
        // wrapped.
        keep: (list) => ({ organizationTree: { list } }),
      }),
      // Without an id the choice is cleared and no request is sent; otherwise the record is loaded
      // into currentOrg.
      getCurrentOrg: async ({ id }: { id?: string }) => (id ? loadCurrent({ id }) : put({ currentOrg: undefined })),
      // For a record that is at hand, such as the beginnings of a new one; initializeOrganization
      // opens the same form after loading.
      openOrganizationForm: async (organizationItem: Partial<Organization>) =>
        put({ organizationItem, organizationFormModalVisible: true }),
      initializeOrganization: done(service.initializeOrganization, {
        // Uses the same service call as getCurrentOrg but fills organizationItem, so editing a
        // record doesn't change what is chosen in the tree.
        keep: (organizationItem) => ({ organizationItem, organizationFormModalVisible: true }),
      }),
      saveOrUpdate: ask(service.saveOrUpdate, { keep: () => ({ organizationFormModalVisible: false }) }),
      existOrganizationCode: ask(service.existOrganizationCode),
      valid: ask(service.valid),
      invalid: ask(service.invalid),
      getOrganizationType: ask(service.getOrganizationType),
      addOrEditOrgType: ask(service.addOrEditOrgType),
      initialextends: ask(service.initialextends),
      getOpinionOrganization: ask(service.getOpinionOrganization),
      availableGroups: ask(service.availableGroups),
      getCurrentGroup: ask(service.getCurrentGroup),
      setCurrentGroup: ask(service.setCurrentGroup),
    };
  },
  { closeOrganizationForm: (before: typeof state) => ({ ...before, organizationFormModalVisible: false }) },
);

declare module '@/core/store' {
  interface Models {
    organization: ShapeOf<typeof organization>;
  }
}

export default organization;
