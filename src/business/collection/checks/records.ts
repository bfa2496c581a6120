/** Customers are looked after once the money is out: a check for each of them, of a quarter. */
import type { CustomerId } from '@/business/customers/records';

interface AfterRentCheck {
  custId?: CustomerId;
  custName?: string;
  /** The process, under both names. */
  procInstId?: string;
  flowId?: string;
  checkYear?: string;
  checkQuarter?: string;
  checkDate?: string;
  businessState?: string;
  findings?: string;
  measures?: string;
}

declare module '@/core/documents' {
  interface Records {
    after_rent_check_info: AfterRentCheck;
  }
}

export const CHECKS = { collectionName: 'after_rent_check_info', serviceName: 'contract' } as const;
