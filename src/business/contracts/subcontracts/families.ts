/** What is special about the contracts below a lease, and below a factoring contract. */
import type { TemplateRequest } from '@/files/office/request';
import { DIRECT, templateFor, templateToRead } from './kinds';

type Text = readonly [chinese: string, english: string];
type Attributes = Readonly<Record<string, string | undefined>>;

/** Where a contract is written, and for which project. */
export interface Writing {
  attributes: Attributes;
  isReadonly: boolean;
  project: { projectUniqueId?: string; projectName?: string };
  /** Whoever sends the work back has said where it goes on. */
  isJumping: boolean;
}

export interface Family {
  /** The relation templates: of a direct business, and of any other. */
  relations: readonly [direct: string, other: string];
  /** Said where the main contract isn't there yet. */
  noContract: Text;
  overpaid: Text;
  /** The lessor buys what it leases out, and may agree on more with the seller. */
  buysThings: boolean;
  /** With a contract go the documents that were made for it. */
  removesDocuments: boolean;
  request(form: string, writing: Writing, isByLeases: unknown): TemplateRequest;
}

const isOn = (value: string | undefined) => (value === 'true' ? 'true' : 'false');

export const LEASE: Family = {
  relations: ['DirectRelation', 'DirectBackRelation'],
  noContract: ['请先填写租赁合同信息', 'Please fill in the lease contract first'],
  overpaid: ['付款金额之和不能大于买卖合同金额!', 'The payments come to more than the price!'],
  buysThings: true,
  removesDocuments: true,
  request: (form, { attributes, project }, isByLeases) => ({
    ...project,
    templateSign: templateFor(form, attributes, isByLeases),
    directoryId: attributes.directoryId,
    crossFlow: isOn(attributes.crossFlow),
    isSaveAsPDF: isOn(attributes.isSaveAsPDF),
    isList: 'true',
  }),
};

/** To be read: whatever step has written them. */
export const LEASE_VIEWED: Family = {
  ...LEASE,
  request: (form, writing, isByLeases) => ({
    ...LEASE.request(form, writing, isByLeases),
    templateSign: templateToRead(form),
    right: true,
    isHistoryFlow: 'true',
  }),
};

export const FACTORING: Family = {
  relations: ['factoringDirectRelation', 'factoringDirectBackRelation'],
  noContract: ['请先填写保理合同信息！！！ ', 'Please fill in the factoring contract first'],
  overpaid: ['付款金额之大于买卖合同金额', 'The payments come to more than the price'],
  buysThings: false,
  removesDocuments: false,
  request: (form, { attributes, isReadonly, isJumping }) => ({
    templateSign: templateFor(form, attributes),
    save: !isReadonly,
    mustBeRead: String(attributes.MustBeDone === 'true' && ['', 'false'].includes(attributes.edit ?? '')),
    directoryId: attributes.directoryId,
    isPDF: isOn(attributes.isPDF),
    isMangNode: isOn(attributes.isMangNode),
    isSaveAsPDF: isJumping ? 'true' : isOn(attributes.isSaveAsPDF),
  }),
};

export const relationOf = ({ relations: [direct, other] }: Family, businessType: unknown): string =>
  businessType === DIRECT ? direct : other;
