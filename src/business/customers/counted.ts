import { ROLE } from './records';

/** The roles in which customers are counted, by what stands on their tiles, and their pictures. */
export const COUNTED = [
  { role: ROLE.debtor, text: ['债务人', 'Debtors'], icon: 'money' },
  { role: ROLE.creditor, text: ['债权人', 'Creditors'], icon: 'shop' },
  { role: ROLE.guarantor, text: ['担保人', 'Guarantors'], icon: 'account' },
  { role: ROLE.introducer, text: ['介绍人', 'Introducers'], icon: 'dollar' },
] as const;

/** The role that a tile counted, in whichever language it did. */
export const countedRole = (description = ''): string =>
  COUNTED.find(({ text }) => text.some((one) => one === description))?.role ?? '';
