/** What must hold before a company is saved or released. Each rule answers what is to be said, or nothing. */
import { judgeRole } from '@/admin/access/checks';
import { paramUtil } from '@/admin/params/paramUtil';
import { strict } from '@/core/documents';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { belongingTo } from './belongings';
import { type Company, type CustomerId, hasRole, ROLE } from './records';

const roleCodes = (): string[] => signedInUser().userRole?.flatMap(({ code }) => code ?? []) ?? [];

/** Whoever looks after a customer changes it, and a few roles change all of them. */
export async function notTheirs({ custId, primaryMG, assistMG, bdMG }: Company): Promise<string | undefined> {
  const user = signedInUser().currentUser?.id;
  if (!custId || [primaryMG, assistMG, bdMG].includes(user)) return undefined;
  const verdict = await judgeRole({ roleParameter: await paramUtil.get('roleParameter04'), userRole: roleCodes() });
  return verdict === '-1' ? trStr('客户管户人非当前用户!', 'Somebody else looks after this customer!') : undefined;
}

const INDUSTRY_AND_TRANSPORT = ['0', '4'];
const ACCOUNT_MANAGERS = ['Sales', 'BD'];

/** Of industry and transport, a debtor belongs to one industry only. */
export const isOneIndustryMeant = ({ businessUnit, custRole }: Company): boolean =>
  INDUSTRY_AND_TRANSPORT.includes(String(businessUnit)) && hasRole({ custRole }, ROLE.debtor);

export const ONE_INDUSTRY = [
  '业务领域选择工业、交通时，相关行业只能选择一个!',
  'In the business fields industry and transport, choose one related industry only!',
] as const;

export function tooManyIndustries(company: Company): string | undefined {
  const { transportationSubtype: industries } = company;
  const isChecked = roleCodes().some((code) => ACCOUNT_MANAGERS.includes(code)) && isOneIndustryMeant(company);
  return isChecked && Array.isArray(industries) && industries.length > 1 ? trStr(...ONE_INDUSTRY) : undefined;
}

interface Account {
  accountSort?: string;
}

/** Whether an account serves a role that the customer doesn't have. */
export async function hasStrangeAccount(id: CustomerId, { custRole = [] }: Company): Promise<boolean> {
  if (!id || !custRole.length) return false;
  const accounts = await belongingTo<Account>('customer_account_info', id);
  return accounts.some(({ content }) => !custRole.includes(content.formData.accountSort ?? ''));
}

/** What a company needs before it is released: the tab that lacks it, and what is said. */
export async function missingForRelease(id: CustomerId): Promise<{ tab: string; said: string } | undefined> {
  if (!(await belongingTo('customer_shareholder_info', id)).length) {
    return { tab: 'shareholderInfo', said: trStr('请维护股东信息', 'Please enter the shareholders') };
  }
  if (!(await belongingTo('customer_manage_info', id)).length) {
    return { tab: 'manageInfo', said: trStr('请维护高管信息', 'Please enter the management') };
  }
  return undefined;
}

/** Whether a financial report of the company was never released. */
export async function hasUnreleasedReports(custId: CustomerId): Promise<boolean> {
  const suites = await strict.getDocuments({
    collectionName: 'financialReportInstanceSuite',
    serviceName: 'customer',
    condition: { custId },
  });
  return suites.some(({ status }) => status === 'NEW');
}
