import { getState } from './store';

/** What the core reads of the store part `user`; the model that loads it belongs to sign-in. */
export interface SignedInUser {
  currentUser?: {
    id?: string;
    name?: string;
    directOrganization?: unknown;
    organizations?: readonly { id?: string; organizationName?: string }[];
  };
  userRole?: readonly { code?: string }[];
  userPermission?: readonly { functionString?: string }[];
  /** The server's business date, once a screen has asked for it. */
  currentDate?: string;
}

const NOBODY: SignedInUser = {};

export const signedInUser = (): SignedInUser => (getState() as { user?: SignedInUser }).user ?? NOBODY;

/** The organisation to which all business partners belong. Its name is a code. */
export const PARTNERS = 'client';

export const isPartner = (): boolean => signedInUser().currentUser?.organizations?.[0]?.organizationName === PARTNERS;
