export * from './checks';
export { authorizedColumns } from './columns';
export * from './HighComponents';
export * as LogService from './LogService';
export * as OrganizationService from './OrganizationService';
export * as Rbac from './Rbac';
export * as RoleService from './RoleService';
export { getAllRoles, getUsersByRoleCodeWithValid } from './roles';
export type * from './types';
