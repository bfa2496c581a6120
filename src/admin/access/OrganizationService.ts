/** Organisations, their types, and the one that the session works in. */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { read, type Search, save, search, write } from './calls';
import type { ExtendedAttribute, Organization, OrganizationType, Saved } from './types';
import { initialextends } from './UserService';

/**
 * Passed on from UserService, so that screens for organisations find it beside the other calls.
 */
export { initialextends };

const ORGANIZATION = '/api/rbac/organization';
const HIERARCHIES = `${ORGANIZATION}/allOrganizationHierarchies`;

/**
 * Asks the same address as organizationPage, but through `read` instead of `search`, with validity
 * as its one filter.
 */
export const organizationAll = (query?: { valid: string }) => read<Organization[]>(HIERARCHIES, query);
export const organizationPage = (query: Search) => search<Organization[]>(HIERARCHIES, query);
export const initializeOrganization = ({ id }: { id: string }) => read<Organization>(`${ORGANIZATION}/edit`, { id });

/**
 * What is sent for one organisation: its own fields are nested, and its further attributes stand
 * beside them with the entity that they belong to.
 */
interface SavedOrganization {
  organization: Partial<Organization> & Saved;
  entityType: string;
  entityId?: string;
  entityExtAttributes: readonly ExtendedAttribute[];
}
/**
 * Whether it is new or edited is told by the nested organisation's addOrEdit, not by the outer
 * object.
 */
export const saveOrUpdate = (saved: SavedOrganization, how?: RequestOptions) =>
  save(ORGANIZATION, saved.organization.addOrEdit, saved, how);
/** 20003 when another organisation has the code. */
export const existOrganizationCode = ({ code, id = '' }: { code: string; id?: string }) =>
  read(`${ORGANIZATION}/code?code=${encodeURIComponent(code)}&id=${encodeURIComponent(id)}`);
/**
 * This and `invalid` switch an organisation on and off by its id; neither sends its other fields.
 */
export const valid = ({ id }: { id: string }) => write('PUT', `${ORGANIZATION}/valid`, { id });
export const invalid = ({ id }: { id: string }) => write('PUT', `${ORGANIZATION}/invalid`, { id });

export const getOrganizationType = (query: Search) =>
  search<{ content: OrganizationType[] }>(`${ORGANIZATION}/type`, query);
/**
 * Only "edit" sends PUT; "add", a missing mark or no type at all sends POST, which creates.
 * Answers with the type's id.
 */
export const addOrEditOrgType = (type?: Partial<OrganizationType> & Saved, how?: RequestOptions) =>
  write<{ id: string }>(type?.addOrEdit === 'edit' ? 'PUT' : 'POST', `${ORGANIZATION}/type`, type, how);

/** The tree in which pickers and statistics look for departments. */
export const getOpinionOrganization = (query?: { valid: string }) =>
  read<Organization[]>(paths.getOpinionOrganization, query);

/**
 * Goes by the name with which the user signs in, not by the id.
 */
export const availableGroups = ({ username }: { username: string }) =>
  read<Organization[]>(paths.availableGroups, { username });
/**
 * The answer is a text in `value`, so test what it says: a text such as "0" would count as true.
 */
export const isOrgSwitch = () => read<{ value: string }>(paths.isOrgSwitch);
export const getCurrentGroup = () => read<Organization>(paths.getCurrentGroup);
/**
 * The id is enough to change the organisation that the session works in.
 */
export const setCurrentGroup = (group: Pick<Organization, 'id'>) => write('PUT', paths.setCurrentGroup, group);
