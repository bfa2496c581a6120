/** What is leased: the leases of a project, their packages, and the items in these. */
import type { BusinessDocument } from '@/core/documents';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'assets' }) as const;

export const LEASE = place('assets_lease_info');
export const PACKAGE = place('assets_lease_itempackage');
export const ITEM = place('assets_lease_item');

interface OfProject {
  projectUniqueId?: string;
}

export interface Lease extends OfProject {
  /** The state of the project in which it was added. */
  projectCommitId?: string;
  LeaseItemNumber?: string;
  leasesName?: string;
  /** What all of it was found to be worth. */
  totalNetWorth?: number;
}

interface OfLease extends OfProject {
  leaseId?: string;
  leaseCommitId?: string;
}

/** What contracts finance: they name whole packages. */
export interface LeasePackage extends OfLease {
  title?: string;
}

export interface LeaseItem extends OfLease {
  leasePackageId?: string;
  leasesName?: string;
  modelLeaseItem?: string;
  maker?: string;
  /** Of the device, or the frame of a vehicle. */
  serialNo?: string;
  count0?: number;
  unitPrice?: number;
  netWorth?: number;
}

interface LeaseInvoice extends OfLease {
  LeaseItemNumber?: string;
  invoiceNo?: string;
  invoiceDate?: string;
  invoiceAmount?: number;
}

/** The project that something is leased for, and its version. */
export interface OwningProject {
  projectUniqueId: string;
  projectCommitId?: string;
}

/** The states of its project and its lease with which something was saved: each save names the present ones. */
export const STATES = ['projectCommitId', 'leaseCommitId'] as const satisfies readonly (keyof Lease | keyof OfLease)[];

export type LeaseDocument = BusinessDocument<Lease>;
export type PackageDocument = BusinessDocument<LeasePackage>;

declare module '@/core/documents' {
  interface Records {
    assets_lease_info: Lease;
    assets_lease_itempackage: LeasePackage;
    assets_lease_item: LeaseItem;
    assets_lease_invoice: LeaseInvoice;
  }
}

declare module '@/engine/handed' {
  interface Handed {
    subjectMatterManagement: 'projectUniqueId' | 'projectCommitId' | 'readonlyPage' | '_page' | 'afterQuery';
    leaseItemPackage: 'leasePackageList';
    assetsLeaseInvoice: 'leaseId';
  }
}
