/** Companies that are no customers yet. */
export const PROSPECT = { collectionName: 'customer_business_info', serviceName: 'customer' } as const;

/** It has become a customer, or nobody follows it any more. */
export const isOver = ({ customerStatus }: { customerStatus?: unknown }): boolean => customerStatus === '0';

/** Of companies, institutions and taxpayers, as it is written in registers: the check digit isn't computed. */
export const CREDIT_CODE = /^[159Y][1239][0-9A-HJ-NP-RTUWXY]{16}$/;
