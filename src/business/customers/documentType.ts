/** Fields of a customer's basic information. Older records hold numbers where newer ones hold texts. */
export interface CustomerKind {
  businessUnit?: unknown;
  /** Codes of what the customer is to the firm. */
  custProperty?: readonly unknown[] | null;
  custClassify?: unknown;
  transportationSubtype?: unknown;
}

const HOSPITAL = '05';
const IN_TRANSPORT: Record<string, string> = { 0: 'TECBus', 1: 'TECSanitation' };

/** The category by which a customer's list of documents is chosen; the empty text for none. */
export function getCustomerDocumentType(customer: CustomerKind | null | undefined): string {
  const { businessUnit, custProperty, custClassify, transportationSubtype } = customer ?? {};
  switch (String(businessUnit)) {
    case '0':
    case '3':
      return 'IND';
    case '1':
      if (!custProperty?.includes(HOSPITAL)) return 'HCdealer';
      return String(custClassify) === '1' ? 'HCpublicHospital' : 'HCprivatehospital';
    case '2':
      return 'TECEnergy';
    case '4':
      return IN_TRANSPORT[String(transportationSubtype)] ?? '';
    default:
      return '';
  }
}
