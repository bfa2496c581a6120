/** The records of access control, as screens, services and the back end exchange them. */

/** "1" valid, "0" invalid; users also know "2", locked. */
export type Valid = '0' | '1';
type UserState = Valid | '2';

/** What picks POST or PUT when a record is saved; never stored. */
export interface Saved {
  addOrEdit?: 'add' | 'edit';
}

export interface User {
  id: string;
  /** The account's name. */
  username: string;
  /** The person's name. */
  name: string;
  nickName?: string;
  email?: string;
  telno?: string;
  valid: UserState;
  /** Where the user works; `isDefault` "1" marks the primary organisation. */
  organizations?: UserOrganization[];
  directOrganization?: Organization;
  roles?: Role[];
  /** A small picture, as a data address; users see their own, and their own address. */
  avatar?: string;
  /** A landline: the area code, "-" and the number. */
  phone?: string;
  geographic?: Place;
  address?: string;
  createdTime?: string;
  createdUserId?: string;
  sort?: number;
}

interface Labelled {
  label: string;
  /** The empty text where nothing is chosen. */
  key: string;
}

/** Where somebody lives. */
export interface Place {
  province?: Labelled;
  city?: Labelled;
}

export interface UserOrganization {
  id: string;
  organizationName: string;
  isDefault?: Valid;
  parentId?: string;
}

export interface Organization {
  id: string;
  code: string;
  organizationName: string;
  /** The empty text for a root, here and in the other trees. */
  parentId: string;
  organizationType?: string;
  valid: Valid;
  sort?: number;
  pwdItemId?: string;
  validPeriod?: string;
  entityPasswordItem?: { pwdItemId?: string; validPeriod?: string };
  /** Marks the user's default among the organisations that are offered after sign-in. */
  isDefault?: Valid;
  children?: Organization[];
}

export interface OrganizationType {
  id: string;
  name: string;
  /** One of `dictOptions.GROUP_TYPE`. */
  type: string;
  valid: Valid;
}

export interface Role {
  id: string;
  code: string;
  roleName: string;
  parentId: string | null;
  roleType?: string;
  /** The data that the role reaches; "00" means the organisations of `customScopes`. */
  roleScope?: string;
  customScopes?: string[];
  /** The role's own organisation. */
  namespace?: string;
  roleIcon?: string;
  description?: string;
  valid: Valid;
  sort?: number;
  functions?: Permission[];
  children?: Role[];
}

export interface Permission {
  id: string;
  name: string;
  /** The permission's key, area ":" action. */
  functionString: string;
  functionPath?: string;
  functionIcon?: string;
  accessType?: string;
  rowFilter?: Valid;
  columnFilter?: Valid;
  parentId: string;
  valid: Valid;
  sort?: number;
  menu?: Menu;
  children?: Permission[];
  functions?: Permission[];
}

export interface Menu {
  id: string;
  name: string;
  /** The route that it opens. */
  menuPath: string;
  functionString?: string;
  menuIcon?: string;
  parentId: string;
  valid: Valid;
  sort?: number;
  children?: Menu[];
}

/** An attribute that the server defines for users or organisations, with a record's value. */
export interface ExtendedAttribute {
  code: string;
  title?: string;
  value?: string;
}

/** A column of a list that the signed-in user may see. */
export interface ColumnEntry {
  /** The field of the row that it shows. */
  code: string;
  name: string;
  sort: number;
}

/** A node of the columns that a function shows; only the leaves are columns, the others group them. */
export interface DataResource extends ColumnEntry {
  id: string;
  /** Whether the role sees it. */
  isChecked: boolean;
  children: DataResource[];
}

/** The columns of one function that a role does not see. */
export interface ColumnRight {
  functionString: string;
  /** JSON text: each hidden column's code to its id, below the codes of its groups. */
  dataResources: string;
  role: { id: string };
}

/** Which records a function lets a role reach, and which ranges there are to choose from. */
export interface RowRule {
  roleId: string;
  functionString: string;
  scope?: string;
  scopes?: { label: string; value: string }[];
}

/** What a role is granted: the leaves of its menus and of its permissions. */
export interface RoleGrant {
  id: string;
  menus?: { id: string }[];
  functions?: { id: string }[];
}
