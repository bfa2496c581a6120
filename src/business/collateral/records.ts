/** What secures a project: things mortgaged or pledged, undertakings to buy back, guarantees. */
import type { BusinessDocument } from '@/core/documents';

export interface Collateral {
  commodityNum?: string;
  commodityName?: string;
  /** `name` of an item of the parameter type "CollateralWay". */
  collateralWay?: string;
  /** `name` of an item of "CollateralType"; only mortgages and pledges have one. */
  collateralType?: string;
  /** The number under which people know the owner. */
  subOwnNum?: string;
  subOwnName?: string;
  subOwnAdd?: string;
  /** Where the chosen owner lives, if it is a person. */
  subOwnPersonAdd?: string;
  projectUniqueId?: string;
  projectCommitId?: string;
}

declare module '@/engine/handed' {
  interface Handed {
    collateralBasicInfoList: 'isInproject';
  }
}

/** What the project's approval rested on: whose it is, what it is, and how much it secures. */
export const AGREED = [
  'projectUniqueId',
  'collateralWay',
  'collateralType',
  'subOwnId',
  'subOwnNum',
  'subOwnName',
  'amount',
];

export type CollateralDocument = BusinessDocument<Collateral>;

export const COLLATERAL = { collectionName: 'assets_collateral_info', serviceName: 'assets' } as const;

export const MORTGAGE = 'mortgage';

export interface SecuredProject {
  projectUniqueId: string;
  projectCommitId?: string;
}
