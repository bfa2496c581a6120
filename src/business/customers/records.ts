/**
 * What the other areas know of a customer. A company is a header in `customer_basic_info`, a person one in
 * `customer_person_info`; what belongs to either stands in collections of its own and names the header's `uniqueId`.
 */
import type { BusinessDocument } from '@/core/documents';
import { englishNameIn } from '@/core/utilsI18n';
import type { CustomerKind } from './documentType';

/**
 * Inside its own record, `custId` is the number that people read: "ZL001001". Everywhere else a field of that name holds
 * the `uniqueId` of the record.
 */
export type CustomerNumber = string;
export type CustomerId = string;

export interface Customer extends CustomerKind {
  custId?: CustomerNumber;
  custName?: string;
  custRole?: readonly string[];
  primaryMG?: string;
  assistMG?: string;
  prohibitedRelationship?: string;
  relationshipProhibitedReason?: string;
  _isValidate?: boolean;
}

export interface Company extends Customer {
  custEnglishName?: string;
  interiorRating?: string;
  ratingDate?: string;
  /** Who collects from the company once it is late. */
  collector?: string;
  bdMG?: string;
  shareMG?: readonly string[];
  ChiefDept?: string;
  realControlPerson?: string;
  realControlPersonId?: CustomerId;
  isBelongToGroup?: string;
  groupCustsId?: CustomerId;
  groupCustsName?: string;
  location?: string;
  registeredAddress?: string;
  businessAreas?: string;
  hospitalLevel?: string;
  registraDate?: string;
  /** In ten thousands. */
  registeredCapital?: number;
  businessScope?: string;
  licenseNum?: string;
  publicInstitutionCode?: string;
  NurelNo?: string;
  introducerState?: string;
  ISICCode?: string;
  ISICDesc?: string;
  custIndustry?: string;
  billType?: string;
  taxIdentNum?: string;
  taxAdd?: string;
  taxLandline?: string;
  taxBank?: string;
  taxAccBankAcc?: string;
}

export interface Person extends Customer {
  custEngName?: string;
  idNum?: string;
  typeCertify?: string;
  nation?: string;
}

declare module '@/engine/handed' {
  interface Handed {
    listofReferencesCatalogue: '_page' | 'custId';
    screenDatil: 'screenResult' | 'row';
    scheduleManagement: 'clientCustId';
    scheduleManagementDebtor: 'clientCustId';
    documentAttached: 'custId' | 'applyId' | 'readonlyPage' | 'custBasicInfo' | 'exportButton';
  }
}

declare module '@/core/documents' {
  interface Records {
    customer_basic_info: Company;
    customer_person_info: Person;
  }
}

export type CompanyDocument = BusinessDocument<Company>;

/** How lists of parties tell the two kinds. */
export type PartyKind = 'BP' | 'person';

export const COMPANY = { collectionName: 'customer_basic_info', serviceName: 'customer' } as const;
export const PERSON = { collectionName: 'customer_person_info', serviceName: 'customer' } as const;
export const placeOf = (kind: PartyKind) => (kind === 'person' ? PERSON : COMPANY);

/** What a customer is to the firm. */
export const ROLE = {
  debtor: '0',
  creditor: '1',
  guarantor: '2',
  mortgagor: '3',
  pledgor: '4',
  introducer: '5',
  groupMember: '6',
  groupHead: '7',
  ownController: '8',
} as const;

export const hasRole = ({ custRole }: Pick<Customer, 'custRole'>, role: string): boolean =>
  Boolean(custRole?.includes(role));

export const displayName = (customer: Company & Person): string =>
  englishNameIn(customer, 'custName') ?? customer.custName ?? '';

/** The firm does no more business with the customer. */
export const isStopped = ({ prohibitedRelationship }: Customer): boolean => prohibitedRelationship === '1';

/** Grades that make a customer a problem. */
const PROBLEMS: readonly unknown[] = ['20', '21', '22'];
/** With these it is no party for new business. */
const PROHIBITING: readonly unknown[] = ['21', '22'];

export const isProblemGrade = (grade: unknown): boolean => PROBLEMS.includes(grade);

/** What a grade changes in the record of a customer with whom the firm still does business. */
export const stoppedByGrade = (grade: unknown, customer: Customer): Partial<Customer> | undefined =>
  PROHIBITING.includes(grade) && !isStopped(customer)
    ? { prohibitedRelationship: '1', relationshipProhibitedReason: `内部评级为${grade}` }
    : undefined;

/** How a customer is named where it is refused. */
export const markedAsStopped = (customer: Company & Person): string =>
  `<${customer.custId ?? ''}><${displayName(customer)}>`;

/** The customer by whose `uniqueId` a group is known. */
export function groupOf(customer: Company, id: CustomerId): CustomerId | undefined {
  return hasRole(customer, ROLE.groupHead) ? id : customer.realControlPersonId || customer.groupCustsId;
}

/** The unified credit code. Public institutions have theirs in a field of its own, and the other is empty. */
export const creditCodeOf = ({ licenseNum, publicInstitutionCode }: Company): string | undefined =>
  licenseNum || publicInstitutionCode;

/** The code under which other registers know a company: eight characters of its licence, and the check character. */
export const organisationCode = ({ licenseNum = '' }: Company): string =>
  licenseNum && `${licenseNum.slice(8, 16)}-${licenseNum.slice(16, 17)}`;
