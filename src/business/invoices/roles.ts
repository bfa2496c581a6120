import { signedInUser } from '@/core/user';

const hasRole = (...roles: string[]): boolean =>
  signedInUser().userRole?.some(({ code }) => roles.includes(code ?? '')) ?? false;

/** Taking back, importing and marking as invoiced are theirs. The server checks it again. */
export const isFinance = (): boolean => hasRole('Finance', 'CFO', 'admin');

/** Who brings in business applies for bills and doesn't mark them. */
export const isManager = (): boolean => hasRole('projectManager', 'Sales', 'BD');
