/** To whom invoices of a company are issued, and who gets them and other notices. */
import { trStr } from '@/core/utilsI18n';

export const COMPANY_INFO = { collectionName: 'customer_company_info', serviceName: 'customer' } as const;

export interface CompanyInfo {
  companyNum?: string;
  billInfoMaintenance?: { id?: string; accountBank?: string; bankAccount?: string }[];
  EMSContactAddr?: { isNotBill?: string }[];
  EMSContact?: { contractRole?: string }[];
}

const isMany = <T>(rows: readonly T[] = [], isMeant: (row: T) => boolean) => rows.filter(isMeant).length > 1;

/** Invoices go to one address and one person, and notices to one person. */
export function whatIsTwice({ EMSContactAddr, EMSContact }: CompanyInfo): string | undefined {
  if (isMany(EMSContactAddr, ({ isNotBill }) => isNotBill === '1')) {
    return trStr('只能有一个发票寄送地址', 'Invoices can go to one address only');
  }
  if (isMany(EMSContact, ({ contractRole }) => contractRole === '0')) {
    return trStr('发票寄送人角色已存在', 'Somebody else receives the invoices already');
  }
  if (isMany(EMSContact, ({ contractRole }) => contractRole === '1')) {
    return trStr('通知书寄送人角色已存在', 'Somebody else receives the notices already');
  }
  return undefined;
}
