/**
 * Discount labels: terms with a number and a period of validity, which are given to debtors. Who holds which label now
 * stands in one document alone, the mapping.
 */
import type { CustomerId } from '@/business/customers';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'rent' }) as const;

export const LABEL = place('discountLabel_detailed_info');
/** The customers of a label, one document for each label. */
export const LABEL_CUSTOMERS = place('discountLabel_customer_info');
/** Whom a label is meant for, one document for each label. Its release writes it. */
export const SATISFIED = place('discountLabel_satisfy_mapping');
export const MAPPING = place('discountLabel_distribution_mapping');
export const MAPPING_ID = '61244a05fe5aa2302006b241';
/** The labels that an application for credit gives to its debtors. */
export const DISTRIBUTION = place('discountLabel_distribution_info');

export const DRAWDOWN = 'drawdown:drawdown';

/** A drawdown that goes by a discount label keeps its customer on that label while it runs. */
export const USES_LABEL = '1';
const WITHOUT_LABEL = '2';

/** What the process of a drawdown is told of its price. */
export const labelStateOf = ({ discountLabelId }: { discountLabelId?: unknown }): string =>
  discountLabelId ? USES_LABEL : WITHOUT_LABEL;

const ALL_DEBTORS = '1';
const IN_FORCE = '1';

export interface DiscountLabel {
  discountLabelCode?: string;
  discountLabelName?: string;
  discountLabelEnglishName?: string;
  effectiveDate?: string;
  dueDate?: string;
  /** "1": for all debtors, otherwise for those of `scopeCustList`. */
  scopeApplication?: string;
  scopeCustList?: readonly CustomerId[];
  /** "1" from the effective to the due date. */
  discountLabelState?: string;
  /** What is taken off: "1" percentage points of the rate, "2" percent of the fee. */
  discountMode?: string;
  discountValue?: number;
}

export interface MappingEntry {
  custId: CustomerId;
  discountLabelId: string;
  labelDistributionDate?: string;
}

export interface Mapping {
  mappinglist?: readonly MappingEntry[];
}

/** A customer in the lists of a label. */
export interface LabelCustomer {
  id?: CustomerId;
  custId: CustomerId;
  /** The number that people know the customer by. */
  custCode?: string;
  custNameCn?: string;
  custNameEn?: string;
  discountLabelId?: string;
  discountLabelName?: string;
  labelDistributionDate?: string;
  assignorName?: string;
  assignorId?: string;
  /** Ticked in the list of those who satisfy this label alone. */
  select?: boolean | number;
}

export interface CustomerList {
  discountLabelId?: string;
  singleLabelCustList?: readonly LabelCustomer[];
  multipleLabelCustList?: readonly LabelCustomer[];
  /** Those who got a label here, and, without one, those who lost this one. */
  exportList?: readonly LabelCustomer[];
  assignorName?: string;
  assignorId?: string;
  labelDistributionDate?: string;
}

/** A debtor of an application for credit, and the label that it gets. */
export interface Distributed {
  debtorId: CustomerId;
  discountLabelId?: string;
}

declare module '@/core/documents' {
  interface Records {
    discountLabel_detailed_info: DiscountLabel;
    discountLabel_customer_info: CustomerList;
    discountLabel_distribution_mapping: Mapping;
  }
}

/** "1" while a label can be used; its dates are "YYYY-MM-DD". */
export const stateOn = ({ effectiveDate = '', dueDate }: DiscountLabel, today: string): string =>
  effectiveDate <= today && (!dueDate || today <= dueDate) ? IN_FORCE : '0';

/** The stored state follows the dates by night: a label that has just run out is none. */
export const isInForce = (label: DiscountLabel | undefined, today: string): boolean =>
  label?.discountLabelState === IN_FORCE && stateOn(label, today) === IN_FORCE;

export const isMeantFor = ({ scopeApplication, scopeCustList = [] }: DiscountLabel, custId: CustomerId): boolean =>
  scopeApplication === ALL_DEBTORS || scopeCustList.includes(custId);

declare module '@/engine/handed' {
  interface Handed {
    DiscountLabelCustomerInfo: '_page' | 'wrapColumns' | 'showM' | 'showS' | 'discountLabelId';
  }
}
